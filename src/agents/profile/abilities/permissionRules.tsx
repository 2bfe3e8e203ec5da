/*
 * Lists the rules saved for an agent and lets a person add or remove them, directly through the
 * API and apart from the profile's draft. Both calls answer with the rules as they are afterwards,
 * which show puts on screen, so the list isn't loaded again. Rules that come from a command group
 * or a template are only counted, without a button to remove them.
 */
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { useTyped } from '#/ui/form';
import { Steady } from '#/ui/steady';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';
import { Code, NotYet, RowButton } from '../sectionKit';

/**
 * A source that isn't here is shown by its own name.
 */
const SOURCES = new Map([
  ['manual', 'added'],
  ['approval', 'from a request'],
]);

/** What the agent may do without asking, beyond its access. Each change is saved at once. */
export function PermissionRules({ agent }: { agent: Agent }) {
  const toast = useToast();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // The server changes the rules when the agent's template or command groups change.
  const { template, commandGroups } = agent.agent;
  // The saved template and groups are the key, so saving a change to either loads the rules again.
  // The agent's id stays the same over such a change.
  const rules = useLoaded({ template, commandGroups }, () => api.permissionRules(agent.id), {
    keep: agent.id,
  });
  const { busy, run } = useBusy();
  // The key carries the agent's id, which keeps a rule half typed for one agent apart from
  // another's.
  const rule = useTyped(`agent:${agent.id}:rule`);

  const add = async (text: string) => rules.show(await api.addPermissionRule(agent.id, text));
  const remove = async (id: string, removed: string) => {
    // If the call fails, neither this nor the toast happens, and the rule stays in the list.
    rules.show(await api.removePermissionRule(agent.id, id));
    toast.show(`${agent.displayName} asks before ${removed} again`);
  };

  // Any other source counts as the person's own, even one that SOURCES has no words for, so it can
  // be removed.
  const own = rules.value?.filter(({ source }) => source !== 'group' && source !== 'template') ?? [];
  // With 5 rules of which 2 are own, this is 3. Before the rules have loaded both are 0, and the
  // hint about the others stays away.
  const others = (rules.value?.length ?? 0) - own.length;
  return (
    <View style={{ gap: 10 }}>
      {(!rules.value || rules.error) && <NotYet error={rules.error} />}
      {rules.current && own.length === 0 && <Hint>Nothing saved yet.</Hint>}
      <Steady order={own.map(({ id }) => id).join()}>
        <ActionList>
          {own.map(({ id, rule: pattern, source }) => (
            <Action
              key={id}
              label={<Code>{pattern}</Code>}
              sub={SOURCES.get(source) ?? source}
              trail={
                <RowButton
                  variant="ghost"
                  disabled={busy}
                  accessibilityLabel={`Remove ${pattern}`}
                  onPress={() => run(() => remove(id, pattern))}
                >
                  Remove
                </RowButton>
              }
            />
          ))}
        </ActionList>
      </Steady>
      {others > 0 && <Hint>{others} more come from its command groups and go with them.</Hint>}
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: 8 }}>
        <Input
          aria-label="Add a rule"
          placeholder="Bash(npm run lint:*)"
          autoCapitalize="none"
          autoCorrect={false}
          value={rule.text}
          onChangeText={rule.change}
          style={{ flex: 1 }}
        />
        <Button
          size="sm"
          icon="plus"
          style={{ alignSelf: 'center' }}
          disabled={rule.trimmed === '' || busy || rule.busy}
          onPress={() => rule.send(add)}
        >
          Add
        </Button>
      </View>
    </View>
  );
}
