/*
 * Shows the plan that the planners agreed on, and lets a member who may edit take out steps, pick
 * who carries it out, and approve, send back or discard it. `PlanReview` holds the dropped steps,
 * the picked agent and the decisions, and hands them to `Approval`. While the member writes what
 * should change, `Wishes` stands in its place. Approving first loads the task again and goes on
 * only if the plan is still the one on the screen.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Planning } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isSame } from '#/core/workspace/reuse';
import { Button } from '#/ui/controls/button';
import { LockedContext } from '#/ui/locked';
import { PickSheet } from '#/ui/pickSheet';
import { Steady } from '#/ui/steady';
import { useTodoStore } from '../../../todos';
import { useReply } from '../../drafts';
import { useTask } from '../../taskContext';
import { ButtonRow } from '../buttonRow';
import { NO_AGENTS, usableAgents, useDecisions } from '../decisions';
import { DraftInput } from '../draftInput';
import { Background, PlanBody, PlanCard, Said, usePlannerNames } from './pieces';
import { keptSteps } from './planningWords';

/** The agents agree, and a person decides which steps are carried out, and by whom. */
export function PlanReview({ planning }: { planning: Planning }) {
  const { canEdit } = useTask().access;
  const names = usePlannerNames(planning);
  const agents = useWorkspaceValue(usableAgents);
  // The places, counted from 0, of the steps taken out. They are held here and not in `Approval`,
  // so they outlive a switch to the wishes and back.
  const [dropped, setDropped] = useState<ReadonlySet<number>>(new Set());
  // Undefined until the person picks. Then the suggested agent is tried, and after it the planners
  // in their order: if the suggested one isn't usable and only the second planner is, the second
  // planner is taken. With no match there is no agent, and the plan can't be approved.
  const [picked, setPicked] = useState<string>();
  // Agents may still be loading when the plan is there, or be gone since one was picked.
  const agentId = [picked, planning.plan?.suggestedAgentId, ...planning.agentIds].find((id) =>
    agents.some((agent) => agent.id === id),
  );
  const [wishing, setWishing] = useState(false);
  // Made once for the card and passed down, because a running approval also has to lock the steps
  // above it. Separate decisions in `Approval` would leave them open to changes.
  const decisions = useDecisions();
  const toggle = (place: number) => {
    // Works on a copy, because React skips the update when it is given the same set again.
    const next = new Set(dropped);
    // `delete` tells whether the place was in the set, so a place that was there is taken out and
    // any other is added. With 0 and 2 dropped, pressing 2 leaves 0, and pressing 1 gives 0, 2 and
    // 1.
    if (!next.delete(place)) next.add(place);
    setDropped(next);
  };
  return (
    <PlanCard waiting title="Plan to approve">
      <Said text={`${names} agreed on this.`} />
      {/* A step taken out while the approval is on its way would be carried out all the same. */}
      <LockedContext value={decisions.busy}>
        <PlanBody plan={planning.plan} dropped={dropped} onToggle={canEdit ? toggle : undefined} />
      </LockedContext>
      <Background planning={planning} />
      {canEdit &&
        (wishing ? (
          <Wishes onClose={() => setWishing(false)} />
        ) : (
          <Approval
            planning={planning}
            dropped={dropped}
            agentId={agentId}
            decisions={decisions}
            onPickAgent={setPicked}
            onWish={() => setWishing(true)}
          />
        ))}
    </PlanCard>
  );
}

interface ApprovalProps {
  planning: Planning;
  dropped: ReadonlySet<number>;
  /** Who carries it out. */
  agentId: string | undefined;
  /**
   * The card's own decisions, so that `busy` here and the lock on the steps are one and the same.
   */
  decisions: ReturnType<typeof useDecisions>;
  onPickAgent: (agentId: string) => void;
  onWish: () => void;
}

