import { requireOptionalNativeModule } from 'expo';

interface KeepAwake {
  activate(reason: string): Promise<void>;
  deactivate(reason: string): Promise<void>;
}

/** Expo itself brings it. */
const keepAwake = requireOptionalNativeModule<KeepAwake>('ExpoKeepAwake');

/** While something is recorded: a phone that nobody touches goes dark within half a minute, and records no more. */
export function keepScreenOn(on: boolean): void {
  const asked = on ? keepAwake?.activate('recording') : keepAwake?.deactivate('recording');
  asked?.catch(() => {});
}
