import { ACTION_KINDS } from './actionKinds';
import { DATA_KINDS } from './data/dataKinds';
import { LAYOUT_KINDS } from './layout/layoutKinds';
import { REFERENCE_KINDS } from './references/referenceKinds';
import { TEXT_KINDS } from './text/textKinds';
import { TOGETHER_KINDS } from './together/togetherKinds';
import type { BlockKinds } from './types';

/** How every block is drawn. */
export const KINDS: Partial<BlockKinds> = {
  ...TEXT_KINDS,
  ...LAYOUT_KINDS,
  ...REFERENCE_KINDS,
  ...DATA_KINDS,
  ...ACTION_KINDS,
  ...TOGETHER_KINDS,
};
