import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { shorten } from '#/core/text/format';
import { mentionsHandle } from '#/core/text/mentions';
import { type Conversation, perSpace, type Space } from '../state/space';

/** Something that an agent knows about its team: how it finds out, and what it says. */
export interface Lesson {
  /** The agent's handle. Without one everybody's agents know it. */
  agent?: string;
  about: RegExp;
  /** In the words that its computer reports. */
  steps: string[];
  answer: string;
}

/** The first that fits a question counts. */
export const lessonsOf = perSpace((): Lesson[] => []);

function lessonFor(space: Space, { handle }: Member, question: string): Lesson | undefined {
  return lessonsOf(space).find(
    ({ agent, about }) => (!agent || agent === handle) && about.test(withoutNames(question)),
  );
}

/** The question without the agents and rooms that it names. */
const withoutNames = (question: string) => question.replace(/[@#][\w-]+/g, ' ').trim();

/** Words that say nothing about what a question is about. */
const FILLERS = new Set(
  `a about all an and any are as at be been but by can could did do does for from get give had has have help how
  i if in into is it its just know let like make many me much my need not of on one or our out over please said
  say should show so some tell than that the their them then there these they think this to up us use was we were
  what when where which who why will with would you your`.split(/\s+/),
);

/** The words of a question that are worth looking for. */
function topicOf(question: string): string[] {
  const words = withoutNames(question)
    .toLowerCase()
    .match(/[a-z][a-z'-]{2,}/g);
  return [...new Set(words ?? [])].filter((word) => !FILLERS.has(word));
}

/** "deploy", "release" and the like, when the question asks for it. */
function commandIn(question: string): string | undefined {
  const word = /^(?:please\s+)?(deploy|release|ship|roll ?back)\b/i.exec(withoutNames(question))?.[1];
  return word?.toLowerCase().replace(' ', '');
}

const GREETING = /^(hi|hello|hey|good (morning|afternoon|evening))\b[^a-z]*$/i;
const THANKS =
  /^(thanks|thank you|thx|great|perfect|nice|cool|super|ok(ay)?|got it|well done|good)\b.{0,30}$/i;
const RECAP = /\b(summar(y|ise|ize)|recap|catch me up|what (did i miss|happened|is new|'s new))\b/i;

/** What an agent is seen doing on the way to its answer, in the words that its computer reports. */
export function stepsFor(space: Space, agent: Member, question: string): string[] {
  const lesson = lessonFor(space, agent, question);
  if (lesson) return lesson.steps;
  const asked = withoutNames(question);
  if (GREETING.test(asked) || THANKS.test(asked)) return [];
  const topic = topicOf(question).slice(0, 2);
  const steps = [`Thinking: about ${topic.join(' and ') || 'the request'}`, 'Using room_history (wickloft)'];
  if (RECAP.test(asked) || topic.length === 0) return steps;
  const command = agent.agent?.accessLevel === 'read_only' ? undefined : commandIn(question);
  if (command) return [...steps, `Running make ${command}`];
  return [...steps, 'Using search_messages (wickloft)'];
}

/** The command of a step that goes beyond what the agent may do by itself. */
export function needsPermission({ agent }: Member, step: string): string | null {
  const command = /^Running (make .+)$/.exec(step)?.[1];
  return command && agent?.permissionMode === 'ask' && agent.accessLevel !== 'full' ? command : null;
}

/** What the agent knows, else what the team wrote about it, else that it found nothing. */
export function answerTo(space: Space, agent: Member, question: string, place?: Conversation): string {
  const lesson = lessonFor(space, agent, question);
  if (lesson) return lesson.answer;
  const asked = withoutNames(question);
  if (THANKS.test(asked)) return 'Any time.';
  if (RECAP.test(asked)) return recap(space, place);
  const topic = topicOf(question);
  if (topic.length === 0 || GREETING.test(asked) || /\bwhat can you\b/i.test(asked)) {
    return introduction(agent);
  }
  const command = commandIn(question);
  if (command && agent.agent?.accessLevel !== 'read_only') {
    return `Done: \`make ${command}\` went through, and the checks after it are green.`;
  }
  const finds = search(space, topic, question);
  if (finds.length === 0) {
    return "I found nothing about that in what I can read here, and I'd rather not guess. If you know where it might stand, tell me and I'll look there.";
  }
  return ['This is what the team wrote about it:', '', ...finds.map((find) => quoted(space, find))].join(
    '\n',
  );
}

function introduction(agent: Member): string {
  const { purpose, starters = [] } = agent.agent ?? {};
  const opening = `I'm ${agent.displayName}. I help with ${purpose?.toLowerCase() || 'whatever the team asks'}.`;
  if (starters.length === 0) return `${opening} Mention me in a room, or ask me here.`;
  return [`${opening} You could ask me:`, '', ...starters.map((starter) => `- ${starter}`)].join('\n');
}

function quoted(space: Space, { authorMemberId, roomId, body }: MessageRecord): string {
  const author = space.members.get(authorMemberId ?? '')?.displayName ?? 'Someone';
  const room = space.conversations.get(roomId)?.record.name;
  return `- ${author}${room ? ` in #${room}` : ''}: “${shorten(body.replace(/\s+/g, ' ').trim(), 140)}”`;
}

/** What people told each other, oldest first. What they asked an agent is no news. */
function written(space: Space, places: Conversation[]): MessageRecord[] {
  const agents = [...space.members.values()].filter(({ kind }) => kind === 'agent');
  return places
    .flatMap(({ messages }) => messages)
    .filter(({ kind, deleted, authorMemberId, body }) => {
      const byPerson = space.members.get(authorMemberId ?? '')?.kind === 'human';
      const told = body !== '' && !agents.some(({ handle }) => mentionsHandle(body, handle));
      return kind === 'message' && !deleted && byPerson && told;
    })
    .sort((a, b) => a.createdAt.localeCompare(b.createdAt));
}

/** Anybody may read an answer, so it quotes nothing else. */
function publicRooms(space: Space): Conversation[] {
  return [...space.conversations.values()].filter(({ record }) => record.kind === 'room' && !record.private);
}

/** The newest of a place; of all public rooms where there is nothing but the agent's own chat. */
function recap(space: Space, place: Conversation | undefined): string {
  const places = place && place.record.kind !== 'agent' ? [place] : publicRooms(space);
  const newest = written(space, places)
    .filter(({ parentId }) => !parentId)
    .slice(-4);
  if (newest.length === 0) return 'Nothing was written here yet.';
  return ['The newest, in short:', '', ...newest.map((message) => quoted(space, message))].join('\n');
}

/** A word that more messages hold than these says nothing about what one is about. */
const COMMON = 6;

/** The messages that touch a question most: one word of several isn't enough, and rare words count more. */
function search(space: Space, topic: string[], question: string): MessageRecord[] {
  const messages = written(space, publicRooms(space)).filter(({ body }) => body !== question);
  const found = topic
    .map((word) => messages.filter(({ body }) => new RegExp(`\\b${word}\\b`, 'i').test(body)))
    .filter(({ length }) => length <= COMMON);
  const least = Math.min(topic.length, 2);
  return messages
    .map((message) => {
      const holding = found.filter((some) => some.includes(message));
      return {
        message,
        words: holding.length,
        score: holding.reduce((sum, { length }) => sum + 1 / length, 0),
      };
    })
    .filter(({ words }) => words >= least)
    .sort((a, b) => b.score - a.score || b.message.createdAt.localeCompare(a.message.createdAt))
    .slice(0, 3)
    .map(({ message }) => message);
}
