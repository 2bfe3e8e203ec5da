import { ACTION_KINDS } from './actionKinds';
import type { BlockKinds } from './types';

/** How every block is drawn. */
export const KINDS: Partial<BlockKinds> = { ...ACTION_KINDS };
