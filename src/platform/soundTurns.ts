import { requireOptionalNativeModule } from 'expo';
import { NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect, useEffectEvent, useRef } from 'react';

/** Tells when another screen covers the caller's, which stays drawn below and would play on. */
function useCovered(then: () => void): void {
  const screen = use(NavigationContext);
  const covered = useEffectEvent(then);
  useEffect(() => screen?.addListener('blur', () => covered()), [screen]);
}

const sounds = new Set<(beginning?: object) => void>();

/** Ends what plays, as before the microphone listens. */
export function hushSounds(beginning?: object): void {
  for (const hear of sounds) hear(beginning);
}

interface Headphones {
  addListener(event: 'comeOff', then: () => void): void;
}

// Everybody around would hear the rest. Browsers have no such module.
requireOptionalNativeModule<Headphones>('Headphones')?.addListener('comeOff', () => hushSounds());

/** A sound that begins ends the others: two voices at once are none. Answers what to call before it begins. */
export function useSoundTurn(pause: () => void): () => void {
  useCovered(pause);
  const giveWay = useEffectEvent(pause);
  const own = useRef({});
  useEffect(() => {
    const hear = (beginning?: object) => beginning !== own.current && giveWay();
    sounds.add(hear);
    return () => void sounds.delete(hear);
  }, []);
  return () => hushSounds(own.current);
}
