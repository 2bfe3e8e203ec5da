import { readJson, writeJson } from '#/core/session/preferences';

/** How many questions are remembered, and how many are offered. */
const MOST = 5;

const agentKey = (workspaceId: string) => `quickask.agent|${workspaceId}`;
const recentKey = (workspaceId: string) => `quickask.recent|${workspaceId}`;

/** Whom the person asked last, and their last questions, newest first. */
export interface Asked {
  agentId: string | null;
  questions: string[];
}

export function readAsked(workspaceId: string): Asked {
  const { agentId } = readJson<Pick<Asked, 'agentId'>>(agentKey(workspaceId), { agentId: null });
  const { items } = readJson<{ items: string[] }>(recentKey(workspaceId), { items: [] });
  return { agentId, questions: items };
}

export function noteAsked(workspaceId: string, agentId: string, question: string): void {
  const { questions } = readAsked(workspaceId);
  writeJson(recentKey(workspaceId), { items: [...new Set([question, ...questions])].slice(0, MOST) });
  writeJson(agentKey(workspaceId), { agentId });
}

/** What was asked before, and then what the agent suggests. */
export function suggestedQuestions(questions: string[], starters: string[] = []) {
  return [...new Set([...questions, ...starters])]
    .slice(0, MOST)
    .map((text) => ({ text, asked: questions.includes(text) }));
}

/** Questions that failed after their sheet had gone, by workspace. The next sheet begins with them. */
export const unsentQuestions = new Map<string, string>();
