/*
 * Measures nothing in a browser: options and the moment of readiness are only noted, and the root
 * component comes back unwrapped.
 */
import type { ComponentType } from 'react';
import { noteAsked } from './testing';

/** The performance service measures phones only. */

export function configureTraces(options: { sending: boolean; hiddenParameters: string[] }): void {
  noteAsked('traces', options);
}

export function withTraces<Props extends Record<string, unknown>>(
  root: ComponentType<Props>,
): ComponentType<Props> {
  return root;
}

/**
 * Made once for the module, so a component gets the same function on every render.
 */
const markInteractive = () => noteAsked('interactive', window.location.pathname);

export function useMarkInteractive(): () => void {
  return markInteractive;
}
