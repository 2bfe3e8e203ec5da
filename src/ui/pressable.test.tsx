/*
 * Plays invented touches to the press handling under fake timers: a first tap, words held or
 * tapped inside a `Holding`, and runs of taps at about one place. The last tap that counted is
 * kept outside the components and outlasts a test, so the order of tests matters, and the long
 * table first moves that tap out of the way. Each of its rows then runs on one clock and compares
 * the names that were pressed, in order.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert, AppState, Text, View } from 'react-native';
import { askAlert } from '#/platform/alert';
import { Holding, LONG_PRESS_MS, noteTouch, Pressable, PressableText } from './pressable';

// The fake clock also stands behind `Date.now()` and `performance.now()`, so time between taps
// passes only when a test advances it.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const at = (pageX: number, pageY: number) => ({ nativeEvent: { pageX, pageY } });

// Stands first: later on a question was answered.
test('a tap counts as soon as the app has started', () => {
  const press = jest.fn();
  render(
    <Pressable onPress={press}>
      <Text>Duty roster</Text>
    </Pressable>,
  );
  // A time of 400 is close to the start of the touch clock, where a tap could be mistaken for one
  // that follows something at zero.
  fireEvent.press(screen.getByText('Duty roster'), {
    nativeEvent: { pageX: 100, pageY: 300, timestamp: 400 },
    currentTarget: 'row',
  });
  expect(press).toHaveBeenCalledTimes(1);
});

test.each([
  ['a tap presses it', 100, at(2, 2), ['pressed']],
  ['holding it is for the message, and no tap', LONG_PRESS_MS, at(2, 2), ['held']],
  ['a finger that strays scrolls', LONG_PRESS_MS, at(2, 40), ['pressed']],
])('words inside a message: %s', (_, duration, strayed, expected) => {
  const events: string[] = [];
  render(
    <Holding onHold={() => events.push('held')}>
      <PressableText onPress={() => events.push('pressed')}>the handbook</PressableText>
    </Holding>,
  );
  const words = screen.getByText('the handbook');
  fireEvent(words, 'responderGrant', at(0, 0));
  // Moving by 2 and 40 is a distance of about 40, more than the 10 a finger may stray, so the
  // hold's timer is cleared. 2 and 2 is about 3 and leaves it running.
  fireEvent(words, 'responderMove', strayed);
  act(() => jest.advanceTimersByTime(duration));
  fireEvent(words, 'responderRelease', strayed);
  // A click comes after the release, as in a browser. After a hold it must be swallowed, which
  // works because the hold is remembered for a while beyond the release.
  fireEvent.press(words);
  expect(events).toEqual(expected);
});

/** A tap as a phone tells of it, on something or on nothing; `late` is how long the phone was too busy to. */
interface Tap {
  /**
   * Left out, the touch reaches the frame but no control.
   */
  on?: 'Back' | 'Allow' | 'the handbook' | 'a question';
  /**
   * 100 unless given. 110 is still the same place, while 125 is 25 away and so just beyond the 24
   * that count as near.
   */
  x?: number;
  /**
   * Milliseconds since the tap before was made, not since it was told.
   */
  after?: number;
  late?: number;
  by?: object;
}

/** The clock of touches. */
declare const performance: { now(): number };

const touch = { pageY: 300 };
const mouse = { pageY: 300, pointerType: 'mouse' };
/**
 * An undefined `pageX` replaces the usual one, and a press without a place is never judged.
 */
const key = { pageX: undefined };

