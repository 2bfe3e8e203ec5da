/*
 * Lists an agent's followups and lets the viewer open the thread of one or cancel it. The list
 * does the loading and hands its reload to each row. A row cancels through the API and then awaits
 * that reload, so the new state comes from the server instead of being worked out here.
 */
import { View } from 'react-native';
import { useGuidelinesApi } from '#/conversations/guidelines/api';
import { formatWhen } from '#/conversations/guidelines/rules';
import { useLoaded } from '#/core/loaded';
import type { Followup } from '#/core/records/agents';
import { firstName } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { ActionList } from '#/ui/controls/lists';
import { openThread } from '#/ui/navigation';
import { Steady } from '#/ui/steady';
import { useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { Group } from '../sectionKit';
import { useRunKey } from './agentStats';
import { Entry } from './entry';
import { checkBackStatus } from './statuses';

/** When the agent comes back to something by itself. Most never do, so there is nothing to see until one does. */
export function CheckBacks({ agentId }: { agentId: string }) {
  const api = useGuidelinesApi();
  const runs = useRunKey(agentId);
  // The run key is part of what the load depends on, because a run that begins or changes status
  // may also have changed the followups.
  const { value = [], reload } = useLoaded({ agentId, runs }, () => api.agentFollowups(agentId), {
    keep: agentId,
  });
  // Nothing loaded yet and nothing scheduled look the same here: `value` falls back to an empty
  // list, and the title stays away with the rows.
  if (value.length === 0) return null;
  return (
    <Group
      title="Check-backs"
      sub="What it scheduled with schedule_followup: waiting ones first, then the last week's."
    >
      <Steady order={value.map(({ id }) => id).join()}>
        <ActionList>
          {value.map((followup) => (
            <CheckBack key={followup.id} followup={followup} onCancelled={reload} />
          ))}
        </ActionList>
      </Steady>
    </Group>
  );
}

interface CheckBackProps {
  followup: Followup;
  /** Ends when the list has been loaded again: until then the button takes no second press. */
  onCancelled: () => Promise<void>;
}

function CheckBack({ followup, onCancelled }: CheckBackProps) {
  const { c } = useTheme();
  const toast = useToast();
  const api = useGuidelinesApi();
  const today = useToday();
  const { busy, run } = useBusy();
  const { id, status, note, dueAt, where, askedBy, reason, roomId, threadRootId, canCancel } = followup;
  // Needs both ids. Without either there is no function, and that also leaves out the Open button.
  const thread = roomId && threadRootId ? () => openThread(roomId, threadRootId) : undefined;
  // An empty `askedBy` passes through as it is, so the line below names nobody. The viewer's own
  // id is checked first and gives "for you" instead of a first name.
  const person = useWorkspaceValue(
    ({ me, member }) => askedBy && (askedBy === me.id ? 'you' : firstName(member(askedBy)?.displayName)),
  );
  const { icon, label } = checkBackStatus(status);
  // Missing parts are filtered out before joining: with no place and no person, the line is label,
  // time and reason without stray dots between them.
  const about = [label, formatWhen(dueAt, today), where, person && `for ${person}`, reason];

  // The order matters: if the call rejects, neither the toast nor the reload follows, and the
  // error goes to `run`.
  const cancel = async () => {
    await api.cancelFollowup(id);
    toast.show('Check-back cancelled');
    await onCancelled();
  };
  return (
    <Entry
      icon={icon}
      colour={c.textMuted}
      text={note || "In a conversation you're not in"}
      about={about.filter(Boolean).join(' · ')}
    >
      {(thread || canCancel) && (
        <View style={{ flexDirection: 'row', gap: 8, marginTop: 5 }}>
          {thread && (
            <Button size="sm" variant="secondary" onPress={thread}>
              Open
            </Button>
          )}
          {canCancel && (
            <Button size="sm" variant="secondary" disabled={busy} onPress={() => run(cancel)}>
              Cancel
            </Button>
          )}
        </View>
      )}
    </Entry>
  );
}
