/*
 * Offers to publish the agent's present state under the next version number, with a summary of
 * what changed. The history decides that number, the line under the title and whether there is
 * anything to publish. The button stays off while a call runs, while the summary is blank, or when
 * nothing changed.
 */
import { View } from 'react-native';
import type { ConfigHistory } from '#/core/records/agentSetup';
import type { Busy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { useTyped } from '#/ui/form';
import { Group } from '../sectionKit';

interface PublishProps extends Busy {
  agentId: string;
  /** Absent until it is known: only then is there a number for the next version. */
  history: ConfigHistory | undefined;
  evalGate: boolean;
  publish: (summary: string) => Promise<void>;
}

/** Makes the next version of what the agent is now. */
export function Publish({ agentId, history, evalGate, busy, run, publish }: PublishProps) {
  const summary = useTyped(`agent:${agentId}:publish`);
  if (!history) {
    return (
      <Group title="Publish">
        <Hint>Loading…</Hint>
      </Group>
    );
  }
  // Versions come newest first. With version 4 here the button offers 5, and with none it offers
  // 1.
  const newest = history.versions[0];
  // Without a first version nothing counts as unchanged, so an agent can be published for the
  // first time even if no changes are listed.
  const unchanged = newest !== undefined && history.unpublished.length === 0;
  // Sends through the summary's form, so that its busy state holds the button too.
  const submit = () => summary.form.send(() => publish(summary.trimmed));
  return (
    <Group title="Publish" sub={stateOf(history)}>
      <View style={{ gap: 10 }}>
        <Input
          aria-label="What changed"
          placeholder="What changed, for whoever uses it"
          value={summary.text}
          onChangeText={summary.change}
        />
        <Button
          size="sm"
          disabled={busy || summary.busy || !summary.trimmed || unchanged}
          onPress={() => run(submit)}
        >
          {`Publish version ${(newest?.version ?? 0) + 1}`}
        </Button>
        {evalGate && <Hint>Publishing here needs a passing evaluation, which runs on the desktop app.</Hint>}
      </View>
    </Group>
  );
}

function stateOf({ versions: [newest], unpublished }: ConfigHistory): string {
  if (!newest) return 'Nothing is published yet.';
  return unpublished.length > 0
    ? `Changed since version ${newest.version}: ${unpublished.join(', ')}.`
    : `Nothing changed since version ${newest.version}.`;
}
