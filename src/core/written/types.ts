import type { PhoneFile } from '#/platform/files';

/** A file that goes with a message: one of this phone's, or one that the workspace has already. */
export type PickedFile = { key: string; preview?: string | null } & (
  | { kind: 'local'; file: PhoneFile }
  | { kind: 'shared'; id: string; name: string; contentType: string; size: number }
);

/** What stands in the box of a conversation or thread. Another object after every change. */
export interface Written {
  text: string;
  picked: readonly PickedFile[];
}

export interface OutgoingText {
  body: string;
  picked: readonly PickedFile[];
}
