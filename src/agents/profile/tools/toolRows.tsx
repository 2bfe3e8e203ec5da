/*
 * Draws the checkbox rows for a group of tools, with warnings and a note editor under them. What a
 * row shows is worked out from the catalog's tool, the choices passed in, the agent's saved
 * settings and who is looking. Presses and notes go up through onChange as partial choices and
 * come back as new choices. The one state kept here is whether a row's note sheet is open.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { AgentTool, ToolChoice } from '#/core/records/agentSetup';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action, ActionList } from '#/ui/controls/lists';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { savedSettings } from '../draft';
import { useOwnerName } from '../owner';
import type { SectionProps } from '../section';
import { Detail } from '../sectionKit';
import { isOn, noteOf, type ToolChoices } from './choices';
import { unmetNeed } from './needs';
import { NoteSheet } from './noteSheet';
import { TurnOnSessions } from './turnOnSessions';

interface ToolRowsProps extends Pick<SectionProps, 'agent' | 'canEdit'> {
  tools: AgentTool[];
  choices: ToolChoices;
  onChange: (id: string, choice: ToolChoice) => void;
}

export function ToolRows({ tools, ...row }: ToolRowsProps) {
  return (
    <ActionList>
      {tools.map((tool) => (
        <ToolRow key={tool.id} tool={tool} {...row} />
      ))}
    </ActionList>
  );
}

function ToolRow({
  tool,
  agent,
  canEdit,
  choices,
  onChange,
}: Omit<ToolRowsProps, 'tools'> & { tool: AgentTool }) {
  const { c } = useTheme();
  const styles = useStyles();
  const owner = useOwnerName(agent);
  const files = useWorkspaceValue(({ capabilities }) => capabilities.files);
  const [writing, setWriting] = useState(false);
  const { id, label, description, ownerOnly, requires } = tool;
  // These are the saved abilities: an unsaved change to web or session access neither adds nor
  // removes a warning here.
  const { web, sessionAccess } = savedSettings(agent);

  const on = isOn(tool, choices);
  // The sheet starts from this text, and whether it is empty decides between the words for adding
  // and for editing.
  const note = noteOf(tool, choices);
  // The owner's name is null when the viewer is the owner, so an owner-only tool is locked for
  // everyone else.
  const ownersAlone = ownerOnly && owner !== null;
  // A locked row can't be pressed, but its label is drawn as disabled only if the tool is off, so
  // that a tool in use still reads as one.
  const maySwitch = canEdit && !ownersAlone;
  // An unmet need becomes a warning, and a met one gives null, which turns into an empty array
  // that flatMap drops. A tool that requires storage and web, in a workspace without file storage
  // but with web on, gets the one storage warning. A tool that is off gets none, since nothing is
  // waiting for it.
  const needs = on
    ? requires.flatMap((need) => unmetNeed(need, { files, web, sessionAccess, owner }) ?? [])
    : [];

  return (
    <View>
      <Pressable
        role="checkbox"
        aria-checked={on}
        aria-label={label}
        disabled={!maySwitch}
        onPress={() => onChange(id, { enabled: !on })}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <Action
          label={label}
          sub={<Detail>{description}</Detail>}
          disabled={!maySwitch && !on}
          trail={
            <Icon name={on ? 'circle-check' : 'circle'} size={22} color={on ? c.success : c.lineStrong} />
          }
        />
      </Pressable>
      {needs.map(({ text, offer }) => (
        <View key={text} style={styles.need}>
          <Icon name="triangle-alert" size={14} color={c.warningText} />
          <Text style={styles.needText}>{text}</Text>
          {offer && <TurnOnSessions agent={agent} />}
        </View>
      ))}
      {ownersAlone && <Text style={styles.remark}>Only {owner} can switch this one.</Text>}
      {on && maySwitch && (
        <Pressable
          role="button"
          aria-label={`${note ? 'Edit the note' : 'Add a note'} for ${label}`}
          onPress={() => setWriting(true)}
          style={styles.note}
        >
          <Text style={styles.noteText}>{note ? 'Edit its note' : 'Add a note'}</Text>
        </Pressable>
      )}
      {writing && (
        <NoteSheet
          agentId={agent.id}
          tool={tool}
          note={note}
          onChange={(next) => onChange(id, { note: next })}
          onClose={() => setWriting(false)}
        />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  pressed: { backgroundColor: c.surfaceHover },
  need: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 10, marginHorizontal: 16 },
  needText: { ...type.small, flex: 1, color: c.warningText },
  remark: { ...type.small, marginBottom: 10, marginHorizontal: 16, color: c.textFaint },
  note: { alignSelf: 'flex-start', marginTop: -10, paddingVertical: 12, paddingHorizontal: 16 },
  noteText: { ...type.small, fontWeight: '600', color: c.textMuted },
}));
