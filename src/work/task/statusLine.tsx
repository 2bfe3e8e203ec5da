/*
 * Draws one wrapping row that says where a task stands. The colour and glyph follow the stage
 * worked out from the task, while the wording comes from the column it stands in, so a project's
 * own name for a status wins over the general one. Pressing the status only asks the task context
 * to open the 'status' sheet; nothing is changed from here. The reference and the ask are left out
 * when there is none.
 */
import { Text, View } from 'react-native';
import { useStageColour } from '#/content/cards/statusMark';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { NeedBadge } from '../pieces/needs';
import { StatusGlyph } from '../pieces/statusGlyph';
import { type Column, columnOf } from '../rules/columns';
import { STAGE_NAMES, stageOf } from '../rules/stages';
import { askLabel } from './access';
import { useTask } from './taskContext';

/** How the task stands, what it is called elsewhere, and what it asks of the member. */
export function StatusLine({ columns }: { columns: readonly Column[] }) {
  const styles = useStyles();
  const { todo, access, ops } = useTask();
  const me = useWorkspaceValue((workspace) => workspace.me.id);
  const stage = stageOf(todo);
  // The stage's general name stands in when columnOf finds no column for the task, so the row and
  // its spoken label still have words.
  const name = columnOf(todo, columns)?.name ?? STAGE_NAMES[stage];
  const colour = useStageColour()(stage);
  const ask = askLabel(todo, me);
  const { ref } = todo;
  // Shared by the button and the plain view below, so both show the same glyph and name.
  const status = (
    <>
      <StatusGlyph stage={stage} size={15} />
      <Text numberOfLines={1} style={[styles.name, { color: colour }]}>
        {name}
      </Text>
    </>
  );
  // A pending suggestion shows its status as plain text even to a member who can edit, so the
  // status sheet can't be opened from this row until the suggestion is settled.
  return (
    <View style={styles.line}>
      {access.canEdit && todo.suggestion !== 'pending' ? (
        <Pressable
          role="button"
          aria-label={`Status: ${name}`}
          hitSlop={6}
          onPress={() => ops.open('status')}
          style={({ pressed }) => [styles.status, styles.button, pressed && styles.pressed]}
        >
          {status}
          <Icon name="chevron-down" size={14} color={colour} />
        </Pressable>
      ) : (
        <View accessible aria-label={`Status: ${name}`} style={styles.status}>
          {status}
        </View>
      )}
      {ref && (
        <Pressable
          role="button"
          aria-label={`Copy the reference ${ref}`}
          hitSlop={10}
          onPress={() => ops.copy(ref)}
          style={({ pressed }) => pressed && styles.faded}
        >
          <Text style={styles.ref}>{ref}</Text>
        </Pressable>
      )}
      {ask && <NeedBadge>{ask}</NeedBadge>}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 8 },
  status: { maxWidth: '80%', minHeight: 34, flexDirection: 'row', alignItems: 'center', gap: 7 },
  button: { paddingHorizontal: 12, borderWidth: 1, borderRadius: radius.pill, borderColor: c.lineStrong },
  pressed: { backgroundColor: c.surfaceHover },
  name: { ...type.ui, fontWeight: '600', flexShrink: 1 },
  ref: { ...type.meta, fontSize: 12.5, color: c.textMuted },
  faded: { opacity: 0.5 },
}));
