import { View } from 'react-native';
import type { Block } from '#/core/records/blocks';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Markdown } from '../markdown/markdown';
import { BlockKindsContext, BlockView } from './blockView';
import { type Held, heldOf } from './held';
import { KINDS } from './kinds';
import type { BlockContext } from './types';

interface PrivateAnswer {
  key: number;
  messageId: string;
  roomId: string;
  text?: string;
  blocks?: Block[];
}

/** An answer that only one person sees. Nothing that is done in it is sent. */
export function PrivateAnswerBlocks({ answer }: { answer: PrivateAnswer }) {
  const { key, messageId, roomId, text, blocks = [] } = answer;
  const held = heldOf({ id: `${messageId} ${key}`, roomId });
  const ctx = useReadOnlyContext(messageId, roomId, held);
  return (
    <View style={{ gap: 8 }}>
      {text?.trim() ? <Markdown size="small" text={text} /> : null}
      <BlockList blocks={blocks} prefix="p" ctx={ctx} />
    </View>
  );
}

interface BlockListProps {
  blocks: readonly Block[];
  /** Begins the ids of blocks that have none of their own. */
  prefix: string;
  ctx: BlockContext;
}

export function BlockList({ blocks, prefix, ctx }: BlockListProps) {
  return (
    <BlockKindsContext value={KINDS}>
      {blocks.map((block, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a block is its place, whatever ids it was given
        <BlockView key={index} block={block} blockId={block?.block_id ?? `${prefix}${index}`} ctx={ctx} />
      ))}
    </BlockKindsContext>
  );
}

/** For blocks that belong to no message: what stands there can be read, and typed into. */
export function useReadOnlyContext(messageId: string, roomId: string, held: Held): BlockContext {
  const me = useWorkspaceValue(({ me }) => ({ meId: me.id, meRole: me.role }));
  const message: MessageRecord = {
    id: messageId,
    roomId,
    parentId: null,
    authorMemberId: null,
    kind: 'message',
    pinned: false,
    body: '',
    createdAt: '',
    reactions: [],
    attachments: [],
  };
  return {
    ...me,
    message,
    held,
    state: {},
    values: {},
    errors: {},
    busy: [],
    setValues() {},
    act() {},
    change: async () => false,
    submit: async () => ({}),
  };
}
