import type { TaskDetail } from '#/core/records/work';
import type { WorkspaceContext } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import { useTask } from '../taskContext';

/** What people decide about the agents' work: one thing at a time, each with a toast that says how it went. */
export function useDecisions() {
  const { ops } = useTask();
  const toast = useToast();
  const { busy, run } = useBusy();
  /** For a call that sends a draft. It fails as the call does, and the draft's box says why. */
  const settle = async (call: Promise<TaskDetail>, done: string) => {
    await ops.detailed(call);
    toast.show(done);
  };
  const decide = (call: () => Promise<TaskDetail>, done: string) => run(() => settle(call(), done));
  return { busy, decide, settle };
}

/** The agents that the member may give work to, for `useWorkspaceValue`. */
export function usableAgents({ agents, canUseAgent }: Pick<WorkspaceContext, 'agents' | 'canUseAgent'>) {
  return agents.filter(canUseAgent);
}

export const NO_AGENTS = 'No agents are shared with you yet.';
