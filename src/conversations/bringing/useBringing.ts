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
   * Told once the agent has joined that the form began with. With this it is the only one to choose, and gets its task
   * elsewhere: in the message that waits for it.
   */
  onJoined?: () => void;
}

export type Bringing = ReturnType<typeof useBringing>;

/** Whom the person brings into a conversation, and what for. */
export function useBringing({ conversation, initialAgentId, initialBrief = '', onJoined }: BringingStart) {
  const { id, agents: inside = [] } = conversation;
  const [joiningId, setJoiningId] = useState<string>();
  // Who is joining stays in the list until the sheet has gone.
  const without = new Set(inside.map(({ memberId }) => memberId).filter((agentId) => agentId !== joiningId));
  const candidates = useWorkspaceValue(callableAgents).filter(
    (agent) => !without.has(agent.id) && (!onJoined || agent.id === initialAgentId),
  );
  const [start] = useState(() => {
    const first = candidates.find((agent) => agent.id === initialAgentId) ?? candidates[0];
    const brief = first ? briefFor(initialBrief, first.handle) : initialBrief;
    return { agentId: first?.id, brief, scope: 'recent' as AgentInvitation['scope'] };
  });
  // One that was begun for a message has nothing to do with the next.
  const form = useForm(`room:${id}:bring:${onJoined ? initialAgentId : initialBrief}`, start, {
    anew: ['agentId', 'scope'],
  });
  const selected = candidates.find((agent) => agent.id === form.fields.agentId);
  return { conversation, candidates, selected, form, initialBrief, onJoined, setJoiningId };
}
