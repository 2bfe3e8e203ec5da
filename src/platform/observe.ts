import type { ComponentType } from 'react';
import { pushProjectId } from './device';

// Loading the service makes it report every uncaught error, with its text as it is. Errors are none of its
// business here, so the handler from before is put back.
const errorHandler = ErrorUtils.getGlobalHandler();
const { Observe, ObserveRoot, useObserve } = require('expo-observe') as typeof import('expo-observe');
ErrorUtils.setGlobalHandler(errorHandler);

/**
 * Sets up performance traces: whether they leave the phone, and the route parameters that they never hold.
 * The first call must come before the first screen draws.
 */
export function configureTraces(options: { sending: boolean; hiddenParameters: string[] }): void {
  Observe.configure({
    // Traces go to the push service's project.
    dispatchingEnabled: options.sending && pushProjectId !== null,
    integrations: { 'expo-router': { filteredParams: options.hiddenParameters } },
  });
}

/** Wraps the root component, so that the first drawing is measured. */
export function withTraces<Props extends Record<string, unknown>>(
  root: ComponentType<Props>,
): ComponentType<Props> {
  return ObserveRoot.wrap(root);
}

/** Gives a screen the way to say that it can be used now. */
export function useMarkInteractive(): () => void {
  const { markInteractive } = useObserve();
  return () => markInteractive();
}
