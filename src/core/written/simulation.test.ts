/*
 * Runs the code behind `createWritten` against a server, a wire and a store that live in memory,
 * under fake timers, with its choices drawn from a seed. `live` plays 40 random steps, then mends
 * the network, restarts the app, lets time pass, and returns the typed and the arrived texts for
 * the tests to compare. The store, the server's list and the parcels on the wire outlive a
 * restart; `written`, `screens` and ordinary timers don't. `run` ties each answer to the app that
 * asked.
 */
import type { MessageRecord } from '#/core/records/messages';
import { type Abort, ApiError } from '#/core/server/request';
import { createChance } from '#/core/workspace/simulation/chance';
import type { Way } from './outbox';
import { createWritten } from './written';

/*
 * A person writes through a network that breaks at random, on a phone that ends the app at random. Some texts say
 * the same. Once the network holds, each must have arrived as often as it was written.
 */

const mockStored = new Map<string, string>();
// Jest lifts this above the imports, and lets it name an outside variable only because that begins
// with `mock`. The functions reach for the map when called, not while the modules load.
jest.mock('#/platform/preferences', () => ({
  readText: (name: string) => mockStored.get(name) ?? null,
  writeText: (name: string, value: string | null) =>
    value === null ? mockStored.delete(name) : mockStored.set(name, value),
}));
jest.mock('#/platform/alert', () => ({ askAlert: () => {} }));

afterEach(() => jest.useRealTimers());

/**
 * Given both where the server did nothing and where it took the message in, so the error alone
 * doesn't tell which of these happened.
 */
const lost = () => new ApiError("Can't reach it.", 0);

/** Carries calls and answers. They outlive the app, which loses its own timers when it ends. */
function createWire() {
  const underway = new Set<{ due: number; arrive: () => void }>();
  // `due` is a point in time, so a parcel started again waits only for what is left: due at 5000
  // and restarted at 3000, it takes 2000 more.
  const start = (parcel: { due: number; arrive: () => void }) =>
    setTimeout(() => {
      underway.delete(parcel);
      parcel.arrive();
    }, parcel.due - Date.now());
  return {
    carry(wait: number, arrive: () => void) {
      const parcel = { due: Date.now() + wait, arrive };
      underway.add(parcel);
      start(parcel);
    },
    loseTimers() {
      // Clearing the fake timers also winds Jest's clock back. Without the time put back, every
      // parcel would seem due later than it is.
      const now = Date.now();
      jest.clearAllTimers();
      jest.setSystemTime(now);
      underway.forEach(start);
    },
  };
}

