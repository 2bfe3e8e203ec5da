/*
 * Tests that a card's links open on a short tap and stay shut when the message around them is
 * held. The mocked `openInApp` records what would have been opened, and fake timers decide how
 * long a touch lasts.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { openInApp } from '#/platform/browser';
import { Holding, LONG_PRESS_MS } from '#/ui/pressable';
import { BotCard } from './botCard';

jest.mock('#/platform/browser', () => ({ openInApp: jest.fn() }));

const url = 'https://tides.example';
/**
 * The first item opens by its label, the second by its text as it has no label.
 */
const card = {
  title: 'High water',
  url,
  eyebrow: 'tides',
  items: [
    { text: 'at the quay', label: '#4', url },
    { text: 'at the buoy', url },
  ],
  links: [{ label: 'Log', url }],
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each(['High water', '#4', 'at the buoy', 'Log'])('"%s" opens by a tap, not by being held', (words) => {
  const onHold = jest.fn();
  render(
    <Holding onHold={onHold}>
      <BotCard card={card} />
    </Holding>,
  );
  // Fires the press after the release even when the touch was long, so the card itself has to
  // ignore it.
  const touch = (duration: number) => {
    const text = screen.getByText(words);
    fireEvent(text, 'responderGrant', { nativeEvent: { pageX: 0, pageY: 0 } });
    act(() => jest.advanceTimersByTime(duration));
    fireEvent(text, 'responderRelease', { nativeEvent: {} });
    fireEvent.press(text);
  };
  touch(LONG_PRESS_MS);
  expect([onHold, openInApp].map((called) => jest.mocked(called).mock.calls.length)).toEqual([1, 0]);
  act(() => jest.advanceTimersByTime(1000));
  touch(50);
  expect(openInApp).toHaveBeenCalledWith(url);
  // The mock is shared by the cases, and the next one expects to start from no calls.
  jest.mocked(openInApp).mockClear();
});
