import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { shorten } from '#/core/text/format';
import type { Space } from '../state/space';

/** Words that say nothing about what a question is about. */
const FILLERS = new Set(
  `a about all an and any are as at be been but by can could did do does for from get give had has have help how
  i if in into is it its just know let like make me my need not of on one or our out over please said
  say should show so some tell than that the their them then there these they this to up us was we were what when where which who why will
  with would you your`.split(/\s+/),
);

/** The words of a question that are worth looking for. */
function topicOf(question: string): string[] {
  const words = question
    .toLowerCase()
    .replace(/[@#][\w-]+/g, ' ')
    .match(/[a-z][a-z'-]{2,}/g);
  return [...new Set(words ?? [])].filter((word) => !FILLERS.has(word));
}

/** "deploy", "release" and the like, when the question asks for it. */
function commandIn(question: string): string | undefined {
  const word = /^(?:@[\w-]+\s+)?(?:please\s+)?(deploy|release|ship|roll ?back)\b/i.exec(question.trim())?.[1];
  return word?.toLowerCase().replace(' ', '');
}

/** What an agent is seen doing on the way to its answer, in the words that its computer reports. */
export function stepsFor({ agent }: Member, question: string): string[] {
  const topic = topicOf(question).slice(0, 2);
  const [word = 'this'] = topic;
  const steps = [`Thinking: about ${topic.join(' and ') || 'the request'}`, 'Using room_history (wickloft)'];
  if (agent?.accessLevel === 'read_only') {
    return [...steps, 'Using search_messages (wickloft)', `Searching the web for "${word}"`];
  }
  const command = commandIn(question);
  if (command) return [...steps, `Running make ${command}`];
  return [...steps, `Searching code for "${word}"`, 'Reading docs/README.md', 'Running npm test'];
}

/** The command of a step that goes beyond what the agent may do by itself. */
export function needsPermission({ agent }: Member, step: string): string | null {
  const command = /^Running (make .+)$/.exec(step)?.[1];
  return command && agent?.permissionMode === 'ask' && agent.accessLevel !== 'full' ? command : null;
}

/** An answer from what the workspace knows: the messages that touch the question most. */
export function answerTo(space: Space, agent: Member, question: string): string {
  const topic = topicOf(question);
  if (topic.length === 0 || /\bwhat can you\b/i.test(question)) return introduction(agent);
  const command = commandIn(question);
  if (command && agent.agent?.accessLevel !== 'read_only') {
    return `Done: \`make ${command}\` went through, and the checks after it are green.`;
  }
  const { finds, word } = search(space, topic, question);
  if (finds.length === 0) {
    return `I looked for **${topic.slice(0, 3).join(', ')}** in the rooms I can read and found nothing yet. Where should I look next?`;
  }
  const lines = finds.map((message) => {
    const author = space.members.get(message.authorMemberId ?? '')?.displayName ?? 'Someone';
    const room = space.conversations.get(message.roomId)?.record.name;
    return `- ${author} in #${room}: “${shorten(message.body.replace(/\s+/g, ' ').trim(), 140)}”`;
  });
  return [`Here is what the team wrote about **${word}**:`, '', ...lines].join('\n');
}

function introduction(agent: Member): string {
  const { purpose, starters = [] } = agent.agent ?? {};
  const opening = `I'm ${agent.displayName}. I help with ${purpose?.toLowerCase() || 'whatever the team asks'}.`;
  if (starters.length === 0) return `${opening} Mention me in a room, or ask me here.`;
  return [`${opening} You could ask me:`, '', ...starters.map((starter) => `- ${starter}`)].join('\n');
}

/**
 * What people wrote in public rooms, since anybody may read the answer. A word that few messages hold says
 * more about a question than one that stands everywhere.
 */
function search(space: Space, topic: string[], question: string): { finds: MessageRecord[]; word: string } {
  const written = [...space.conversations.values()]
    .filter(({ record }) => record.kind === 'room' && !record.private)
    .flatMap(({ messages }) => messages)
    .filter(({ kind, deleted, authorMemberId, body }) => {
      const byPerson = space.members.get(authorMemberId ?? '')?.kind === 'human';
      return kind === 'message' && !deleted && byPerson && body !== question;
    });
  const holds = (message: MessageRecord, word: string) => message.body.toLowerCase().includes(word);
  const weights = topic
    .map((word) => ({ word, count: written.filter((message) => holds(message, word)).length }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => a.count - b.count);
  const finds = written
    .map((message) => {
      const held = weights.filter(({ word }) => holds(message, word));
      return { message, score: held.reduce((sum, { count }) => sum + 1 / count, 0) };
    })
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score || b.message.createdAt.localeCompare(a.message.createdAt))
    .slice(0, 3)
    .map(({ message }) => message);
  return { finds, word: weights[0]?.word ?? '' };
}
