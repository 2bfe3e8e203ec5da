import { useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import type { AgentInvitation } from '#/core/server/api/conversations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useForm } from '#/ui/form';
import { callableAgents } from '../rules';
import { briefFor } from './brief';

export interface BringingStart {
  /** A private room or a direct message. */
  conversation: ConversationRecord;
  initialAgentId?: string;
  initialBrief?: string;
  /**
   * Called once the agent that the form began with has joined. If this is given, the person can't choose
   * another one, and the agent gets its task from the message that waits for it.
   */
  onJoined?: () => void;
}

export type Bringing = ReturnType<typeof useBringing>;

/** Whom the person brings into a conversation, and what for. */
export function useBringing({ conversation, initialAgentId, initialBrief = '', onJoined }: BringingStart) {
  const { id, agents: inside = [] } = conversation;
  const [joiningId, setJoiningId] = useState<string>();
  // The agent that is just joining stays in the list until the sheet has gone.
  const without = new Set(inside.map(({ memberId }) => memberId).filter((agentId) => agentId !== joiningId));
  const candidates = useWorkspaceValue(callableAgents).filter(
    (agent) => !without.has(agent.id) && (!onJoined || agent.id === initialAgentId),
  );
  const [start] = useState(() => {
    const first = candidates.find((agent) => agent.id === initialAgentId) ?? candidates[0];
    const brief = first ? briefFor(initialBrief, first.handle) : initialBrief;
    return { agentId: first?.id, brief, scope: 'recent' as AgentInvitation['scope'] };
  });
  // What the person typed here for one message or agent doesn't come back for the next.
  const form = useForm(`room:${id}:bring:${onJoined ? initialAgentId : initialBrief}`, start, {
    anew: ['agentId', 'scope'],
  });
  const selected = candidates.find((agent) => agent.id === form.fields.agentId);
  return { conversation, candidates, selected, form, initialBrief, onJoined, setJoiningId };
}
