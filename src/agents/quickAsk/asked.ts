import { readJson, writeJson } from '#/core/session/preferences';

/** How many questions are remembered, and how many are offered. */
const MOST = 5;

/** By the person in their workspace: somebody else may use the phone next. */
const agentKey = (asker: string) => `quickask.agent|${asker}`;
const recentKey = (asker: string) => `quickask.recent|${asker}`;

/** Whom the person asked last, and their last questions, newest first. */
export interface Asked {
  agentId: string | null;
  questions: string[];
}

export function readAsked(asker: string): Asked {
  const { agentId } = readJson<Pick<Asked, 'agentId'>>(agentKey(asker), { agentId: null });
  const { items } = readJson<{ items: string[] }>(recentKey(asker), { items: [] });
  return { agentId, questions: items };
}

export function noteAsked(asker: string, agentId: string, question: string): void {
  const { questions } = readAsked(asker);
  writeJson(recentKey(asker), { items: [...new Set([question, ...questions])].slice(0, MOST) });
  writeJson(agentKey(asker), { agentId });
}

/** What was asked before, and then what the agent suggests. */
export function suggestedQuestions(questions: string[], starters: string[] = []) {
  return [...new Set([...questions, ...starters])]
    .slice(0, MOST)
    .map((text) => ({ text, asked: questions.includes(text) }));
}
