/*
 * Checks that rows arrive in batches, that a new answer draws only changed rows again, and that a
 * row keeps its state when another comes first. Fake timers let the tests decide when the next
 * batch is due.
 */
import { act, render } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { GradualRows } from './gradualRows';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('all rows come in the end, and only one that says something else is drawn again', async () => {
  const drawn: string[] = [];
  const draw = ({ text }: { id: string; text: string }) => {
    drawn.push(text);
    return <Text>{text}</Text>;
  };
  const rows = (changed = '') =>
    Array.from({ length: 25 }, (_, index) => ({
      id: `${index}`,
      text: `${index}${index === 3 ? changed : ''}`,
    }));
  const screen = await render(<GradualRows items={rows()} keyOf={({ id }) => id} draw={draw} />);
  // The 25 rows make three batches of ten, and only 0 to 9 are drawn at first.
  expect(screen.queryByText('24')).toBeNull();
  // The timer for the third batch is set only after the second is drawn, so one run isn't enough.
  await act(async () => jest.runAllTimers());
  await act(async () => jest.runAllTimers());
  screen.getByText('24');

  drawn.length = 0;
  await screen.rerender(<GradualRows items={rows('!')} keyOf={({ id }) => id} draw={draw} />);
  expect(drawn).toEqual(['3!']);
});

let mounted = 0;
function Row({ id }: { id: string }) {
  // The number is taken once per mount, so a row that was mounted anew would show a higher one.
  const [place] = useState(() => ++mounted);
  return <Text>{`${id}: ${place}`}</Text>;
}

test('what was done in a row stays when another one comes before it', async () => {
  const rows = (ids: string) => (
    <GradualRows items={Array.from(ids)} keyOf={(id) => id} draw={(id) => <Row id={id} />} />
  );
  const screen = await render(rows('abcdefghij'));
  await screen.rerender(rows('+abcdefghij'));
  // Ten rows took 1 to 10. The new one takes 11, and "j" keeps its 10 although it is now the
  // eleventh row.
  screen.getByText('+: 11');
  screen.getByText('j: 10');
});
