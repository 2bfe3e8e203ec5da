/*
 * Shows what an agent remembers, with a warning about unchecked facts, a search box for longer
 * lists and a sheet for correcting one. `list` is what gets counted, searched and drawn, while
 * `facts` goes to the actions, which change and reload it. The search text and the fact being
 * corrected are kept here.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { MemoryFact } from '#/core/records/agents';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isAgentOwner } from '#/core/workspace/rules';
import { Note } from '#/ui/controls/card';
import { SearchInput } from '#/ui/controls/input';
import { GroupedRow } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { GradualRows } from '#/ui/gradualRows';
import { Steady } from '#/ui/steady';
import type { SectionProps } from '../section';
import { CorrectionSheet } from './correctionSheet';
import { Fact } from './fact';
import { useFactActions } from './factActions';

/** So many are read without searching. */
const FEW = 3;

interface FactsProps extends Pick<SectionProps, 'agent' | 'canEdit' | 'facts'> {
  list: MemoryFact[];
}

export function Facts({ agent, canEdit, facts, list }: FactsProps) {
  const owns = useWorkspaceValue(({ me }) => isAgentOwner(agent.agent, me));
  const actions = useFactActions(agent, facts);
  // One moment for the whole render, in milliseconds. A fact whose end is exactly now already
  // counts as expired.
  const now = useNow().getTime();
  const [text, setText] = useState('');
  // Holds the fact itself as it was when Edit was pressed, so the sheet stays open even if a
  // search or a reload takes its row away.
  const [correcting, setCorrecting] = useState<MemoryFact>();
  // Stands after the hooks, because React needs the same ones on each render, whether the list is
  // empty or not.
  if (list.length === 0) {
    return (
      <Note icon="brain">
        Nothing saved yet. {agent.displayName} saves facts when it learns something worth keeping.
      </Note>
    );
  }

  // Counted over the whole list, not the matches, so searching doesn't change the warning.
  const unchecked = list.filter(({ needsReview }) => needsReview).length;
  const many = list.length > FEW;
  // Without the box, text left in it mustn't filter: if a search for "tea" is open and the fourth
  // fact is forgotten, the other three all show. The empty string matches any content.
  const wanted = many ? text.toLowerCase() : '';
  const found = list.filter(({ content }) => content.toLowerCase().includes(wanted));
  return (
    <View style={{ gap: 10 }}>
      {unchecked > 0 && (
        <Note tone="warn" icon="triangle-alert">
          {reviewNote(unchecked)}
        </Note>
      )}
      {many && (
        <SearchInput
          aria-label="Search memory"
          placeholder="Search what it remembers"
          value={text}
          onChangeText={setText}
        />
      )}
      {found.length === 0 && <Hint>Nothing matches.</Hint>}
      <Steady order={found.map(({ id }) => id).join()}>
        <GradualRows
          items={found}
          keyOf={({ id }) => id}
          draw={(fact) => (
            <GroupedRow first={fact === found[0]} last={fact === found.at(-1)}>
              <Fact
                fact={fact}
                expired={Boolean(fact.expiresAt) && Date.parse(fact.expiresAt ?? '') <= now}
                owns={owns}
                manages={canEdit}
                actions={actions}
                onEdit={() => setCorrecting(fact)}
              />
            </GroupedRow>
          )}
        />
      </Steady>
      {correcting && (
        <CorrectionSheet fact={correcting} review={actions.review} onClose={() => setCorrecting(undefined)} />
      )}
    </View>
  );
}

function reviewNote(count: number): string {
  // One fact reads "One fact is", "it's" and "forget it"; three read "3 facts are", "they're" and
  // "forget each". Zero never gets here, since the caller asks for a note just above 0.
  const [facts, they, each] =
    count === 1 ? ['One fact is', "it's", 'it'] : [`${count} facts are`, "they're", 'each'];
  return `${facts} from before memory was kept per person and conversation, so ${they} the owner's alone until checked. Keep, correct or forget ${each}; Share only what everyone's runs should know.`;
}
