/*
 * Gives files that are already in the space a past: who opened them, three versions of the release
 * notes with comments, and public links with the requests behind them. The files have to be stored
 * first, since a missing one stops the seed with an error. New events go to the front of a file's
 * list, so older ones are added before newer ones. Moments are worked out from the space's clock,
 * which keeps the story equally old at each reset.
 */
import { filesOf, type StoredFile, storedContent } from '../files/files';
import { type FileLink, linksOf } from '../publicLinks/store';
import { randomText } from '../state/ids';
import type { Space } from '../state/space';
import { contentOf } from './contents';
import { insertEvent, momentOf } from './talkScript';

type When = [workdaysAgo: number, time: string];

const NOTES = 'release-notes-3.0.md';

/** What the team did with its files after it had shared them. */
export function seedDocuments(space: Space): void {
  const at = (...[workdaysAgo, time]: When) => momentOf(space.world.clock.now(), workdaysAgo, time);
  const file = (name: string) => {
    // Each run of characters other than letters, digits and underscores becomes one hyphen:
    // release-notes-3.0.md is looked up as file_release-notes-3-0-md.
    const found = filesOf(space).get(`file_${name.replace(/\W+/g, '-')}`);
    if (!found) throw new Error(`Nobody in the seed shared ${name}.`);
    return found;
  };
  openedBefore(space, at(2, '12:00'));
  // The views above are seeded either way; versions, comments and links only where the space has
  // files-share.
  if (!space.has('files-share')) return;

  const notes = file(NOTES);
  // Has to come before the notes get their link: link takes the number of versions at that moment,
  // which is 3 only after this.
  rewrite(space, notes, at);
  discuss(notes, at);
  const days = (count: number) => new Date(space.world.clock.now() + count * 86_400_000).toISOString();
  link(space, file('waiting-times.pdf'), {
    id: 'link_waiting-times',
    createdBy: 'member_farid',
    createdAt: at(3, '14:50'),
    expiresAt: days(26),
    views: 31,
  });
  ask(space, file('norvik-stops.csv'), 'room_engineering', {
    id: 'link_stops',
    createdBy: 'agent_mason',
    createdAt: at(9, '15:20'),
    expiresAt: days(17),
    views: 4,
    request: { days: 30, reason: 'Norvik’s own page wants to show the same list.', decidedBy: 'member_ben' },
  });
  ask(space, notes, 'room_release', {
    id: 'link_notes',
    createdBy: 'agent_scout',
    createdAt: at(2, '15:45'),
    request: { days: 30, reason: 'The captain of Gull Rock wants to print them for the board on his quay.' },
  });
}

/** Everybody has looked at what their conversations shared a while ago. */
function openedBefore(space: Space, until: string): void {
  for (const { createdAt, places, viewedAt } of filesOf(space).values()) {
    if (createdAt > until) continue;
    const people = places.flatMap(({ roomId }) => space.conversations.get(roomId)?.record.memberIds ?? []);
    for (const [i, id] of people.entries()) {
      // People open a file seven minutes apart, the first 7 minutes after it was shared and the
      // third after 21.
      const seen = new Date(Date.parse(createdAt) + (i + 1) * 7 * 60_000).toISOString();
      // Somebody who is in two of the file's rooms comes up twice, and the earlier time stays.
      if (!viewedAt.has(id)) viewedAt.set(id, seen);
    }
  }
}

