/*
 * Draws 25 rows through GradualRows on fake timers and notes each call of draw, to see when rows
 * come in and which are drawn again.
 */
import { act, render } from '@testing-library/react-native';
import { Text } from 'react-native';
import { GradualRows } from './gradualRows';

test('all rows come in the end, and only one that says something else is drawn again', async () => {
  jest.useFakeTimers();
  const drawn: string[] = [];
  const draw = ({ text }: { id: string; text: string }) => {
    drawn.push(text);
    return <Text>{text}</Text>;
  };
  // Each call builds new objects, so comparing rows by identity would draw all of them again.
  const rows = (changed = '') =>
    Array.from({ length: 25 }, (_, index) => ({
      id: `${index}`,
      text: `${index}${index === 3 ? changed : ''}`,
    }));
  const screen = await render(<GradualRows items={rows()} keyOf={({ id }) => id} draw={draw} />);
  // Row 24 is in the third group of ten, and at first only one group is drawn.
  expect(screen.queryByText('24')).toBeNull();
  // One run for each of the two groups left: the next timer is set only after a group has been
  // drawn.
  await act(async () => jest.runAllTimers());
  await act(async () => jest.runAllTimers());
  screen.getByText('24');

  drawn.length = 0;
  await screen.rerender(<GradualRows items={rows('!')} keyOf={({ id }) => id} draw={draw} />);
  expect(drawn).toEqual(['3!']);
  jest.useRealTimers();
});
