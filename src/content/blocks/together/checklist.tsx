import { Text, View } from 'react-native';
import type { BlockState } from '#/core/records/blocks';
import { useWorkspaceValue } from '#/core/workspace/context';
import { inOrder } from '#/ui/inOrder';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { BarRow } from '../data/barRow';
import { percentOf } from '../data/numbers';
import { useBlockPalette } from '../palette';
import { memberName } from '../people';
import { BlockBox, TickBox } from '../pieces';
import type { BlockProps } from '../types';
import { useNewest } from './newest';

type Done = NonNullable<BlockState['done']>;

export function Checklist({ block: { title, items }, blockId, ctx }: BlockProps<'checklist'>) {
  const { success } = useBlockPalette();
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

interface ItemProps extends Pick<BlockProps<'checklist'>, 'blockId' | 'ctx'> {
  id: string;
  text: string;
  done: Done[string] | undefined;
}

function Item({ id, text, done, blockId, ctx }: ItemProps) {
  const styles = useStyles();
  const name = useWorkspaceValue((workspace) => done?.by && memberName(workspace, done.by, 'you'));
  const choice = `check ${blockId} ${id}`;
  const { sending, choose } = useNewest(ctx.held, choice, (next: boolean) =>
    ctx.change(blockId, { op: 'check', item: id, done: next }),
  );
  const ticked = sending?.choice ?? Boolean(done);
  return (
    <Pressable
      role="checkbox"
      aria-checked={ticked}
      // A second press can come before the first has drawn anything.
      onPress={() => choose(!(ctx.held.read<typeof sending>(choice)?.choice ?? Boolean(done)))}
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
