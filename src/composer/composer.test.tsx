/*
 * Drives a rendered Composer the way a person does and checks what is sent, what stays as a draft
 * and how a text that comes back joins what was typed since. Tests open a composer, act through
 * type, send, pause and comeBack, and read the result from the box, the stored draft and the
 * bodies given to onSend. Much of this depends on time, so the clock is fake and moves when a test
 * moves it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { readDraft, writeDraft } from '#/core/written/stored';
import { writtenAt } from '#/core/written/written';
import { askAlert } from '#/platform/alert';
import { Composer, type ComposerProps } from './composer';
import type { SlashHost, SlashOutcome } from './types';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
// The automatic mock shows nothing and presses no button, so a message that needs a yes stays
// unsent.
jest.mock('#/platform/alert');
jest.mock('#/core/push/permission', () => ({ notePushMoment: () => {} }));

/**
 * Jest lifts jest.mock above this line and lets a factory use outer variables like this one only
 * if their names begin with mock.
 */
const mockStored = new Map<string, string>();
jest.mock('#/platform/preferences', () => ({
  readText: (name: string) => mockStored.get(name) ?? null,
  writeText: (name: string, value: string | null) =>
    value === null ? mockStored.delete(name) : mockStored.set(name, value),
}));

/** Each test writes at a place of its own: what is written there outlives its boxes. */
let place = '';
let places = 0;

