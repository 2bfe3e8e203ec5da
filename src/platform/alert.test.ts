/*
 * Checks when an alert accepts an answer and when it is shown at all, with a spy in place of the
 * system's alert so that the tests can press its buttons. Fake timers move the clock that
 * `askAlert` reads.
 */
import { Alert, AppState } from 'react-native';
import { askAlert } from './alert';

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
});
afterEach(() => jest.useRealTimers());

test('an answer that comes before the question was read is no answer', () => {
  const shown = jest.spyOn(Alert, 'alert').mockReturnValue();
  const onDelete = jest.fn();
  const onKeep = jest.fn();
  askAlert({
    title: 'Delete it?',
    buttons: [
      { text: 'Keep it', style: 'cancel', onPress: onKeep },
      { text: 'Delete', onPress: onDelete },
    ],
  });
  // Presses Delete on the alert shown last, `after` ms later. Each new showing starts the wait
  // again, so two answers at 300 ms don't add up to 600.
  const answer = (after: number) => {
    jest.advanceTimersByTime(after);
    shown.mock.lastCall?.[2]?.[1]?.onPress?.();
  };
  answer(300);
  expect(shown).toHaveBeenCalledTimes(2);
  answer(300);
  expect(shown).toHaveBeenCalledTimes(3);
  expect(onDelete).not.toHaveBeenCalled();
  answer(600);
  expect(onDelete).toHaveBeenCalledTimes(1);
  expect(shown).toHaveBeenCalledTimes(3);

  // Android says this when the back button closes the alert, and when another question replaces it.
  shown.mock.lastCall?.[3]?.onDismiss?.();
  expect(onKeep).toHaveBeenCalledTimes(1);
});

test('a question that comes while the person is in another app waits for them', () => {
  // Showings counted by an earlier test on the same spy must not count here.
  const shown = jest.spyOn(Alert, 'alert').mockReset();
  const listen = jest.spyOn(AppState, 'addEventListener');
  AppState.currentState = 'background';
  askAlert({ title: 'Share it here?' });
  expect(shown).not.toHaveBeenCalled();
  AppState.currentState = 'active';
  listen.mock.lastCall?.[1]('active');
  expect(shown).toHaveBeenCalledTimes(1);
});