/** `delays`: the server may take in a message long after the phone has given up its call. */
async function live(seed: number, delays: boolean) {
  jest.useFakeTimers();
  mockStored.clear();
  const { next: chance, pick } = createChance(seed);
  const among = <T>(...choices: T[]) => pick(choices) as T;
  const { carry, loseTimers } = createWire();

  const server: MessageRecord[] = [];
  let broken = true;
  let delayed = 0;
  /** Counts the runs of the app: nothing that one asked for reaches the next. */
  let run = 0;

  const takeIn = (body: string) => {
    // Each message is a millisecond newer than the one before, so no two share a time, and
    // `newest` and `loadOwnSince` can compare the texts of the times.
    const createdAt = new Date(1_800_000_000_000 + server.length).toISOString();
    const message = { id: `${server.length}`, roomId: 'r', parentId: null, body, createdAt } as MessageRecord;
    server.push(message);
    const telling = run;
    if (!broken || chance() < 0.5) {
      carry(chance() * 900, () => telling === run && written.outbox.arrived([message]));
    }
    return message;
  };
  /** Lets the server do something, and gives its answer, or an error, to the app that asked. */
  const call = <T>(work: () => T, error?: Error) => {
    const asking = run;
    return new Promise<T>((resolve, reject) =>
      carry(chance() * 500, () => {
        // The work is done even when the app that asked has ended; only the answer is dropped
        // then, and its promise stays open.
        const answer = work();
        carry(chance() * 800, () => {
          if (asking === run) error ? reject(error) : resolve(answer);
        });
      }),
    );
  };
  const never = new Promise<never>(() => {});

  const post = (body: string, abort: Abort): Promise<MessageRecord> => {
    const work = () => takeIn(body);
    const nothing = () => undefined as never;
    switch (broken ? among('', '', 'refused', 'lost', 'unanswered', 'hangs', 'crawls', 'delayed') : '') {
      case 'refused':
        return call(nothing, new ApiError('Too fast.', 429));
      case 'lost':
        return call(nothing, lost());
      case 'unanswered':
        return call(work, among(lost(), new ApiError('Bad gateway.', 502)));
      case 'hangs':
        call(work);
        return never;
      case 'crawls': {
        // The message gets there in the end, unless the phone ends the call before.
        let ended = false;
        abort.cancel = () => {
          ended = true;
        };
        // Unlike the other calls, this one needs the phone until the end: a cancel or a restart
        // before it arrives means that the server never gets the message.
        const sending = run;
        carry(chance() * 90_000, () => {
          if (!ended && sending === run) work();
        });
        return never;
      }
      case 'delayed':
        if (!delays) return call(work);
        // Counted in texts, not calls, as a body can hold several: "ok\ntext 3" adds 2. The error
        // is back within 1300 ms, and the work starts after 2000 at the earliest.
        delayed += body.split('\n').length;
        carry(2000 + chance() * 30_000, work);
        return call(nothing, lost());
      default:
        return call(work);
    }
  };
  const way: Way = {
    parentId: null,
    post: (_files, body, { abort = {} }) => post(body, abort),
    // An empty time sorts before every other, so asking for what came after it gives the whole
    // list.
    newest: () => server.at(-1)?.createdAt ?? '',
    loadOwnSince(time) {
      if (broken && chance() < 0.1) return never;
      const error = broken && chance() < 0.2 ? lost() : undefined;
      return call(() => server.filter(({ createdAt }) => createdAt > time), error);
    },
    tellReturned: () => {},
  };

  let written = createWritten('r');
  let screens: (() => void)[] = [];
  const typed: string[] = [];

  const enter = () => {
    const closeBox = written.draft.open();
    const leavePlace = written.outbox.shown(way);
    screens.push(() => {
      closeBox();
      leavePlace();
    });
  };
  const leave = () => screens.pop()?.();
  const type = () => {
    // "ok" comes up often, to have equal texts that must not be taken for one another; the
    // numbered ones are unique. None holds a line break, so a body can be split into its texts
    // again.
    const text = among('ok', 'ok', `text ${typed.length}`);
    typed.push(text);
    const standing = written.draft.now().text;
    written.draft.write(standing ? `${standing}\n${text}` : text);
  };
  const send = () => {
    // Read once for both presses: the first empties the box before it waits for anything, so the
    // second hands over an object that is no longer there.
    const now = written.draft.now();
    if (!now.text || screens.length === 0) return;
    const press = () =>
      written.handOver(now, async () => {
        if (broken && chance() < 0.1) return false;
        written.outbox.send({ body: now.text, picked: [] });
        return undefined;
      });
    press();
    if (chance() < 0.3) press();
  };
  const retry = () => written.outbox.pending().forEach(written.outbox.retry);
  const restart = async () => {
    written.draft.flush();
    // Raised before time moves on, so answers that come during the next 600 ms find their app
    // gone. An ordinary call needs at most 500 ms to reach the server.
    run += 1;
    loseTimers();
    // What had left the phone gets there before the app is back.
    await jest.advanceTimersByTimeAsync(600);
    written = createWritten('r');
    screens = [];
    enter();
  };

  enter();
  for (let step = 0; step < 40; step += 1) {
    await among(type, type, send, send, send, retry, enter, leave, chance() < 0.3 ? restart : send)();
    // Cubed, so that short waits prevail: 0.5 gives 500 ms, not 2000.
    await jest.advanceTimersByTimeAsync(chance() ** 3 * 4000);
  }

  // The first minute lets delayed messages in, which take 32 seconds at most. The restart ends
  // calls that still crawl and makes the app go by what it stored; `send` then hands over what is
  // left in the box.
  broken = false;
  await jest.advanceTimersByTimeAsync(60_000);
  await restart();
  await jest.advanceTimersByTimeAsync(60_000);
  send();
  await jest.advanceTimersByTimeAsync(60_000);

  const arrived = server.flatMap(({ body }) => body.split('\n'));
  return { typed: typed.sort(), arrived: arrived.sort(), delayed };
}

const SEEDS = Array.from({ length: 300 }, (_, index) => index + 1);

test('every text arrives as often as it was written', async () => {
  for (const seed of SEEDS) {
    const { typed, arrived } = await live(seed, false);
    // The seed stands on both sides so that a failure names the run to repeat.
    expect({ seed, texts: arrived }).toEqual({ seed, texts: typed });
  }
});

test('only what the server took in long after its call had failed can be there twice', async () => {
  for (const seed of SEEDS) {
    const { typed, arrived, delayed } = await live(seed, true);
    const twice = [...arrived];
    for (const text of typed) {
      // Checked before the removal, since `splice` with -1 would take out the last text instead.
      // Each typed text uses up one arrival: "ok" typed twice and arrived three times leaves one,
      // which needs a `delayed` of at least 1.
      expect({ seed, twice }).toEqual({ seed, twice: expect.arrayContaining([text]) });
      twice.splice(twice.indexOf(text), 1);
    }
    expect({ seed, twice: twice.length <= delayed }).toEqual({ seed, twice: true });
  }
});
