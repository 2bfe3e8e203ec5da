/*
 * Shows one automation with its state, its actions and its runs in a single scrolling list. The
 * screen checks the server's features, then `AutomationOfId` loads by the id from the route and
 * shows a spinner or an error until there is an automation. `AutomationDetail` lays out the runs
 * as rows, with `About` as the list's header and `RunsEnd` as its footer. All of them draw on the
 * one result of `useAutomation`, which is handed down as `shown`.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Automation } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Hint, Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack, openConversation } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { Actions, LockedActions } from './automations/detail/actions';
import { AttentionNote } from './automations/detail/attentionNote';
import { BudgetBar } from './automations/detail/budgetBar';
import { Facts } from './automations/detail/facts';
import { AutomationRunRow } from './automations/detail/runRow';
import { type ShownAutomation, useAutomation } from './automations/detail/useAutomation';
import { AutomationStatus } from './automations/status';
import { useRoomName } from './roomName';

export function AutomationDetailScreen() {
  const hasAutomations = useWorkspaceValue((workspace) => serverHas(workspace, 'automations'));
  const { id } = useLocalSearchParams<{ id: string }>();
  if (!hasAutomations) return <NeedsNewerServer feature="automations" icon="zap" />;
  // The key mounts everything anew for another id, so runs opened for one automation don't stay
  // open for the next.
  return <AutomationOfId key={id} id={id} />;
}

function AutomationOfId({ id }: { id: string }) {
  const styles = useStyles();
  const shown = useAutomation(id);
  const { automation, error } = shown;
  // An automation that is there wins over an error, so a failure that leaves it in place doesn't
  // replace the page.
  if (automation) return <AutomationDetail automation={automation} shown={shown} />;
  return (
    <View style={styles.screen}>
      <NavBar title="Automation" onBack={goBack} />
      <View style={styles.centre}>
        {error === undefined ? <Spinner size={18} /> : <Hint style={styles.hint}>{error}</Hint>}
      </View>
    </View>
  );
}

interface AutomationDetailProps {
  automation: Automation;
  /**
   * The whole result of `useAutomation`, passed on because the runs, the pull and the actions need
   * more than the automation itself.
   */
  shown: ShownAutomation;
}

/** How one automation is doing, what it does, and its runs. */
function AutomationDetail({ automation, shown }: AutomationDetailProps) {
  const { name, revision, timeZone } = automation;
  const { runs, pull } = shown;
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const room = useRoomName(automation.roomId);
  const refreshControl = usePull(pull);
  // Held here: a run that scrolls out of view and back is still open.
  const [expanded, setExpanded] = useState<ReadonlySet<string>>(new Set());
  const toggle = (id: string) => {
    // A copy, because React compares state by identity: a changed but identical set would cause no
    // render, and `extraData` would look the same to the list.
    const next = new Set(expanded);
    // `delete` tells whether the id was there. With `a` open, toggling `a` leaves nothing open,
    // and toggling `b` leaves both open.
    if (!next.delete(id)) next.add(id);
    setExpanded(next);
  };
  // While the runs aren't loaded the list gets no rows, and the footer says why. A room without a
  // name drops out of the subtitle together with its dot, leaving just "Revision 3", for example.
  return (
    <View style={styles.screen}>
      <NavBar title={name} sub={[room, `Revision ${revision}`].filter(Boolean).join(' · ')} onBack={goBack} />
      <LongList
        data={runs.items ?? []}
        extraData={expanded}
        keyExtractor={({ id }) => id}
        estimatedItemSize={66}
        renderItem={({ item }) => (
          <AutomationRunRow
            run={item}
            timeZone={timeZone}
            expanded={expanded.has(item.id)}
            onToggle={() => toggle(item.id)}
          />
        )}
        ListHeaderComponent={<About automation={automation} shown={shown} />}
        ListFooterComponent={<RunsEnd runs={runs} />}
        refreshControl={refreshControl}
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
    </View>
  );
}

/** Everything above the runs. */
function About({ automation, shown }: AutomationDetailProps) {
  const { roomId, canEdit, createdBy } = automation;
  const styles = useStyles();
  // The automation may name a room that isn't among the conversations held here, and then there is
  // nothing to open.
  const hasRoom = useWorkspaceValue(({ state }) => state.conversations.has(roomId));
  return (
    <View style={styles.about}>
      <View style={styles.status}>
        <AutomationStatus automation={automation} />
        {hasRoom && (
          <Button variant="ghost" size="sm" icon="message-square" onPress={() => openConversation(roomId)}>
            Open the room
          </Button>
        )}
      </View>
      <AttentionNote automation={automation} />
      {canEdit ? <Actions automation={automation} shown={shown} /> : <LockedActions createdBy={createdBy} />}
      <Facts automation={automation} />
      <BudgetBar automation={automation} />
      <Label style={styles.runs}>Runs</Label>
    </View>
  );
}

/** What stands below the runs that are shown, or in their place. */
function RunsEnd({ runs: { items, more, error } }: Pick<ShownAutomation, 'runs'>) {
  const styles = useStyles();
  const { busy, run } = useBusy();
  // No `items` means that the runs haven't arrived, unlike an empty list, which means that there
  // are none. Testing the length first would fail on undefined.
  if (!items) {
    return (
      <View style={styles.end}>
        {error === undefined ? <Spinner size={14} /> : <Hint style={styles.hint}>{error}</Hint>}
      </View>
    );
  }
  if (items.length === 0) return <Hint style={[styles.end, styles.hint]}>It hasn't run yet.</Hint>;
  // `more` is both the sign that older runs exist and the function that fetches them. It goes
  // through `run` so that the button shows as busy meanwhile.
  if (!more) return null;
  return (
    <View style={styles.end}>
      <Button full variant="secondary" busy={busy} onPress={() => run(more)}>
        Older runs
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  hint: { marginTop: 0, textAlign: 'center' },
  list: { flex: 1 },
  about: { gap: 14, paddingTop: 14, paddingHorizontal: 16 },
  status: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  runs: { marginBottom: 0 },
  end: { alignItems: 'center', paddingVertical: 16, paddingHorizontal: 16 },
}));
