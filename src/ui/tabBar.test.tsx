/*
 * Presses tabs of the bar in front of a made-up navigator and compares what came out of it.
 * Events, navigation actions and the ask callback all write to one list, so each case checks their
 * order as well as their number.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { CapsuleTabBar } from './tabBar';

const routes = ['home', 'activity', 'agents', 'you', 'hidden'].map((name) => ({ name, key: `${name}-1` }));

function show(selected: string, { prevented = false } = {}) {
  const done: string[] = [];
  const navigation = {
    emit: ({ type }: { type: string }) => {
      done.push(type);
      // The bar reads this answer before it navigates, which lets a case play a screen that holds
      // its tab.
      return { defaultPrevented: prevented };
    },
    dispatch: (action: { payload: { name: string } }) => done.push(`go to ${action.payload.name}`),
  };
  // Holds just the props that the bar reads, hence the cast.
  const props = {
    state: { key: 'tabs', index: routes.findIndex(({ name }) => name === selected), routes },
    navigation,
  } as unknown as Parameters<typeof CapsuleTabBar>[0];
  render(<CapsuleTabBar {...props} badges={{ activity: 3 }} onAsk={() => done.push('ask')} />);
  return done;
}

test.each([
  ['home', 'Agents', 'press', ['tabPress', 'go to agents']],
  ['agents', 'Agents', 'press', ['tabPress', 'ask']],
  ['home', 'Home', 'press', ['tabPress']],
  ['home', 'Agents', 'longPress', ['tabLongPress', 'ask']],
  ['home', 'You', 'longPress', ['tabLongPress']],
] as const)('from %s, %s: %s', (selected, tab, gesture, expected) => {
  const done = show(selected);
  fireEvent(screen.getByRole('tab', { name: tab }), gesture);
  expect(done).toEqual(expected);
});

test('a screen can keep its tab from changing', () => {
  const done = show('home', { prevented: true });
  fireEvent.press(screen.getByRole('tab', { name: 'You' }));
  // The event still goes out, but no 'go to you' follows it.
  expect(done).toEqual(['tabPress']);
});

test('the selected tab says its count, and shows none', () => {
  show('activity');
  screen.getByRole('tab', { name: 'Activity, 3 new', selected: true });
  expect(screen.queryByText('3')).toBeNull();
  // Five routes give four tabs: 'hidden' has no entry in the bar's table.
  expect(screen.getAllByRole('tab')).toHaveLength(4);
});
