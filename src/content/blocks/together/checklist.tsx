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
          <Item
            text={text}
            done={done[id]}
            onPress={() => ctx.change(blockId, { op: 'check', item: id, done: !done[id] })}
          />
        ))}
      </View>
    </BlockBox>
  );
}

function Item({ text, done, onPress }: { text: string; done?: Done[string]; onPress: () => void }) {
  const styles = useStyles();
  const name = useWorkspaceValue((workspace) => done?.by && memberName(workspace, done.by, 'you'));
  return (
    <Pressable role="checkbox" aria-checked={Boolean(done)} onPress={onPress} style={styles.item}>
      <TickBox on={Boolean(done)} />
      <Text style={[styles.text, done && styles.done]}>{text}</Text>
      {name ? <Text style={styles.name}>{name}</Text> : null}
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  item: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 6 },
  text: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 20, flex: 1, color: c.textBody },
  done: { color: c.textFaint, textDecorationLine: 'line-through' },
  name: { ...type.small, color: c.textFaint },
}));