beforeEach(() => {
  places += 1;
  place = `place ${places}`;
  mockStored.clear();
  jest.mocked(askAlert).mockReset();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const box = () => screen.getByLabelText('Message #general');
const type = (text: string) => fireEvent.changeText(box(), text);
const sendButton = () => screen.getByRole('button', { name: /^Send/ });
const send = () => act(async () => fireEvent.press(sendButton()));
const pause = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
const comeBack = (text: string) => act(() => writtenAt(place).draft.putBack({ text, picked: [] }));

function open(props: Partial<ComposerProps> = {}) {
  // Undefined counts as sent; false is the answer that brings a text back.
  const onSend = jest.fn<Promise<boolean | undefined>, [{ body: string }]>(async () => undefined);
  const draw = (now: Partial<ComposerProps>) => (
    <Composer
      draftScope={place}
      placeholder="Message #general"
      members={{ agents: [], findPeople: () => [] }}
      canAttach
      maxBytes={null}
      onSend={onSend}
      actions={{ clip: () => {}, search: () => {} }}
      {...now}
    />
  );
  const { unmount, rerender } = render(draw(props));
  return {
    onSend,
    unmount,
    // Draws with the defaults and the props given now; those given to open are not carried over.
    change: (now: Partial<ComposerProps>) => rerender(draw(now)),
    bodies: () => onSend.mock.calls.map(([{ body }]) => body),
  };
}

function hostThatAnswers(outcome: SlashOutcome) {
  const run = jest.fn(async () => outcome);
  const context = { place: 'room', inThread: false, decisions: 0, running: 0, canAttach: true } as const;
  const host: SlashHost = {
    commands: [],
    context: { ...context, managesChatAgent: false },
    run,
    polls: null,
  };
  return { host, run };
}

test('a refused message comes back beside what was typed since, and is a draft again', async () => {
  const { onSend } = open();
  let refuse = (_: boolean) => {};
  onSend.mockReturnValue(new Promise((resolve) => (refuse = resolve)));
  type('  For @mira  ');
  await send();
  expect(readDraft(place)).toBe('');
  type('And then');
  await act(async () => refuse(false));
  // What was typed since comes first, and the refused text keeps its spaces although the body was
  // sent trimmed.
  expect(readDraft(place)).toBe('And then\n  For @mira  ');
  await pause(500);
  expect(box().props.value).toBe('And then\n  For @mira  ');
});

test('a draft is written once typing pauses, and at once when the composer goes', () => {
  const { unmount } = open();
  type('One');
  act(() => jest.advanceTimersByTime(399));
  expect(readDraft(place)).toBe('');
  act(() => jest.advanceTimersByTime(1));
  expect(readDraft(place)).toBe('One');
  type('One two');
  unmount();
  expect(readDraft(place)).toBe('One two');
});

test('a draft that something else was opened over stays, before what is written then', () => {
  writeDraft(place, 'Half a thought');
  // mentionOpen starts the box with @ instead of the draft, which must not be overwritten: leaving
  // joins the two with a line break.
  const { unmount } = open({ mentionOpen: true });
  expect(box().props.value).toBe('@');
  type('@scout why?');
  unmount();
  expect(readDraft(place)).toBe('Half a thought\n@scout why?');
});

test('all boxes of a place show one text, and what is sent from one has left the other', async () => {
  open();
  type('Half a thought');
  // Taken before the second render, because screen looks only into the latest one.
  const lower = box();
  const { bodies } = open({ placeholder: 'The same place' });
  const upper = () => screen.getByLabelText('The same place');
  expect(upper().props.value).toBe('Half a thought');
  fireEvent.changeText(upper(), 'A whole thought');
  await send();
  expect(bodies()).toEqual(['A whole thought']);
  expect(lower.props.value).toBe('');
});

test('whoever is writing as the connection goes writes on, and nobody else begins', async () => {
  const { bodies, change } = open();
  fireEvent(box(), 'focus', {});
  change({ paused: true });
  type('Kept for later');
  expect(screen.getByRole('button', { name: 'Formatting' })).toBeEnabled();
  await send();
  expect(box().props.value).toBe('Kept for later');
  expect(bodies()).toEqual([]);
  fireEvent(box(), 'blur', {});
  expect(box()).toBeDisabled();
});

test('a text is sent once, however quickly the button is pressed again', async () => {
  const { bodies } = open();
  type('Once');
  await act(async () => {
    // Both presses use the handler of one render, before the button could be drawn as disabled.
    const { onClick } = sendButton().props;
    onClick({});
    onClick({});
  });
  expect(bodies()).toEqual(['Once']);
});

/**
 * A phone's field after "Hello" was sent: it refuses each change that was made before its latest letter, and tells of
 * all that stands in it.
 */
describe('a field that still holds what was sent', () => {
  // Each row gives the wait before a report, the field's reports and the message meant. HelloS
  // after 50 ms still holds the sent Hello, so only S is new. Once the field has told a text
  // without Hello, such as H, S or Hell, a later Hello is the person's own. A first report after
  // 350 ms counts as new in full.
  test.each([
    ['letters typed on', 50, ['HelloS', 'HelloSo', 'So ', 'So when?'], 'So when?'],
    ['slow letters typed on', 250, ['HelloS', 'HelloSo', 'HelloSo when?'], 'So when?'],
    ['the same word again', 50, ['H', 'Hello', 'Hello again'], 'Hello again'],
    ['the same word after what followed', 50, ['HelloS', 'S', 'Hello Sam'], 'Hello Sam'],
    ['a letter taken away', 50, ['Hell', 'Hello you'], 'Hello you'],
    ['a longer text later on', 350, ['Hello again'], 'Hello again'],
  ])('%s', async (_, wait, told, meant) => {
    const { bodies } = open();
    type('Hello');
    await send();
    for (const text of told) {
      await pause(wait);
      type(text);
    }
    await send();
    expect(bodies()).toEqual(['Hello', meant]);
  });

  test('letters typed while a slow phone draws the emptied box', async () => {
    const { onSend } = open();
    // The 400 ms pass on the clock alone, inside onSend, and fire no timers. That is longer than
    // the 350 ms in the table above, yet the sent Hello is still taken off.
    onSend.mockImplementation(async () => void jest.setSystemTime(Date.now() + 400));
    type('Hello');
    await send();
    type('HelloS');
    expect(box().props.value).toBe('S');
  });

  test('a refused text that came back is gone on with', async () => {
    const { onSend } = open();
    onSend.mockResolvedValue(false);
    type('Hello');
    await send();
    await pause(500);
    type('Hello you');
    expect(box().props.value).toBe('Hello you');
  });
});

/**
 * A phone's field while somebody types "Begun". The app hears of a letter only some time after it shows, and until then
 * the field refuses what the app puts into it.
 */
test.each([10, 70, 140, 210, 280, 350, 420, 490, 560, 630, 700, 1400])(
  'a text that comes back %i ms after the first letter is in the box beside what was typed',
  async (moment) => {
    open();
    // The field and the app are kept apart: shown is what stands in the field, letters how many
    // were typed, heard how many the app was told of. A letter falls every 150 ms and is told 60
    // ms later.
    let shown = '';
    let letters = 0;
    let heard = 0;
    for (let now = 0; now < 1500; now += 10) {
      if (now % 150 === 0 && letters < 5) {
        // The letter goes behind those typed so far, not at the end: with Be and a second line
        // Failed, g makes the first line Beg.
        shown = shown.slice(0, letters) + 'Begun'.charAt(letters) + shown.slice(letters);
        letters += 1;
      }
      if (now % 150 === 60 && heard < letters) {
        heard = letters;
        type(shown);
      }
      if (now === moment) comeBack('Failed');
      // The field takes the app's text only when no letter is still untold.
      if (heard === letters) shown = box().props.value;
      await pause(10);
    }
    expect(shown).toBe('Begun\nFailed');
  },
);

// F is taken as a first letter typed before Failed showed, so both are kept; Faile, Failed! and a
// wholly different text are edits and replace it. An emoji here takes two UTF-16 units, so a
// single sign can't be known by a length of 1.
test.each<[string, string, string, string?]>([
  ['a first letter was on its way, even the same one', 'F', 'F\nFailed'],
  ['an emoji was on its way, when it is just one itself', '😀', '😀\n👍', '👍'],
  ['its last letter is taken away', 'Faile', 'Faile'],
  ['it is gone on with', 'Failed!', 'Failed!'],
  ['another text takes its place', 'Never mind', 'Never mind'],
  ['the box is emptied', '', ''],
])('what came back into the empty box, after which %s', async (_, told, kept, back = 'Failed') => {
  open();
  comeBack(back);
  type(told);
  await pause(500);
  expect(box().props.value).toBe(kept);
});

test('what came back into the empty box can be sent at once', async () => {
  const { bodies } = open();
  comeBack('Failed');
  await send();
  expect(bodies()).toEqual(['Failed']);
});

test('what came back unseen is not sent along, and is kept at once', async () => {
  const { bodies } = open();
  type('Begun');
  comeBack('Failed');
  comeBack('Failed too');
  expect(readDraft(place)).toBe('Begun\nFailed\nFailed too');
  await send();
  expect(bodies()).toEqual(['Begun']);
  expect(readDraft(place)).toBe('Failed\nFailed too');
  await pause(500);
  expect(box().props.value).toBe('Failed\nFailed too');
});

test.each([
  ['a letter', 'Begun', 'Failed', 'Begun!'],
  ['a letter behind the same text', 'Ok', 'Ok', 'Ok!'],
  ['a correction', 'Begnu', 'Failed', 'Begun '],
])(
  'what came back is not sent before it was read, and comes again if %s was on its way',
  async (_, typed, back, told) => {
    const { bodies } = open();
    type(typed);
    comeBack(back);
    await pause(500);
    expect(box().props.value).toBe(`${typed}\n${back}`);
    // Both texts show by now, but the draft still counts as unread for a while, so send returns
    // early.
    await send();
    expect(bodies()).toEqual([]);
    // The phone's field has refused what came back.
    type(told);
    // The report lacks the second line, so it is taken as an edit of the older text, and what came
    // back is joined to it again.
    await pause(500);
    expect(box().props.value).toBe(`${told}\n${back}`);
    await pause(500);
    await send();
    expect(bodies()).toEqual([`${told}\n${back}`]);
  },
);

test.each([
  ['@room hi', 21, true],
  ['@room hi', 20, false],
  ['`@room` hi', 21, false],
])('whether %s to %i people asks first: %s', async (text, people, asks) => {
  const { bodies } = open({ everyone: { people, aliases: true } });
  type(text);
  await send();
  const question = jest.mocked(askAlert).mock.lastCall?.[0].message;
  expect(question).toBe(asks ? 'This notifies 21 people. Send?' : undefined);
  expect(bodies()).toEqual(asks ? [] : [text]);
});

describe('with commands', () => {
  // A doubled slash loses one and goes out as text. /2fa doesn't read as a command either, so run
  // is not called.
  test.each([
    ['//shrug', '/shrug'],
    ['  //x', '/x'],
    ['/2fa', '/2fa'],
  ])('%s is sent as %s', async (typed, sent) => {
    const { host, run } = hostThatAnswers({ kind: 'done' });
    const { bodies } = open({ slash: host });
    type(typed);
    await send();
    expect(bodies()).toEqual([sent]);
    expect(run).not.toHaveBeenCalled();
  });

  test('a command runs once, however often it is tapped, and empties the box when it is done', async () => {
    const { host, run } = hostThatAnswers({ kind: 'done' });
    const { bodies } = open({ slash: host });
    type('/todo milk');
    // The command's run sets busy before its first await, so a second call in the same turn
    // returns at once.
    await act(async () => {
      const { onClick } = sendButton().props;
      onClick({});
      onClick({});
    });
    expect(run).toHaveBeenCalledTimes(1);
    expect(box().props.value).toBe('');
    expect(bodies()).toEqual([]);
  });

  test('the commands button leaves the cursor behind the slash it writes', () => {
    open({ slash: hostThatAnswers({ kind: 'done' }).host });
    fireEvent(box(), 'focus');
    fireEvent.press(screen.getByRole('button', { name: 'Commands' }));
    expect(box().props).toMatchObject({ value: '/', selection: { start: 1, end: 1 } });
  });

  test('what is typed while a command runs stays', async () => {
    const { host, run } = hostThatAnswers({ kind: 'done' });
    let answer = (_: SlashOutcome) => {};
    run.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    open({ slash: host });
    type('/todo milk');
    await send();
    type('Next');
    await act(async () => answer({ kind: 'done' }));
    expect(box().props.value).toBe('Next');
  });

  test('a command that fails keeps its text', async () => {
    const { host } = hostThatAnswers({ kind: 'error', message: 'When?' });
    open({ slash: host });
    type('/remind me');
    await send();
    expect(box().props.value).toBe('/remind me');
  });

  test('a scheduled text loses the slash that kept it from being a command', async () => {
    const { host } = hostThatAnswers({ kind: 'done' });
    const onSchedule = jest.fn(async () => {});
    open({ slash: host, onSchedule });
    type('//remind');
    // A long press opens the schedule sheet because //remind reads as escaped text; a real command
    // would be turned away.
    fireEvent(sendButton(), 'longPress');
    await act(async () => fireEvent.press(screen.getByRole('button', { name: /^Tomorrow morning/ })));
    expect(onSchedule).toHaveBeenCalledWith('/remind', expect.any(Date));
  });
});
