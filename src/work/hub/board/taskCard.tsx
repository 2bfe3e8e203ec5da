/*
 * Draws a task as a card that opens on a tap and asks to be moved on a long press or through a
 * small button. Both ways share one callback, so they are present or absent together. Below the
 * title stands the task's meta line, led by what `standing` finds worth saying.
 */
import { Text, View } from 'react-native';
import type { WorkItem } from '#/core/records/work';
import { IconButton } from '#/ui/controls/button';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { NeedBadge } from '../../pieces/needs';
import { Bit, TaskMeta } from '../../rows/taskMeta';
import { asksYou, needLabel } from '../../rules/needs';
import { STAGE_NAMES, stageOf } from '../../rules/stages';

interface TaskCardProps {
  item: WorkItem;
  inProject: string | null;
  onMove: (taskId: string) => void;
}

/** A task on the board. Held, it can be moved to another column. */
export function TaskCard({ item, inProject, onMove }: TaskCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { task } = item;
  // Just an explicit false forbids moving; a task without `canEdit` can be moved. The value also
  // serves as the flag for the hint, the title's padding and the button.
  const move = task.canEdit === false ? undefined : () => onMove(task.id);
  // The move button is a sibling of the `Pressable`, laid over its top right corner, so pressing
  // it doesn't open the task. `besideMove` keeps the title clear of it.
  return (
    <View style={styles.card}>
      <Pressable
        role="button"
        accessibilityHint={move && 'Hold to move it'}
        holdLabel="Move"
        onPress={() => openTask(task.id)}
        onLongPress={move}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        <Text numberOfLines={4} style={[styles.title, move && styles.besideMove]}>
          {task.title}
        </Text>
        <TaskMeta item={item} inProject={inProject} first={standing(item, inProject)} />
      </Pressable>
      {move && (
        <View style={styles.move}>
          <IconButton
            icon="arrow-right-left"
            label={`Move ${task.title}`}
            size={15}
            color={c.textFaint}
            onPress={move}
          />
        </View>
      )}
    </View>
  );
}

/** Where the task stands, unless its column says so already. */
function standing(item: WorkItem, inProject: string | null) {
  const { task, statusName } = item;
  // Comes before the other checks, so a task that asks something of the person shows its badge
  // inside a project too.
  if (asksYou(item)) return <NeedBadge>{needLabel(item)}</NeedBadge>;
  // Inside a project the columns already stand for its statuses. Elsewhere the name is shown if it
  // differs from that of the stage: with a stage called "Doing", the status "Doing" adds nothing,
  // but "Proofreading" does.
  if (inProject || !statusName || statusName === STAGE_NAMES[stageOf(task)]) return null;
  return <Bit>{statusName}</Bit>;
}

/**
 * `overflow` keeps the pressed background within the card's rounded corners.
 */
const useStyles = createStyles((c) => ({
  card: {
    marginBottom: 8,
    marginHorizontal: 8,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  body: { gap: 8, paddingVertical: 11, paddingHorizontal: 12 },
  pressed: { backgroundColor: c.surfaceHover },
  title: { ...type.body, fontSize: 14.5, lineHeight: 20, fontWeight: '500', color: c.textStrong },
  besideMove: { paddingRight: 28 },
  move: { position: 'absolute', top: 0, right: 0 },
}));