function Approval({ planning, dropped, agentId, decisions, onPickAgent, onWish }: ApprovalProps) {
  const { todo, ops } = useTask();
  const store = useTodoStore();
  const { api, displayName } = useWorkspaceValue(({ api, displayName }) => ({ api, displayName }));
  const { busy, decide } = decisions;
  const [picking, setPicking] = useState(false);
  // Without a plan there are no steps. The approve button is disabled when as many steps are
  // dropped as there are, which holds both for 0 of 0 and when every step has been taken out.
  const steps = planning.plan?.steps ?? [];

  /** Loads the plan first: the server approves its newest one, and the person may have read an older one. */
  const approve = async (by: string) => {
    // Has to be done before the comparison below, which would otherwise look at the plan as it was
    // before loading.
    const detail = await ops.detailed(api.todoDetail(todo.id));
    // The store's copy of the task is preferred; the loaded one is used only when the store
    // doesn't have it.
    const now = (store.current().todos.get(todo.id) ?? detail.todo).planning;
    // Stops when the planning is gone, has moved to another state or has another plan. The dropped
    // places count only for the steps on the screen: in a changed plan, place 1 could be another
    // step. Throwing here means that `approvePlanning` isn't called.
    if (now?.state !== planning.state || !isSame(now.plan, planning.plan)) {
      throw new Error('The plan has changed. Look at it again.');
    }
    return api.approvePlanning(todo.id, by, keptSteps(steps, dropped));
  };

  return (
    <Steady order={JSON.stringify(planning.plan)} style={{ gap: 10 }}>
      <Said text="Who carries it out" />
      <Button
        size="sm"
        variant="secondary"
        iconRight="chevron-down"
        disabled={busy}
        onPress={() => setPicking(true)}
      >
        {agentId ? displayName(agentId) : 'Pick an agent…'}
      </Button>
      {picking && (
        <AgentPicker
          planning={planning}
          value={agentId}
          onPick={onPickAgent}
          onClose={() => setPicking(false)}
        />
      )}
      <Button
        size="sm"
        variant="agent"
        icon="check"
        disabled={busy || !agentId || dropped.size === steps.length}
        onPress={() => agentId && decide(() => approve(agentId), 'Approved and handed over.')}
      >
        Approve and hand off
      </Button>
      <ButtonRow>
        <Button size="sm" variant="secondary" disabled={busy} onPress={onWish}>
          Send back
        </Button>
        <Button
          size="sm"
          variant="ghost"
          disabled={busy}
          onPress={() => decide(() => api.discardPlanning(todo.id), 'Plan discarded.')}
        >
          Discard
        </Button>
      </ButtonRow>
    </Steady>
  );
}

interface AgentPickerProps {
  planning: Planning;
  value: string | undefined;
  onPick: (agentId: string) => void;
  onClose: () => void;
}

/** The agents that planned come first. */
function AgentPicker({ planning: { agentIds, plan }, ...picking }: AgentPickerProps) {
  const agents = useWorkspaceValue(usableAgents);
  const planned = (id: string) => agentIds.includes(id);
  // The suggestion is checked first, so a suggested agent that also planned is described by the
  // suggestion alone.
  const role = (id: string) => {
    if (id === plan?.suggestedAgentId) return 'They suggest it';
    return planned(id) ? 'Planned it' : "Didn't plan it";
  };
  // Filtering twice keeps the order of `agents` within both groups. If the agents are 1, 2, 3 and
  // 4, and 4 and 2 planned, the list is 2, 4, 1, 3.
  const options = [...agents.filter(({ id }) => planned(id)), ...agents.filter(({ id }) => !planned(id))];
  return (
    <PickSheet
      title="Who carries it out"
      empty={NO_AGENTS}
      options={options.map(({ id, displayName }) => ({ value: id, label: displayName, detail: role(id) }))}
      {...picking}
    />
  );
}

/** What the planners should change. */
function Wishes({ onClose }: { onClose: () => void }) {
  const { todo } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // Tied to the approach of the task's current plan, which is what the wishes are about.
  const wishes = useReply('planning wishes', todo.planning?.plan?.approach);
  // Only `settle` is needed, because the draft has a busy flag of its own while its text is sent.
  const { settle } = useDecisions();
  // Cancelling also clears the draft, so the text isn't merely hidden along with the box.
  const cancel = () => {
    wishes.clear();
    onClose();
  };
  return (
    <View style={{ gap: 10 }}>
      <DraftInput
        autoFocus
        draft={wishes}
        maxLength={4000}
        aria-label="What to change"
        placeholder="What should they change?"
      />
      <ButtonRow>
        <Button
          size="sm"
          disabled={!wishes.trimmed}
          busy={wishes.busy}
          onPress={() =>
            wishes.send((text) =>
              settle(api.sendBackPlanning(todo.id, text), 'Sent back. The same agents revise it.'),
            )
          }
        >
          Send it back
        </Button>
        <Button size="sm" variant="ghost" disabled={wishes.busy} onPress={cancel}>
          Cancel
        </Button>
      </ButtonRow>
    </View>
  );
}
