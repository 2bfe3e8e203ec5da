/*
 * Lists whom a new message can go to, narrowed by what is typed. useEntries flattens agents,
 * people and relays into one array of labels, rows and a hint, which a recycling list draws
 * through BodyEntry. People are picked: a press reports the new selection through onPicked, and
 * the caller keeps it. A press on an agent or a relay leaves the selection alone and goes to that
 * conversation by way of the sheet's close.
 */
import { useState } from 'react';
import type { RelayProfile } from '#/core/records/integrations';
import type { Member } from '#/core/records/workspace';
import { createFinder } from '#/core/text/finder';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { findMembers } from '#/core/workspace/findMembers';
import { messageRelay, useRelayProfiles } from '#/integrations/relays/profiles';
import { LongList } from '#/platform/longList';
import { toggled } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Action, GroupedRow } from '#/ui/controls/lists';
import { Hint, Label } from '#/ui/controls/text';
import { AgentFace, PersonFace, RelayFace } from '#/ui/faces';
import { openAgentChat } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';

interface NewMessageBodyProps {
  /** The people of the new conversation, in the order of picking. */
  picked: string[];
  /**
   * Receives the whole new selection, not the id that was pressed.
   */
  onPicked: (ids: string[]) => void;
}

/**
 * The list is flat, so each row carries its place in its own group for GroupedRow.
 */
interface InGroup {
  key: string;
  first: boolean;
  last: boolean;
}

/**
 * The kind doubles as the list's item type, so a recycled view is reused for an entry of the same
 * kind. Keys share one namespace across all groups: a label uses its text, a row its record's id.
 */
type Entry =
  | { key: string; kind: 'label' | 'hint'; text: string }
  | (InGroup & { kind: 'agent' | 'person'; member: Member })
  | (InGroup & { kind: 'relay'; relay: RelayProfile });

export function NewMessageBody({ picked, onPicked }: NewMessageBodyProps) {
  const [typed, setTyped] = useState('');
  const entries = useEntries(typed);
  return (
    <>
      <Input
        autoFocus
        value={typed}
        onChangeText={setTyped}
        placeholder="To: name"
        aria-label="Who to message"
        autoCorrect={false}
      />
      <LongList
        data={entries}
        extraData={picked}
        keyExtractor={({ key }) => key}
        getItemType={({ kind }) => kind}
        estimatedItemSize={60}
        recycleItems
        renderItem={({ item }) => (
          <BodyEntry entry={item} picked={picked} onToggle={(id) => onPicked(toggled(picked, id))} />
        )}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
        contentContainerStyle={{ paddingBottom: 12 }}
      />
    </>
  );
}

/**
 * A relay is found by its name or its handle. The finder is made once, outside the hook, and
 * shared by all renders.
 */
const findRelays = createFinder<RelayProfile>(({ name, handle }) => [name, handle]);

function useEntries(typed: string): Entry[] {
  const { people, agents, canUseAgent, me, ready } = useWorkspaceValue((workspace) => ({
    people: workspace.people,
    agents: workspace.agents,
    canUseAgent: workspace.canUseAgent,
    me: workspace.me.id,
    ready: workspace.state.ready,
  }));
  // Relays that take no direct messages are dropped here, so they count neither for the group's
  // edges nor for onlyOthers below.
  const relays = findRelays(useRelayProfiles(), typed).filter(({ takesDms }) => takesDms);
  const usable = findMembers(agents, typed).filter(canUseAgent);
  // The reader is left out, so someone alone in the workspace gets an empty group and the hint.
  const others = findMembers(people, typed).filter(({ id }) => id !== me);

  const label = (text: string): Entry => ({ kind: 'label', key: text, text });
  // Typing spaces alone counts as typing nothing, so the hint then speaks of an empty workspace
  // and not of a failed search.
  const nobody = typed.trim()
    ? `Nobody called “${typed}” here.`
    : "It's just you here so far. Invite people from You.";
  // If the person has found an agent or a relay by this name, we don't say that nobody has it.
  const onlyOthers = typed.trim() !== '' && others.length === 0 && usable.length + relays.length > 0;
  // Agents come first, then people, then relays. The agent and relay labels go when their group is
  // empty, while the label for people stays unless onlyOthers holds. If “bot” matches one agent
  // and no person, the list is the agent label and its row. If it matches nothing at all, the
  // label for people and the hint remain. The hint also waits for ready, since an empty list
  // before that doesn't prove that nobody is there.
  return [
    ...(usable.length > 0 ? [label('Ask an agent · private, no @ needed')] : []),
    ...usable.map((member, at): Entry => ({ kind: 'agent', key: member.id, member, ...edges(at, usable) })),
    ...(onlyOthers ? [] : [label('People · pick two or more for a group')]),
    ...others.map((member, at): Entry => ({ kind: 'person', key: member.id, member, ...edges(at, others) })),
    ...(ready && others.length === 0 && !onlyOthers
      ? [{ kind: 'hint', key: 'nobody', text: nobody } as const]
      : []),
    ...(relays.length > 0 ? [label('Relays · what you write goes to it')] : []),
    ...relays.map((relay, at): Entry => ({ kind: 'relay', key: relay.id, relay, ...edges(at, relays) })),
  ];
}

