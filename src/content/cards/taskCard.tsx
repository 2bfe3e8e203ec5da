/*
 * Draws a task in a message in one of three ways: with no card yet as a plain line with a button
 * to open it, with a private card as a line with a lock and no button, and otherwise in full. The
 * full card has an upper part that opens the task and a button below it, whose words and effect
 * depend on the card. People's names are looked up in the workspace; stage, status and next step
 * are taken from the card. Approving doesn't alter the card here: its new state has to come in
 * through the props.
 */
import { Text, View } from 'react-native';
import type { TaskCardRecord } from '#/core/records/blocks';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { RunWish } from '../runs/wish';
import { namesOf } from './rules';
import { StatusMark, useStageColour } from './statusMark';

interface TaskCardProps {
  /** The task's id. */
  id: string;
  /** How it stands; absent until the server has said so. */
  card: TaskCardRecord | undefined;
}

/** A task in a message, with the one step that it waits for. */
export function TaskCard({ id, card }: TaskCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const open = () => openTask(id);
  // The hooks stand above this return because a card may arrive after the first render, and React
  // needs the same hooks each time. A private card doesn't get past here, so its title and people
  // aren't drawn even if the record holds them.
  if (card && !card.private) return <KnownTask card={card} open={open} />;
  return (
    <View style={[styles.card, styles.line]}>
      <Icon name={card ? 'lock' : 'list-todo'} size={16} color={c.textMuted} />
      <Text style={styles.unknown}>{card ? 'A private task' : 'A task'}</Text>
      {!card && (
        <Button size="sm" variant="secondary" onPress={open}>
          Open
        </Button>
      )}
    </View>
  );
}

