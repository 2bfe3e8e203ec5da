import type { Block } from '#/core/records/blocks';
import { ACTION_KINDS } from './actionKinds';
import { DATA_KINDS } from './data/dataKinds';
import { LAYOUT_KINDS } from './layout/layoutKinds';
import { REFERENCE_KINDS } from './references/referenceKinds';
import { TEXT_KINDS } from './text/textKinds';
import { TOGETHER_KINDS } from './together/togetherKinds';
import type { BlockKinds } from './types';

/** How every block is drawn. Files stand under their message already: a block of them adds nothing. */
export const KINDS: BlockKinds<Exclude<Block['type'], 'file'>> = {
  ...TEXT_KINDS,
  ...LAYOUT_KINDS,
  ...REFERENCE_KINDS,
  ...DATA_KINDS,
  ...ACTION_KINDS,
  ...TOGETHER_KINDS,
};
