/*
 * Draws short lines of help: which agents will start, who answers here, and how a command is
 * written. The components hold no state, so their props alone decide words and colours. The two
 * hints about agents share one row style with the agent mark in front, while the usage line stacks
 * the syntax over the description.
 */
import { Text, View } from 'react-native';
import { AgentMark } from '#/ui/glyphs';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { usage } from '../slash/commands';
import type { SlashCommand } from '../slash/types';
import type { Answers, Mentionable } from '../types';

/** Tells which agents the message will start. */
export function AgentHint({ agents }: { agents: Mentionable[] }) {
  const { c } = useTheme();
  const styles = useStyles();
  // One offline agent changes the ending for the whole list, even when the others are ready. An
  // empty list would still draw the row with no name in it, so the caller has to leave the hint
  // out then.
  const late = agents.some(({ offline }) => offline);
  return (
    <View style={styles.hint}>
      <AgentMark size={14} color={c.agentInk} />
      <Text style={[styles.words, styles.agent]}>
        <Text style={styles.bold}>{agents.map(({ name }) => name).join(' & ')}</Text>
        {late ? ' will start when its computer is back' : ' will start'}
      </Text>
    </View>
  );
}

export function AnswersHint({ answers: { handle, note } }: { answers: Answers }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.hint}>
      <AgentMark size={14} color={note ? c.textMuted : c.agentInk} />
      <Text style={[styles.words, !note && styles.agent]}>
        <Text style={styles.bold}>@{handle}</Text>
        {note ? ` answers here · ${note}` : ' answers here'}
      </Text>
    </View>
  );
}

/** How the command being typed is written. */
export function UsageLine({ command }: { command: SlashCommand }) {
  const styles = useStyles();
  return (
    <View style={styles.usage}>
      <Text style={styles.syntax}>{usage(command)}</Text>
      <Text style={styles.words}>{command.description}</Text>
    </View>
  );
}

/**
 * `flexShrink` lets long words wrap beside the mark instead of running past the edge of the row.
 * `agent` must come after `words` in a style list, or its colour loses.
 */
const useStyles = createStyles((c) => ({
  hint: { flexDirection: 'row', alignItems: 'center', gap: 7, paddingTop: 8, paddingHorizontal: 16 },
  words: { ...type.small, flexShrink: 1, color: c.textMuted },
  agent: { color: c.agentInk },
  bold: { fontWeight: '600' },
  usage: { gap: 2, paddingTop: 8, paddingHorizontal: 16 },
  syntax: { fontFamily: fonts.mono, fontSize: 13, lineHeight: 18, color: c.textStrong },
}));
