/*
 * Checks findMentions against a small server in memory: which hits it keeps and in what order,
 * which words it searches for, and what a failed search does to the result.
 */
import type { SearchHit } from '#/core/records/messages';
import { ApiError } from '#/core/server/request';
import type { WorkspaceContext } from '#/core/workspace/context';
import { person } from '#/core/workspace/fixtures';
import { findMentions } from './mentions';

/**
 * The id doubles as the time of writing, so the expected order can be read off the ids. They are
 * compared as text: keep them to one digit, since '10' would sort before '9'.
 */
const hit = (id: string, body: string, more: object = {}, roomId = 'open') =>
  ({ roomId, message: { id, roomId, body, authorMemberId: 'ben', createdAt: id, ...more } }) as SearchHit;

/** A server that finds the given messages by each word, and notes what it was asked. */
function serverWith(features: string[], found: Record<string, SearchHit[] | Error>) {
  const asked: string[] = [];
  const search = async (words: string) => {
    asked.push(words);
    // A word without an entry finds nothing. An Error in place of hits makes that search fail.
    const answer = found[words] ?? [];
    if (answer instanceof Error) throw answer;
    return answer;
  };
  const conversations = new Map([
    ['open', { notify: 'all' }],
    ['quiet', { notify: 'off' }],
  ]);
  const workspace = {
    api: { search },
    me: person('ana'),
    capabilities: { features },
    state: { conversations },
  };
  return { asked, find: () => findMentions(workspace as unknown as WorkspaceContext) };
}

// Hit 2 names another handle, 3 is ana's own, 7 is in a room with notifications off, and 8 has the
// word without being a room mention. Hit 5 is in that quiet room too but stays, because the search
// for the name found it. Hit 4 is found by both searches and kept once.
test('finds who calls on the person, each message once and the newest first', async () => {
  const everybody = { roomMention: true };
  const { find } = serverWith(['room-mention'], {
    '@ana': [
      hit('1', 'hi @ana'),
      hit('2', 'hi @ana-bot'),
      hit('3', 'as @ana I say', { authorMemberId: 'ana' }),
      hit('4', '@room and @ana', everybody),
      hit('5', '@room and @ana', everybody, 'quiet'),
    ],
    '@room': [
      hit('4', '@room and @ana', everybody),
      hit('6', '@room lunch', everybody),
      hit('7', '@room lunch', everybody, 'quiet'),
      hit('8', 'what does @room do?'),
    ],
  });
  expect((await find()).map(({ message }) => message.id)).toEqual(['6', '5', '4', '1']);
});

// The handle comes first because its search is awaited before the others start. With
// channel-mention the whole list of words is asked for, whether or not room-mention is there too.
test.each([
  { features: [], asked: ['@ana'] },
  { features: ['room-mention'], asked: ['@ana', '@room'] },
  {
    features: ['room-mention', 'channel-mention'],
    asked: ['@ana', '@channel', '@room', '@all', '@everyone', '@here'],
  },
])('asks a server with $features for what calls on somebody there', async ({ features, asked }) => {
  const server = serverWith(features, {});
  await server.find();
  expect(server.asked).toEqual(asked);
});

// The ApiError with 400 counts as a refusal, so the hit for the name survives. The plain Error is
// passed on and fails the whole search, although the name had been found.
test('a refused search finds nothing, and a lost one is no answer', async () => {
  const named = [hit('1', '@ana')];
  const refused = serverWith(['room-mention'], { '@ana': named, '@room': new ApiError('No.', 400) });
  expect(await refused.find()).toHaveLength(1);
  const lost = serverWith(['room-mention'], { '@ana': named, '@room': new Error('Offline') });
  await expect(lost.find()).rejects.toThrow('Offline');
});
