import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { onBackAction } from '#/platform/backAction';

/** Gives the phone's back key another meaning while `active` holds and no other screen is over this one. */
export function useBackAction(active: boolean, back: () => void): void {
  const hear = useEffectEvent(() => {
    back();
    return true;
  });
  const listening = useIsFocused() && active;
  useEffect(() => (listening ? onBackAction(() => hear()) : undefined), [listening]);
}
