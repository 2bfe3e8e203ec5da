/*
 * Shows an agent's identity, instructions, way of answering and suggested questions, either as
 * text or as fields. The text comes from the agent's record. The fields take their values from the
 * draft, and each sends back a patch with just its own key, so what becomes of an edit is up to
 * the draft. The record still decides in the editor whether the answers group appears and whether
 * the viewer may remove the agent.
 */
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isAgentOwner } from '#/core/workspace/rules';
import { growing } from '#/platform/growing';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { MAX_STARTERS } from '../draft';
import type { SectionProps } from '../section';
import { Group, LockedNote, SwitchRow, ValueRows } from '../sectionKit';
import { RemoveAgent } from './removeAgent';
import { Starters } from './starters';

/**
 * Reader and Editor are separate components, so each runs only its own hooks. When canEdit
 * changes, React drops one and mounts the other; typed values live in the draft and not in Editor,
 * so they don't go with it.
 */
export function OverviewSection({ agent, canEdit, draft }: SectionProps) {
  return canEdit ? <Editor agent={agent} draft={draft} /> : <Reader agent={agent} />;
}

function Reader({ agent }: Pick<SectionProps, 'agent'>) {
  const styles = useStyles();
  // A record without starters counts as having none. `verbose` gets no default, because undefined
  // has a meaning of its own below.
  const { purpose, instructions, verbose, starters = [] } = agent.agent;
  // An undefined `verbose` hides the answers group, while false still shows it, as "Brief".
  // Purpose and instructions use `||`, so an empty string gets the substitute too, and not only a
  // missing value.
  return (
    <>
      <LockedNote agent={agent} />
      <Group title="Identity">
        <ValueRows
          rows={[
            ['Name', agent.displayName],
            ['Handle', `@${agent.handle}`],
            ['Purpose', purpose || '—'],
          ]}
        />
      </Group>
      <Group title="Instructions">
        <Text selectable style={styles.text}>
          {instructions || 'No instructions yet.'}
        </Text>
      </Group>
      {verbose !== undefined && (
        <Group title="Answers">
          <ValueRows
            rows={[['Detail', verbose ? 'Detailed: explains what it did' : 'Brief: straight to the point']]}
          />
        </Group>
      )}
      {starters.length > 0 && (
        <Group title="Suggested questions">
          <View style={{ gap: 8 }}>
            {starters.map((starter) => (
              <Text key={starter} style={styles.text}>
                {starter}
              </Text>
            ))}
          </View>
        </Group>
      )}
    </>
  );
}

function Editor({ agent, draft }: Pick<SectionProps, 'agent' | 'draft'>) {
  const styles = useStyles();
  // Being allowed to edit isn't enough to remove the agent: an editor who fails isAgentOwner gets
  // all the fields but not the removal at the end.
  const owns = useWorkspaceValue(({ me }) => isAgentOwner(agent.agent, me));
  const { values, errors, set } = draft;
  // One message shows at a time, a general one before the name's and the name's before the
  // handle's. If name and handle both fail, the line gives the name's problem while both fields
  // are marked invalid.
  const problem = errors.general ?? errors.name ?? errors.handle;
  return (
    <>
      {problem && <ErrorLine style={styles.problem}>{problem}</ErrorLine>}
      <Group title="Identity">
        <Input
          aria-label="Name"
          placeholder="Name"
          invalid={errors.name !== undefined}
          value={values.name}
          onChangeText={(name) => set({ name })}
        />
        <Input
          aria-label="Handle"
          placeholder="handle"
          autoCapitalize="none"
          autoCorrect={false}
          invalid={errors.handle !== undefined}
          value={values.handle}
          shape={(typed) => typed.toLowerCase().replace(/^@/, '')}
          onChangeText={(handle) => set({ handle })}
          style={styles.next}
        />
        <Hint>The handle is how people mention it.</Hint>
        <Input
          aria-label="Purpose"
          placeholder="Purpose: one or two words, e.g. Research"
          maxLength={40}
          value={values.purpose}
          onChangeText={(purpose) => set({ purpose })}
          style={styles.next}
        />
      </Group>
      <Group title="Instructions" sub="It reads these at the start of every run. Plain language works best.">
        <Input
          multiline
          scrollEnabled={false}
          aria-label="Instructions"
          placeholder="What this agent is for, how it should work, and what it should never do."
          value={values.instructions}
          onChangeText={(instructions) => set({ instructions })}
          style={[styles.instructions, growing]}
        />
      </Group>
      {agent.agent.verbose !== undefined && (
        <Group title="Answers">
          <SwitchRow
            label="Detailed answers"
            detail="Off, it answers like a message: the answer first, no play-by-play of what it did, and as long as the question needs. On, it also explains what it looked at, what it did and why. Anyone can still ask it to be brief or detailed."
            checked={values.verbose}
            onChange={(verbose) => set({ verbose })}
          />
        </Group>
      )}
      <Group
        title="Suggested questions"
        sub={`One tap to ask, in an empty private chat with it. Up to ${MAX_STARTERS}.`}
      >
        <Starters starters={values.starters} onChange={(starters) => set({ starters })} />
      </Group>
      {owns && <RemoveAgent agent={agent} />}
    </>
  );
}

/**
 * The instructions field doesn't scroll by itself, so its height has to make room for the text;
 * the minimum holds for an empty one.
 */
const useStyles = createStyles((c) => ({
  text: { ...type.bodyLg, marginHorizontal: 2, color: c.textBody },
  problem: { marginTop: 20, marginHorizontal: 18 },
  next: { marginTop: 10 },
  instructions: { minHeight: 160 },
}));