function KnownTask({ card, open }: { card: TaskCardRecord; open: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const stageColour = useStageColour();
  const { title, stage, status, ref, needs, agentId, agentState } = card;
  const { agentName, people } = useWorkspaceValue(({ member, me }) => {
    // For ana, who is signed in, ben and cleo as assignees, namesOf makes "You and 2 others" of
    // this. The first id is the one that gets named, so the order of the assignees matters.
    const nameOf = (one: string) => (one === me.id ? 'You' : firstName(member(one)?.displayName));
    const agent = member(agentId);
    // An agentId without a member in the workspace counts as no agent, and then the owner may show
    // instead.
    return { agentName: agent?.displayName, people: namesOf(peopleOf(card, Boolean(agent)), nameOf) };
  });
  // The mark and the word for the status share this colour.
  const colour = stageColour(stage);
  return (
    <View style={styles.card}>
      <Pressable
        role="button"
        aria-label={`Task: ${title}, ${status}`}
        onPress={open}
        style={({ pressed }) => [styles.upper, pressed && styles.pressed]}
      >
        <View style={styles.mark}>
          <StatusMark stage={stage} colour={colour} ground={c.surfaceRaised} size={17} />
        </View>
        <View style={styles.words}>
          <Text style={[styles.title, stage === 'done' && styles.done]}>{title}</Text>
          <View style={styles.facts}>
            {ref ? <Text style={styles.ref}>{ref}</Text> : null}
            <Text style={[styles.status, { color: colour }]}>{status}</Text>
            {people ? <Text style={styles.quiet}>{people}</Text> : null}
            {agentName || agentState ? <AgentPart name={agentName || 'Agents'} state={agentState} /> : null}
          </View>
          {needs ? <Text numberOfLines={3} style={styles.needs}>{`Needs: ${needs}`}</Text> : null}
        </View>
      </Pressable>
      <NextStep card={card} open={open} />
    </View>
  );
}

/**
 * Assignees go before the owner, who stands in only where nobody is assigned and no agent was
 * found. With an agent and no assignees the list is empty, namesOf gives an empty string, and the
 * card leaves the people out.
 */
function peopleOf({ assigneeIds, ownerId }: TaskCardRecord, withAgent: boolean): string[] {
  if (assigneeIds?.length) return assigneeIds;
  return withAgent || !ownerId ? [] : [ownerId];
}

/**
 * Looking up a Map finds these entries and nothing inherited, so a state that isn't listed
 * reliably gives undefined and AgentPart falls back to the state's own words.
 */
const AGENT_STATES: ReadonlyMap<string, string> = new Map([
  ['queued', 'queued'],
  ['awaiting_approval', 'waiting for approval'],
  ['working', 'working'],
  ['blocked', 'blocked'],
  ['ready_for_review', 'handed in'],
  ['failed', "didn't finish"],
  ['cancelled', 'stopped'],
  ['interrupted', 'interrupted'],
  ['plan', 'plan to approve'],
  ['planning', 'planning'],
  ['undecided', "couldn't agree"],
]);

/**
 * The name is "Agents" where the card has a state but no agent's name could be found.
 */
function AgentPart({ name, state }: { name: string; state: string | null | undefined }) {
  const styles = useStyles();
  // Only these two states fill the dot; with the others, unknown ones included, it stays a ring.
  const live = state === 'working' || state === 'planning';
  // Newer servers may know more states: their own words say more than none.
  const words = state ? ` · ${AGENT_STATES.get(state) ?? state.replaceAll('_', ' ')}` : '';
  return (
    <View style={styles.agent}>
      <View style={[styles.dot, live && styles.live]} />
      <Text style={[styles.quiet, styles.agentText]}>{`${name}${words}`}</Text>
    </View>
  );
}

/**
 * Only "approve" acts on the spot. The other words lead to the task's screen, where the step is
 * taken.
 */
const BUTTONS = { review: 'Review', approve: 'Approve', answer: 'Answer', open: 'Open' };

function NextStep({ card, open }: { card: TaskCardRecord; open: () => void }) {
  const styles = useStyles();
  const approveRun = useWorkspaceValue((workspace) => workspace.approveRun);
  const toast = useToast();
  const { busy, run } = useBusy();
  const { title, button = 'open' } = card;
  // A run counts only together with "approve". Where this is empty, pressing the button opens the
  // task.
  const runId = button === 'approve' ? card.runId : null;
  const approve = (id: string) =>
    run(async () => {
      // The toast comes after the await, so a failed approval isn't announced as done: the error
      // goes on to run instead.
      await approveRun(id);
      toast.show('Approved');
    });
  // The key changes with the step, as from "open null" to "approve r", so RunWish and the button
  // inside are mounted anew and keep no state from the step before. The busy state lives outside
  // of it, in NextStep, and outlasts the change. taskCard.test.tsx expects a press right after
  // such a change to do nothing.
  return (
    <RunWish key={`${button} ${runId}`} runId={runId} title={title} style={styles.wish}>
      <View style={styles.lower}>
        <Button
          size="sm"
          variant={button === 'open' ? 'secondary' : 'primary'}
          busy={busy}
          onPress={runId ? () => approve(runId) : open}
        >
          {BUTTONS[button] ?? BUTTONS.open}
        </Button>
      </View>
    </RunWish>
  );
}

/**
 * The left padding of wish adds up from the upper part: 12 of padding, 17 for the mark and 9 of
 * gap make 38. Change one of them and the request no longer lines up with the title. Hiding the
 * overflow keeps the pressed background within the rounded corners.
 */
const useStyles = createStyles((c) => ({
  card: {
    borderRadius: 12,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    paddingHorizontal: 12,
    paddingVertical: 6,
  },
  unknown: { ...type.small, flex: 1, color: c.textMuted },
  upper: { flexDirection: 'row', gap: 9, padding: 12, paddingBottom: 8 },
  pressed: { backgroundColor: c.surfaceHover },
  mark: { paddingTop: 2 },
  words: { flex: 1, gap: 4 },
  title: { ...type.body, fontWeight: '600', color: c.textStrong },
  done: { color: c.textMuted },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10, rowGap: 2 },
  ref: { ...type.meta, color: c.textFaint },
  status: { ...type.small, fontWeight: '600' },
  quiet: { ...type.small, color: c.textMuted },
  agent: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  agentText: { flexShrink: 1 },
  dot: { width: 7, height: 7, borderRadius: 3.5, borderWidth: 1.5, borderColor: c.textFaint },
  live: { borderWidth: 0, backgroundColor: c.agentStrong },
  needs: { ...type.small, color: c.dangerText },
  // Below the title.
  wish: { paddingLeft: 38, paddingRight: 12, paddingBottom: 10 },
  lower: { flexDirection: 'row', justifyContent: 'flex-end', paddingHorizontal: 12, paddingBottom: 10 },
}));
