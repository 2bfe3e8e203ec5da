/*
 * Draws the square tile that leads a command's row in the menu. A command counts as an agent's
 * when its source isn't 'builtin' or its name is in a fixed set; it then gets the agent mark on a
 * tinted tile. The others get a muted icon looked up by name. Both tables go by the bare command
 * name, so renaming a command means changing it here too.
 */
import { View } from 'react-native';
import { AgentMark } from '#/ui/glyphs';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import type { SlashCommand } from '../slash/types';

/**
 * Matters for built-in commands alone, since a command from another source counts as an agent's
 * without being listed.
 */
const BY_AGENTS = new Set([
  'catchup',
  'handoff',
  'status-of',
  'plan',
  'draft',
  'tldr',
  'translate',
  'review',
  'every',
]);

/**
 * A name without an entry falls back to 'code', so a new built-in command still gets a picture.
 * Names in BY_AGENTS need no entry, because the map isn't read for them.
 */
const ICONS = new Map<string, IconName>([
  ['todo', 'list-todo'],
  ['remind', 'alarm-clock'],
  ['status', 'smile'],
  ['away', 'plane'],
  ['mute', 'bell-off'],
  ['unmute', 'bell'],
  ['notify', 'bell'],
  ['attach', 'paperclip'],
  ['clip', 'mic'],
  ['search', 'search'],
  ['stop', 'circle-stop'],
  ['approve', 'check'],
  ['decline', 'x'],
  ['new', 'square-pen'],
  ['resume', 'rotate-ccw'],
  ['compact', 'minimize-2'],
  ['clear', 'eraser'],
  ['model', 'cpu'],
  ['help', 'info'],
  ['poll', 'list-checks'],
  ['schedule', 'calendar-clock'],
  ['topic', 'tag'],
  ['rename', 'pencil'],
  ['invite', 'user-plus'],
  ['leave', 'log-out'],
  ['pin', 'pin'],
  ['export', 'download'],
  ['remember', 'brain'],
  ['grant', 'key-round'],
  ['dnd', 'circle-slash'],
]);

/** Tells at a glance whether the app itself or an agent carries a command out. */
export function CommandIcon({ command }: { command: SlashCommand }) {
  const { c } = useTheme();
  const styles = useStyles();
  // The source is tested first: a built-in 'poll' gives false and shows 'list-checks', while a
  // custom command also called 'poll' gives true and shows the agent mark.
  const byAgent = command.source !== 'builtin' || BY_AGENTS.has(command.name);
  return (
    <View style={[styles.tile, byAgent && styles.agent]}>
      {byAgent ? (
        <AgentMark size={16} color={c.agentInk} />
      ) : (
        <Icon name={ICONS.get(command.name) ?? 'code'} size={16} color={c.textMuted} />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  tile: {
    width: 32,
    height: 32,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.surfaceSunken,
  },
  agent: { backgroundColor: c.agentWash },
}));