// At one place, another control is refused 400 ms after the tap that counted and accepted after
// 510. Touches in quick succession stretch this: with some at 250, 500, 750 and 1000 the last is
// still refused, because each moves `touched` along, while a pause of 300 ends it. 'Back' is
// marked `onAndOn` and skips that second check, so its tap at 520 counts.
test.each<[string, Tap[], string]>([
  ['what has come under the finger', [{ on: 'Back' }, { on: 'Allow', after: 400 }], 'Back'],
  ['words that have', [{ on: 'Back' }, { on: 'the handbook', x: 110, after: 150 }], 'Back'],
  ['what is pressed again and again', [{ on: 'Allow' }, { on: 'Allow', after: 90 }], 'Allow Allow'],
  ['the next of a row', [{ on: 'Back' }, { on: 'Allow', x: 125, after: 120 }], 'Back Allow'],
  ['what has stood there for a while', [{ on: 'Back' }, { on: 'Allow', after: 510 }], 'Back Allow'],
  [
    'what is tried again, after a tap that did not count',
    [{ on: 'Back' }, { on: 'Allow', after: 300 }, { on: 'Allow', after: 300 }],
    'Back Allow',
  ],
  [
    'one of many, most of which found nothing to press',
    [{ on: 'Back' }, { after: 250 }, { after: 250 }, { after: 250 }, { on: 'Allow', after: 250 }],
    'Back',
  ],
  [
    'one of many that go on and on through several screens',
    [{ on: 'Allow' }, { on: 'Back', after: 260 }, { on: 'Back', after: 260 }],
    'Allow Back',
  ],
  ['a tap that a busy phone tells late', [{ on: 'Back' }, { on: 'Allow', after: 200, late: 800 }], 'Back'],
  [
    'a tap after one that it told late',
    [
      { on: 'Back', late: 800 },
      { on: 'Allow', after: 900 },
    ],
    'Back',
  ],
  [
    'a mouse',
    [
      { on: 'Back', by: mouse },
      { on: 'Allow', after: 100, by: mouse },
    ],
    'Back Allow',
  ],
  ['a key or a screen reader', [{ on: 'Back' }, { on: 'Allow', after: 100, by: key }], 'Back Allow'],
  ['what lay behind a question', [{ on: 'a question' }, { on: 'Allow', after: 450 }], ''],
  ['the same on a busy phone', [{ on: 'a question' }, { on: 'Allow', after: 200, late: 800 }], ''],
  [
    'one of many on a question, and one after a pause',
    [
      { on: 'a question' },
      { on: 'Allow', after: 260 },
      { on: 'Allow', after: 260 },
      { on: 'Allow', after: 310 },
    ],
    'Allow',
  ],
  [
    'one of quick ones that began on a question',
    [
      { on: 'a question' },
      { on: 'Allow', after: 200 },
      { on: 'Allow', after: 200 },
      { on: 'Allow', after: 200 },
    ],
    '',
  ],
  [
    'one of many that began after a question was read',
    [
      { on: 'a question' },
      { on: 'Allow', after: 350 },
      { on: 'Allow', after: 200 },
      { on: 'Allow', after: 200 },
    ],
    'Allow Allow',
  ],
  ['a key behind a question', [{ on: 'a question' }, { on: 'Allow', after: 100, by: key }], 'Allow'],
])('a second tap: %s', (_, taps, expected) => {
  const pressed: string[] = [];
  const does = (name: string) => ({ onPress: () => pressed.push(name) });
  render(
    <View testID="frame" onTouchStart={noteTouch}>
      <Pressable onAndOn {...does('Back')}>
        <Text>Back</Text>
      </Pressable>
      <Pressable {...does('Allow')}>
        <Text>Allow</Text>
      </Pressable>
      <PressableText {...does('the handbook')}>the handbook</PressableText>
    </View>,
  );
  // Begins with a tap elsewhere, so no earlier one counts.
  fireEvent.press(screen.getByText('Back'), { nativeEvent: { pageX: 0, pageY: 0, timestamp: 0 } });
  // The tap that set the starting place was counted too, and isn't part of what a row expects.
  pressed.length = 0;

  AppState.currentState = 'active';
  const asked = jest.spyOn(Alert, 'alert').mockReturnValue();
  // Presses the first button of the latest alert. It looks that up at each call, since asking
  // again makes a new alert.
  const answer = () => asked.mock.lastCall?.[2]?.[0]?.onPress?.();
  askAlert({ title: 'Delete it?' });
  // Too soon, so it is asked again; and by then no answer from an earlier row counts any more.
  answer();
  act(() => jest.advanceTimersByTime(1000));
  let made = performance.now();
  for (const { on, x = 100, after = 0, late = 0, by = touch } of taps) {
    made += after;
    // Waits until the tap is told, not made. Made at 200 and told 800 late, it arrives at 1000,
    // yet its own time still shows that it came 200 after the first.
    act(() => jest.advanceTimersByTime(Math.max(0, made + late - performance.now())));
    // `by` comes last so that it can take the place away or name another pointer.
    const nativeEvent = { pageX: x, timestamp: made, ...by };
    // The frame hears of a touch before any control is pressed, so `noteTouch` has to run first
    // here too.
    fireEvent(screen.getByTestId('frame'), 'touchStart', {
      nativeEvent: { changedTouches: [nativeEvent], timestamp: made },
    });
    // An answer brings no place and no control with it, so the next tap is judged by time alone.
    // For the others the name serves as the control: the same name twice is the same control.
    if (on === 'a question') answer();
    else if (on) fireEvent.press(screen.getByText(on), { nativeEvent, currentTarget: on });
  }
  expect(pressed.join(' ')).toBe(expected);
});