/** The release notes went through three hands. */
function rewrite(space: Space, notes: StoredFile, at: (...when: When) => string): void {
  // This works on a new string, so the bytes that contentOf shares between resets stay untouched.
  // If the bold phrase were not in the file, replace would change nothing and version 2 would read
  // like version 3.
  const proud = contentOf(NOTES)
    .bytes.toString('utf8')
    .replace(
      '**Tickets work offline.**',
      'We are proud and happy to announce that **tickets work offline**!',
    );
  const [first] = notes.versions;
  const version = (body: string) =>
    storedContent(space, { name: NOTES, contentType: first.contentType, bytes: Buffer.from(body) });
  // The history is made backwards from the shared file: its content becomes version 3, the prouder
  // wording version 2, and that wording without the QR line version 1.
  notes.versions = [
    { ...first, ...version(proud.replace(/- The QR code .*\n/, '')) },
    {
      ...first,
      ...version(proud),
      number: 2,
      source: 'upload',
      createdBy: 'member_emi',
      createdAt: at(2, '10:35'),
      note: 'The old phones’ bright ticket is in',
    },
    {
      ...first,
      number: 3,
      source: 'upload',
      createdBy: 'member_ana',
      createdAt: at(2, '14:10'),
      note: 'Less proud, more ferry',
    },
  ];
  // The first version came with the file itself and gets no event here. Going upwards with unshift
  // leaves version 3 in front of version 2.
  for (const { number, createdBy, createdAt } of notes.versions.slice(1)) {
    const event = { kind: 'version_added', actorId: createdBy, version: number, at: createdAt };
    notes.events.unshift({ id: `event_notes-${number}`, ...event });
  }
}

function discuss(notes: StoredFile, at: (...when: When) => string): void {
  const said: [who: string, version: number, when: When, body: string][] = [
    ['cleo', 1, [4, '09:52'], '"Proud and happy" is two feelings before the first fact.'],
    ['kemi', 1, [4, '10:20'], 'The battery saver is missing. It was **my** drawer phone that found it.'],
    ['emi', 2, [2, '10:36'], '@kemi it is in now. The drawer phone sends its regards.'],
    [
      'greta',
      3,
      [2, '14:25'],
      'I read it aloud on the 7:10. A lady said "good" and went on with her paper. Ship it.',
    ],
  ];
  notes.comments = said.map(([who, version, when, body], i) => ({
    id: `comment_notes-${i + 1}`,
    authorId: `member_${who}`,
    createdAt: at(...when),
    version,
    body,
  }));
}

type LinkSeed = Pick<FileLink, 'id' | 'createdBy' | 'createdAt'> &
  Partial<Pick<FileLink, 'expiresAt' | 'views' | 'request'>>;

function link(space: Space, file: StoredFile, seed: LinkSeed): FileLink {
  const version = file.versions.length;
  // The seed is spread last, so its values win. link_notes brings neither expiresAt nor views and
  // keeps null and 0.
  const made: FileLink = {
    key: randomText(24),
    fileId: file.id,
    version,
    expiresAt: null,
    allowDownload: true,
    views: 0,
    ...seed,
  };
  linksOf(space).set(made.id, made);
  const kind = seed.request ? 'link_requested' : 'link_created';
  const { createdBy: actorId, createdAt } = seed;
  file.events.unshift({ id: `event_${seed.id}`, kind, actorId, version, at: createdAt });
  const decidedBy = seed.request?.decidedBy;
  // A decided request leaves two events with the same time, the approval in front of the request.
  if (decidedBy) {
    const approved = { kind: 'link_approved', actorId: decidedBy, version, at: createdAt };
    file.events.unshift({ id: `event_${seed.id}-approved`, ...approved });
  }
  return made;
}

/** An agent asked for a link in the conversation that the file is in. */
function ask(
  space: Space,
  file: StoredFile,
  roomId: string,
  seed: Omit<LinkSeed, 'request'> & { request: { days: number; reason: string; decidedBy?: string } },
): void {
  const { id: linkId, createdBy: agentId, createdAt, request } = seed;
  const agent = space.members.get(agentId)?.displayName;
  // The message comes before the link because the link's request stores the message's id. The
  // message can already name the link, whose id is fixed in the seed.
  const { id: messageId } = insertEvent(
    space,
    roomId,
    createdAt,
    `${agent} asks to share ${file.versions[0].name} publicly`,
    {
      event: 'public_link_request',
      actorId: agentId,
      agentId,
      linkId,
      linkStatus: request.decidedBy ? 'active' : 'pending',
    },
  );
  link(space, file, { ...seed, request: { ...request, messageId } });
}
