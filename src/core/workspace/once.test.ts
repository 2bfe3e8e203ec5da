/*
 * Plays a phone that sends the same request again after losing an answer, and checks whether a
 * second thing gets made. A small server in memory keeps the things and the state of the line;
 * each `send` goes through one shared `once`, which remembers the unanswered tries between calls.
 * Ids count upwards, so the id that comes back tells whether an earlier thing was found or a new
 * one made.
 */
import { ApiError } from '#/core/server/request';
import { createFormOnce, createOnce, isSameTime } from './once';

interface Thing {
  id: string;
  name: string;
  colour: string;
}

const LOST = new ApiError('No connection.', 0);

/** A server on which there is red tea already. The phone knows of that, and has loaded nothing since. */
function createServer(once = createOnce(), tellsColours = true) {
  let there: Thing[] = [{ id: '0', name: 'Tea', colour: 'red' }];
  // Making adds the thing in all three states; only the answer gets lost unless the line stands.
  // When it 'breaks once', looks still get through and can find the thing. When it 'is dead',
  // looks and corrections fail too.
  let line: 'stands' | 'breaks once' | 'is dead' = 'stands';
  const reach = () => {
    if (line === 'is dead') throw LOST;
  };
  const make = async (name: string, colour: string) => {
    const made = { id: `${there.length}`, name, colour };
    there = [...there, made];
    if (line !== 'stands') throw LOST;
    return made;
  };
  return {
    lineNow(next: typeof line) {
      line = next;
    },
    things: () => there.map(({ name, colour }) => `${colour} ${name}`),
    /** Tells what was made or found, or why not. */
    send: (name: string, colour = 'red', correcting = false) =>
      once<Thing, Thing>({
        asked: `${name} ${colour}`,
        known: there.slice(0, 1),
        // With `tellsColours` off, the list can't tell a red Rum from a white one, so an earlier
        // version looks just like the corrected one.
        look: async () => {
          reach();
          return there.filter(
            (one) => one.name === name && (correcting || !tellsColours || one.colour === colour),
          );
        },
        make: () => make(name, colour),
        ...(correcting && {
          named: name,
          correct: async ({ id }) => {
            reach();
            there = there.map((one) => (one.id === id ? { ...one, colour } : one));
            return { id, name, colour };
          },
        }),
      }).then(
        ({ id }) => id,
        (error: Error) => error.message,
      ),
  };
}

/**
 * An hour is well past `SAME_TRY`, which is five minutes. The clock then stands still at that time
 * until the mocks are restored after the test.
 */
const passAnHour = () => jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000);
afterEach(() => jest.restoreAllMocks());

test('what the server has done is heard of although its answer got lost, and older things are not taken for it', async () => {
  const { send, lineNow, things } = createServer();
  lineNow('breaks once');
  expect(await send('Tea')).toBe('1');
  lineNow('stands');
  // Whoever says the same again means it.
  expect(await send('Tea')).toBe('2');
  expect(things()).toHaveLength(3);
});

test('while nothing can be heard, only what is the same to the letter is another try', async () => {
  const { send, lineNow, things } = createServer();
  lineNow('is dead');
  expect(await send('Rum')).toBe('No connection.');
  lineNow('stands');
  expect(await send('Rum', 'white')).toBe('2');
  expect(await send('Rum')).toBe('1');
  expect(things()).toEqual(['red Tea', 'red Rum', 'white Rum']);
});

test.each(['is dead', 'breaks once'] as const)(
  'a form never takes its first version for the corrected one, when the line %s at that one too',
  async (line) => {
    const { send, lineNow, things } = createServer(createFormOnce(), false);
    lineNow('is dead');
    await send('Rum', 'red');
    lineNow(line);
    expect(await send('Rum', 'white')).toBe('No connection.');
    lineNow('stands');
    // The line may be dead for long.
    passAnHour();
    // By now the red try is no longer recent, so only the `corrected` flag kept with the white one
    // still blocks the look. Without it, the look would answer '1', the red Rum. Instead a third
    // is made, though the white '2' is there already.
    expect(await send('Rum', 'white')).toBe('3');
    expect(things().at(-1)).toBe('white Rum');

    lineNow('breaks once');
    expect(await send('Gin')).toBe('4');
  },
);

test('what can be there only once is brought up to date, also when that takes several tries', async () => {
  const { send, lineNow, things } = createServer();
  lineNow('is dead');
  expect(await send('Rum', 'red', true)).toBe('No connection.');
  lineNow('stands');
  expect(await send('Rum', 'white', true)).toBe('1');
  expect(things()).toEqual(['red Tea', 'white Rum']);

  lineNow('is dead');
  await send('Gin', 'red', true);
  // This try fails while looking, before it makes or corrects anything. The red request therefore
  // stays the one remembered, and the next try knows that '2' needs correcting.
  await send('Gin', 'white', true);
  lineNow('stands');
  expect(await send('Gin', 'white', true)).toBe('2');
  expect(things().at(-1)).toBe('white Gin');
});

test('a list that came only after the first try still tells what the second one has made', async () => {
  const once = createOnce();
  let there = [{ id: 'old' }];
  const send = (known: typeof there | undefined) =>
    once({
      asked: 'Tea',
      known,
      look: async () => there,
      make: async () => {
        there = [...there, { id: `new ${there.length}` }];
        throw LOST;
      },
    });
  await expect(send(undefined)).rejects.toThrow();
  // The first try had no list, so 'new 1' couldn't be recognised. The note now comes from this
  // second list, which holds 'old' and 'new 1'; hence only 'new 2' counts as made.
  expect(await send([...there])).toEqual({ id: 'new 2' });
});

test('where the server refuses to tell what there is, the next try goes out', async () => {
  const once = createOnce();
  const send = (make: () => Promise<string>) =>
    once<Thing, string>({
      asked: 'Tea',
      known: [],
      look: () => Promise.reject(new ApiError('Only owners list these.', 403)),
      make,
    });
  await expect(send(() => Promise.reject(LOST))).rejects.toThrow('No connection.');
  // The refused look counts as having found nothing. If it were thrown on, no later try could ever
  // get past it.
  expect(await send(async () => 'made')).toBe('made');
});

test('a look that takes too long is not waited for', async () => {
  jest.useFakeTimers();
  const sent = createOnce()({
    asked: 'Tea',
    known: [],
    look: () => new Promise<Thing[]>(() => {}),
    make: () => Promise.reject(LOST),
  });
  // The expectation is attached before the clock moves, so that the rejection finds a handler when
  // it comes.
  const heard = expect(sent).rejects.toThrow('No connection.');
  await jest.advanceTimersByTimeAsync(5000);
  await heard;
  jest.useRealTimers();
});

test.each([
  ['much later the same is asked for once more', createOnce(), '2'],
  ['but not by a form that is still open', createFormOnce(), '1'],
])('%s', async (_, once, expected) => {
  const { send, lineNow } = createServer(once);
  lineNow('is dead');
  await send('Rum');
  lineNow('stands');
  passAnHour();
  expect(await send('Rum')).toBe(expected);
});

test.each([
  ['2027-03-17T22:59:59+00:00', '2027-03-17T22:59:59.900Z', true],
  ['2027-03-17T22:59:59+00:00', '2027-03-17T23:59:59.000Z', false],
  [undefined, null, true],
  [null, '2027-03-17T22:59:59.000Z', false],
])('a server that answers %s means %s: %s', (told, asked, expected) => {
  expect(isSameTime(told, asked)).toBe(expected);
});
