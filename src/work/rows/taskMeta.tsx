/*
 * Draws the line of small facts under a task's title. `aroundTask` picks the words that depend on
 * the workspace, `chipsOf` turns them and the item into an ordered list, and each entry becomes a
 * `Bit` in the colour of its tone.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { WorkItem } from '#/core/records/work';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, type } from '#/ui/tokens';
import { ProjectTile } from '../pieces/projectTile';
import { aroundTask, type Chip, chipsOf } from './chips';

interface TaskMetaProps {
  item: WorkItem;
  /** The project in whose view this stands. */
  inProject: string | null;
  /** Stands before everything else. */
  first?: ReactNode;
}

/** The small facts under the title of a task. */
export function TaskMeta({ item, inProject, first }: TaskMetaProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const now = useNow();
  // The selector gives plain strings, so a change elsewhere in the workspace doesn't draw the row
  // again.
  const around = useWorkspaceValue((workspace) => aroundTask(item.task, workspace));
  const chips = chipsOf(item, around, inProject, now);
  // An empty View would still take part in the layout around it. With `first` alone the line is
  // drawn.
  if (!first && chips.length === 0) return null;
  return (
    <View style={styles.meta}>
      {first}
      {chips.map(({ key, text, icon, tone, project }) => (
        <Bit
          key={key}
          icon={icon}
          colour={inkOf(tone, c)}
          lead={project && <ProjectTile name={text} size={9} />}
        >
          {text}
        </Bit>
      ))}
    </View>
  );
}

/**
 * Without a tone this is undefined, and `Bit` uses its own defaults: faint for the icon, muted for
 * the text. With one, both share a colour.
 */
function inkOf(tone: Chip['tone'], c: Colours): string | undefined {
  if (tone === 'agent') return c.agentInk;
  if (tone === 'danger') return c.dangerText;
  return tone && c.textFaint;
}

interface BitProps {
  lead?: ReactNode;
  icon?: IconName;
  colour?: string;
  children: string;
}

/**
 * `lead` comes before the icon and may be missing, as it is for chips that name no project.
 */
export function Bit({ lead, icon, colour, children }: BitProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.bit}>
      {lead}
      {icon && <Icon name={icon} size={11} color={colour ?? c.textFaint} />}
      <Text numberOfLines={1} style={[styles.text, { color: colour ?? c.textMuted }]}>
        {children}
      </Text>
    </View>
  );
}

/**
 * The maximum width and the shrinking keep a long text within the row, cut to one line, while
 * short bits wrap to the next.
 */
const useStyles = createStyles(() => ({
  meta: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 9, rowGap: 4 },
  bit: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%', flexShrink: 1 },
  text: { ...type.meta, flexShrink: 1 },
}));
