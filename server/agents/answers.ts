import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import type { Space } from '../state/space';

/** Words that say nothing about what a question is about. */
const FILLERS = new Set(
  `a about all an and any are as at be been but by can could did do does for from get give had has have help how
  i if in into is it its just know let like make me my need not of on one or our out over please should show so some
  tell than that the their them then there these they this to up us was we were what when where which who why will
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

/** What an agent is seen doing on the way to its answer, in the words that its computer reports. */
export function stepsFor(_space: Space, agent: Member, question: string): string[] {
  const [topic = 'the request', second] = topicOf(question);
  const steps = [
    `Thinking: about ${[topic, second].filter(Boolean).join(' and ')}`,
    'Using room_history (wickloft)',
  ];
  if (agent.agent?.accessLevel === 'read_only') {
    return [...steps, `Using search_messages (wickloft)`, `Searching the web for "${topic}"`];
  }
  const command = /\b(deploy|release|ship|roll ?back)\b/i.exec(question)?.[1]?.toLowerCase();
  const work = command
    ? [`Running make ${command.replace(' ', '')}`]
    : [`Searching code for "${topic}"`, 'Running npm test'];
  return [...steps, `Reading docs/${topic.replace(/[^a-z]/g, '')}.md`, ...work];
}

/** The command of a step that goes beyond what the agent may do by itself. */
export function needsPermission({ agent }: Member, step: string): string | null {
  const command = /^Running (make .+)$/.exec(step)?.[1];
  return command && agent?.permissionMode === 'ask' && agent.accessLevel !== 'full' ? command : null;
}

/** An answer from what the workspace knows: the messages that touch the question, newest first. */
export function answerTo(space: Space, agent: Member, question: string): string {
  const topic = topicOf(question);
  if (topic.length === 0 || /\bwhat can you\b/i.test(question)) return introduction(agent);
  const command = /\b(deploy|release|ship|roll ?back)\b/i.exec(question)?.[1]?.toLowerCase();
  if (command && agent.agent?.accessLevel !== 'read_only') {
    return `Done: \`make ${command.replace(' ', '')}\` went through, and the checks after it are green.`;
  }
  const finds = matches(space, topic).slice(0, 3);
  if (finds.length === 0) {
    return `I looked for **${topic.slice(0, 3).join(', ')}** in the rooms I can read and found nothing yet. Where should I look next?`;
  }
  const lines = finds.map((message) => {
    const author = space.members.get(message.authorMemberId ?? '')?.displayName ?? 'Someone';
    const room = space.conversations.get(message.roomId)?.record.name;
    return `- ${author} in #${room}: “${excerpt(message.body)}”`;
  });
  return [`Here is what the team said about **${topic.slice(0, 2).join(' ')}**:`, '', ...lines].join('\n');
}

function introduction(agent: Member): string {
  const { purpose, starters = [] } = agent.agent ?? {};
  const opening = `I'm ${agent.displayName}. I help with ${purpose?.toLowerCase() || 'whatever the team asks'}.`;
  if (starters.length === 0) return `${opening} Mention me in a room, or ask me here.`;
  return [`${opening} You could ask me:`, '', ...starters.map((starter) => `- ${starter}`)].join('\n');
}

/** Only public rooms: an answer may be read by anybody. */
function matches(space: Space, topic: string[]): MessageRecord[] {
  const scored = [...space.conversations.values()]
    .filter(({ record }) => record.kind === 'room' && !record.private)
    .flatMap(({ messages }) => messages)
    .filter(({ kind, deleted, authorMemberId }) => {
      return kind === 'message' && !deleted && space.members.get(authorMemberId ?? '')?.kind === 'human';
    })
    .filter(({ body }) => !/^@[\w-]+\s/.test(body))
    .map((message) => {
      const body = message.body.toLowerCase();
      return { message, score: topic.filter((word) => body.includes(word)).length };
    });
  return scored
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score || b.message.createdAt.localeCompare(a.message.createdAt))
    .map(({ message }) => message);
}

function excerpt(body: string): string {
  const text = body.replace(/\s+/g, ' ').trim();
  return text.length > 140 ? `${text.slice(0, 139).trimEnd()}…` : text;
}