/**
 * In a group of three, index 0 is first and index 2 is last; a group of one gets both flags on its
 * single row.
 */
function edges(index: number, group: readonly unknown[]) {
  return { first: index === 0, last: index === group.length - 1 };
}

interface BodyEntryProps {
  entry: Entry;
  picked: string[];
  onToggle: (id: string) => void;
}

function BodyEntry({ entry, picked, onToggle }: BodyEntryProps) {
  // Labels and hints are the entries with a text of their own, so this check also tells TypeScript
  // that the rest have first and last.
  if ('text' in entry) {
    return entry.kind === 'label' ? <Label>{entry.text}</Label> : <Hint>{entry.text}</Hint>;
  }
  return (
    <GroupedRow first={entry.first} last={entry.last}>
      {entry.kind === 'agent' && <AgentAction agent={entry.member} />}
      {entry.kind === 'person' && (
        <Action
          minHeight={60}
          lead={<PersonFace member={entry.member} size={FACE} />}
          label={entry.member.displayName}
          sub={handleAnd(entry.member.handle, entry.member.title)}
          checked={picked.includes(entry.member.id)}
          onPress={() => onToggle(entry.member.id)}
        />
      )}
      {entry.kind === 'relay' && <RelayAction relay={entry.relay} />}
    </GroupedRow>
  );
}

const FACE = 34;

const handleAnd = (handle: string, more: string | null | undefined) =>
  `@${handle}${more ? ` · ${more}` : ''}`;

/**
 * A component of its own, so that its hooks run for agent rows and not for every entry of the
 * list.
 */
function AgentAction({ agent }: { agent: Member }) {
  const toast = useToast();
  const { close } = useSheet();
  const workspaceNow = useWorkspaceNow();
  const { agentOnline, agentRunning } = useWorkspaceValue((workspace) => ({
    agentOnline: workspace.agentOnline,
    agentRunning: workspace.agentRunning,
  }));
  // The workspace is read when this runs, not when the row was drawn. A failure to open ends in a
  // toast.
  const open = () => openAgentChat(workspaceNow(), agent.id).catch((error) => toast.fail(error));
  return (
    <Action
      chevron
      minHeight={60}
      lead={<AgentFace workspace={{ agentOnline, agentRunning }} agent={agent} size={FACE} />}
      label={agent.displayName}
      sub={`${agent.agent?.purpose || 'Agent'} · ${agentOnline(agent.id) ? 'ready' : 'offline'}`}
      onPress={() => close(open)}
    />
  );
}

function RelayAction({ relay }: { relay: RelayProfile }) {
  const toast = useToast();
  const { close } = useSheet();
  const workspaceNow = useWorkspaceNow();
  // Works like the agent's open: it is handed to close, reads the workspace at that moment and
  // reports a failure as a toast.
  const open = () => messageRelay(workspaceNow(), relay.id).catch((error) => toast.fail(error));
  return (
    <Action
      chevron
      minHeight={60}
      lead={<RelayFace kind={relay.kind} size={FACE} />}
      label={relay.name}
      sub={handleAnd(relay.handle, relay.description)}
      onPress={() => close(open)}
    />
  );
}
