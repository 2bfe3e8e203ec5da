import type { MessageActionProps } from './types';

/** What relays offer to do with a message. */
export function RelayActions(_: MessageActionProps) {
  return null;
}
