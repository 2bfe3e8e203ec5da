import type { PhoneFile } from '#/platform/files';

/** Somebody whom a message can mention. */
export interface Mentionable {
  id: string;
  name: string;
  handle: string;
  kind: 'human' | 'agent';
  /** People only. */
  photo?: string | null;
  /** Agents only. */
  purpose?: string | null;
  /** Agents only: its computer can't be reached. */
  offline?: boolean;
}

/** A file that goes with a message: one of this phone's, or one that the workspace has already. */
export type PickedFile = { key: string; preview?: string | null } & (
  | { kind: 'local'; file: PhoneFile }
  | { kind: 'shared'; id: string; name: string; contentType: string; size: number }
);

/** Why nothing can be attached where the workspace keeps no files. */
export const NO_FILE_STORAGE = "File storage isn't set up. Ask a workspace owner.";
