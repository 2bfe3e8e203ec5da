/*
 * Draws rows under a head of labels, in a box that moves sideways. The columns drive both: each
 * gives the key of its entries in a row, their format and their alignment. Long tables start with
 * their first rows only, and a switch below shows the rest.
 */
import { Text, View } from 'react-native';
import type { BlockOf } from '#/core/records/blocks';
import { useWorkspaceValue } from '#/core/workspace/context';
import { inOrder } from '#/ui/inOrder';
import { Sideways } from '#/ui/sideways';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useHeld } from '../held';
import { memberName } from '../people';
import { BlockSwitch } from '../pieces';
import type { BlockProps } from '../types';
import { readable } from './numbers';

/**
 * A table of exactly ten rows has no switch; it appears from the eleventh on.
 */
const FEW = 10;

export function TableView({ block: { columns, rows }, blockId, ctx }: BlockProps<'table'>) {
  const styles = useStyles();
  // The block's id in the key keeps the tables that share ctx.held from opening together.
  const [whole, setWhole] = useHeld(ctx.held, `whole ${blockId}`, false);
  return (
    <View style={styles.table}>
      <View style={styles.box}>
        <Sideways>
          <View style={styles.rows}>
            <View style={[styles.row, styles.head]}>
              {inOrder(columns, (column) => (
                <Text style={[styles.cell, styles.label, isAmount(column) && styles.right]}>
                  {column.label}
                </Text>
              ))}
            </View>
            {inOrder(whole ? rows : rows.slice(0, FEW), (row) => (
              <View style={[styles.row, styles.below]}>
                {inOrder(columns, (column) => (
                  <Text style={[styles.cell, styles.entry, isAmount(column) && styles.right]}>
                    <Entry entry={row[column.key]} format={column.format} />
                  </Text>
                ))}
              </View>
            ))}
          </View>
        </Sideways>
      </View>
      {rows.length > FEW && (
        <BlockSwitch
          label={whole ? 'Show fewer' : `Show all ${rows.length}`}
          onPress={() => setWhole((before) => !before)}
        />
      )}
    </View>
  );
}

type Column = BlockOf<'table'>['columns'][number];

/**
 * Goes by the column and not the entry, so the label and any word among the numbers are aligned to
 * the right with them.
 */
function isAmount({ format }: Column): boolean {
  return format === 'number' || format === 'currency' || format === 'percent';
}

/**
 * Only a string is looked up as a person. Anything else in such a column goes to readable, where
 * null becomes an empty text.
 */
function Entry({ entry, format }: { entry: unknown; format: Column['format'] }) {
  if (format === 'person' && typeof entry === 'string') return <Person id={entry} />;
  return readable(entry, format);
}

/**
 * A component of its own, since Entry can't call a hook on a condition.
 */
function Person({ id }: { id: string }) {
  return useWorkspaceValue((workspace) => memberName(workspace, id));
}

/**
 * The head and the rows are laid out separately, so the columns line up only because each cell has
 * the same fixed width.
 */
const useStyles = createStyles((c) => ({
  table: { gap: 6, alignItems: 'flex-start' },
  box: { maxWidth: '100%', borderWidth: 1, borderRadius: 10, borderColor: c.line, overflow: 'hidden' },
  rows: { flexGrow: 1 },
  row: { flexDirection: 'row' },
  head: { backgroundColor: c.surfaceSunken },
  below: { borderTopWidth: 1, borderTopColor: c.lineFaint },
  cell: { width: 120, padding: 8 },
  right: { textAlign: 'right', fontVariant: ['tabular-nums'] },
  label: { ...type.small, fontWeight: '600', color: c.textFaint },
  entry: { fontFamily: fonts.sans, fontSize: 13, lineHeight: 18, color: c.textBody },
}));
