/*
 * Shows a list that members tick together, with a bar for how much is done. The ticks come from
 * `ctx.state`, or from the block's items while the state has none. An item shows a press at once:
 * the choice being sent comes first, then the one the server has taken, then the shared list. This
 * order keeps the tick from jumping back between the server's answer and the event.
 */
import { Text, View } from 'react-native';
import type { BlockState } from '#/core/records/blocks';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { inOrder } from '#/ui/inOrder';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { BarRow } from '../data/barRow';
import { percentOf } from '../data/numbers';
import { useHeld } from '../held';
import { useBlockPalette } from '../palette';
import { memberName } from '../people';
import { BlockBox, TickBox } from '../pieces';
import type { BlockProps } from '../types';
import { useNewest } from './newest';

type Done = NonNullable<BlockState['done']>;

export function Checklist({ block: { title, items }, blockId, ctx }: BlockProps<'checklist'>) {
  const { success } = useBlockPalette();
  // Once the state has a `done`, the items' own marks no longer count. The empty object for an
  // item that starts as done is truthy, which is all the count tests, and has no `by`, so no name
  // shows.
  const done: Done =
    ctx.state[blockId]?.done ??
    Object.fromEntries(items.filter((item) => item.done).map((item) => [item.id, {}]));
  const count = items.filter(({ id }) => done[id]).length;
  return (
    <BlockBox title={title}>
      <BarRow
        label={`${count} of ${items.length} done`}
        pct={percentOf(count, items.length)}
        right=""
        colour={success}
      />
      <View>
        {inOrder(items, ({ id, text }) => (
          <Item id={id} text={text} done={done[id]} blockId={blockId} ctx={ctx} />
        ))}
      </View>
    </BlockBox>
  );
}

interface Taken {
  done: boolean;
  /** The list as we knew it when the server took this tick. The event with the tick may come later. */
  known: Done | undefined;
}

interface ItemProps extends Pick<BlockProps<'checklist'>, 'blockId' | 'ctx'> {
  id: string;
  text: string;
  done: Done[string] | undefined;
}

function Item({ id, text, done, blockId, ctx }: ItemProps) {
  const styles = useStyles();
  // The name shows only beside a tick, so it goes at once when the item is unticked, even while
  // the list still has its entry.
  const name = useWorkspaceValue((workspace) => done?.by && memberName(workspace, done.by, 'you'));
  const choice = `check ${blockId} ${id}`;
  const now = useWorkspaceNow();
  const [taken, setTaken] = useHeld<Taken | null>(ctx.held, `taken ${choice}`, null);
  const { sending, choose } = useNewest(ctx.held, choice, async (next: boolean) => {
    if (!(await ctx.change(blockId, { op: 'check', item: id, done: next }))) return;
    // Read through now() after the wait, because `ctx` belongs to the render of the press and its
    // list may be out of date by then.
    const state = now().findMessage(ctx.message.id)?.blockState?.[blockId];
    setTaken(() => ({ done: next, known: state?.done }));
  });
  // Compares the lists by identity. As soon as another list object arrives, even one that brings
  // somebody else's tick, the taken choice no longer counts and `done` decides.
  const isNews = taken?.known !== ctx.state[blockId]?.done;
  // `??` and not `||`, because a choice of false, an untick on its way, has to win over a `done`
  // that is still set.
  const ticked = sending?.choice ?? (taken && !isNews ? taken.done : Boolean(done));
  return (
    <Pressable
      role="checkbox"
      aria-checked={ticked}
      // A second press can come before the first has drawn anything.
      onPress={() => choose(!(ctx.held.read<typeof sending>(choice)?.choice ?? ticked))}
      style={styles.item}
    >
      <TickBox on={ticked} />
      <Text style={[styles.text, ticked && styles.done]}>{text}</Text>
      {name && ticked ? <Text style={styles.name}>{name}</Text> : null}
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  item: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 6 },
  text: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 20, flex: 1, color: c.textBody },
  done: { color: c.textFaint, textDecorationLine: 'line-through' },
  // A long one leaves half of the line to the text.
  name: { ...type.small, maxWidth: '50%', color: c.textFaint },
}));
