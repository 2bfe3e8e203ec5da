import type { ReactNode } from 'react';
import { View } from 'react-native';
import { orderOf } from '#/content/runs/wish';
import type { Approval, PermissionRequest } from '#/core/records/runs';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Steady } from '#/ui/steady';
import { createStyles } from '#/ui/theme';
import { OwnerAskCard } from '../asks/ownerAskCard';
import { ApprovalCard, PermissionCard } from '../decisions/decisionCards';
import { HeldCard } from '../leftOpen/heldCard';
import { InterruptedCard } from '../leftOpen/interruptedCard';
import { useOwnerAsks } from '../ownerAsks';
import { undecidedPermissions, useUndecidedTodos } from '../undecided';
import { TodoRow } from './todoRow';

export type Waiting = ReturnType<typeof useWaiting>;

/** Everything that agents wait for the person to decide or to see to. */
export function useWaiting() {
  const { waiting: asks } = useOwnerAsks();
  const decisions = useWorkspaceValue(({ state }) => ({
    approvals: state.approvals,
    interrupted: state.interrupted,
    held: state.held,
  }));
  const permissions = useWorkspaceValue(({ state }) => undecidedPermissions(state));
  return { ...decisions, permissions, asks, todos: useUndecidedTodos() };
}

export function WaitingList({ waiting }: { waiting: Waiting }) {
  const { asks, permissions, approvals, interrupted, held, todos } = waiting;
  return (
    // A card that changes shows in full, and pushes its buttons and the cards below it down.
    <Steady order={orderOf([approvals, todos]) + JSON.stringify([asks, permissions, interrupted, held])}>
      {asks.map((ask) => (
        <WideCard key={ask.id}>
          <OwnerAskCard ask={ask} />
        </WideCard>
      ))}
      {decisionCards({ permissions, approvals })}
      {interrupted.map((item) => (
        <WideCard key={item.run.id}>
          <InterruptedCard item={item} />
        </WideCard>
      ))}
      {held.map((item) => (
        <WideCard key={item.id}>
          <HeldCard item={item} />
        </WideCard>
      ))}
      {todos.map((todo, index) => (
        <TodoRow key={todo.id} todo={todo} divider={index > 0} />
      ))}
    </Steady>
  );
}

interface DecisionCardsProps {
  permissions: PermissionRequest[];
  approvals: Approval[];
}

/** What agents ask to be allowed, and runs that wait for an OK. */
export function DecisionCards(waiting: DecisionCardsProps) {
  return <Steady order={orderOf(Object.values(waiting))}>{decisionCards(waiting)}</Steady>;
}

/** The cards themselves, so that whatever stands below them in the same list knows when they come and go. */
function decisionCards({ permissions, approvals }: DecisionCardsProps): ReactNode[] {
  return [
    ...permissions.map((request) => (
      <WideCard key={request.id}>
        <PermissionCard wide request={request} />
      </WideCard>
    )),
    ...approvals.map((request) => (
      <WideCard key={request.run.id}>
        <ApprovalCard wide request={request} />
      </WideCard>
    )),
  ];
}

function WideCard({ children }: { children: ReactNode }) {
  const styles = useStyles();
  return <View style={styles.card}>{children}</View>;
}

const useStyles = createStyles(() => ({ card: { marginVertical: 8, marginHorizontal: 16 } }));
