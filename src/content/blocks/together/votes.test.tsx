/*
 * Tests voting and ticking through the real `Blocks`, with a server that answers when the test
 * says so. `open` draws one block, `press` taps a text, and each call that reaches `api` waits in
 * `calls` until its `answer` is called. News from the server is separate: `hear` puts new voters
 * into `shown`, and a new drawing shows them. Keeping the two apart lets the tests look at the
 * moments between a press, its answer and the event that follows.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { Block, BlockState } from '#/core/records/blocks';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { message, person } from '#/core/workspace/fixtures';
import { Blocks } from '../blocks';
import { useHoldingPlace } from '../held';

jest.mock('#/ui/toast', () => ({ useToast: () => ({ show: () => {}, fail: () => {} }) }));
jest.mock('expo-router', () => ({ router: {} }));

/** The calls that were sent. Each waits until the test answers it. */
const calls: { options: number[]; done?: boolean; answer: (taken: boolean) => Promise<void> }[] = [];
const api = {
  // Keeps the promise open and hands its ending to the test. `act` lets the drawing that follows
  // an answer finish before the test looks.
  blockChange: (_message: string, _block: string, { options, done }: { options: number[]; done?: boolean }) =>
    new Promise<void>((resolve, reject) => {
      const answer = (taken: boolean) => act(async () => (taken ? resolve() : reject(new Error('No.'))));
      calls.push({ options, done, answer });
    }),
};

/**
 * Replaced rather than changed in place. `findMessage` and `Room` read the variable when they are
 * called, so both get the newest message.
 */
let shown = message('m', 0);
const read = { api, me: person('ana'), findMessage: () => shown } as unknown as WorkspaceContext;
/**
 * Never tells of a change, so news is drawn only when a test calls for a new drawing.
 */
const source = { current: () => read, subscribe: () => () => {} };

function Room() {
  useHoldingPlace('general');
  return <Blocks message={shown} />;
}

const room = () => (
  <WorkspaceSourceContext value={source}>
    <Room />
  </WorkspaceSourceContext>
);

/**
 * Empties `calls` in place, since `api` pushes to that same array. What it returns brings news of
 * voters and draws again.
 */
function open(block: object, voters?: string[][]) {
  calls.length = 0;
  shown = { ...message('m', 0), blocks: [{ options: ['Soup', 'Fish', 'Cake'], ...block } as Block] };
  hear(voters);
  const { rerender } = render(room());
  return (next: string[][]) => {
    hear(next);
    rerender(room());
  };
}

/**
 * Makes a new state object, with the counts taken from the voters: [['ana'], ['ben'], []] gives
 * votes of 1, 1 and 0. Without voters there are no counts either.
 */
function hear(voters?: string[][]) {
  const state: BlockState = { voters, votes: voters?.map(({ length }) => length) };
  shown = { ...shown, blockState: { b0: state } };
}

/**
 * A string must match the whole text, so an option that is already picked has to be pressed as "✓
 * Fish".
 */
const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));
const picked = () => screen.queryAllByText(/^✓/).map(({ props }) => props.children);

test.each([
  ['the server tells who voted', [[], ['ben'], []]],
  ['nobody is told who voted', undefined],
])('quick votes all count, in their order, where %s', async (_, voters) => {
  // The presses build on each other before anything is answered: [0], [0, 1], [0, 1, 2], then [0,
  // 2] once Fish is taken back. The first goes out at once, and of the rest only the newest
  // follows after the answer.
  const hearOf = open({ type: 'poll', question: 'Lunch?', multiple: true }, voters);
  await press('Soup');
  await press('Fish');
  await press('Cake');
  await press('✓ Fish');
  expect(calls.map(({ options }) => options)).toEqual([[0]]);
  await calls[0]?.answer(true);
  if (voters) hearOf([['ana'], ['ben'], []]);
  expect(picked()).toEqual(['✓ Soup', '✓ Cake']);
  await calls[1]?.answer(true);
  expect(calls.map(({ options }) => options)).toEqual([[0], [0, 2]]);
  // The event that brings the vote comes after the server's answer.
  expect(picked()).toEqual(['✓ Soup', '✓ Cake']);
  if (!voters) return;
  // A new array of voters ends the trust in the phone's own memory of the vote. From here on the
  // picks are read from the server's voters.
  hearOf([['ana'], ['ben'], ['ana']]);
  expect(picked()).toEqual(['✓ Soup', '✓ Cake']);
  // Ana has taken one vote back on her laptop.
  hearOf([[], ['ben'], ['ana']]);
  expect(picked()).toEqual(['✓ Cake']);
});

test('a refused vote leaves the one before it', async () => {
  open({ type: 'poll', question: 'Lunch?' });
  await press('Soup');
  await calls[0]?.answer(true);
  await press('Fish');
  // The new pick shows while it is on its way. The refusal then drops it, and the vote that the
  // server took before, [0], stands again.
  expect(picked()).toEqual(['✓ Fish']);
  await calls[1]?.answer(false);
  expect(picked()).toEqual(['✓ Soup']);
});

test('a quiz judges only an answer that has arrived', async () => {
  open({ type: 'quiz', question: 'Lunch?', correct: 0 });
  await press('Soup');
  // Ignored, since the quiz already has an answer on its way. Soup is the right one, yet nothing
  // may say so before the server has taken it.
  await press('Fish');
  expect(screen.queryByText(/Right/)).toBeNull();
  await calls[0]?.answer(false);
  expect([picked(), screen.queryByText(/Right/)]).toEqual([[], null]);
  await press('Fish');
  await calls[1]?.answer(true);
  expect(screen.getByText(/Not quite/)).toBeVisible();
  expect(calls.map(({ options }) => options)).toEqual([[0], [1]]);
});

test('something that was ticked by mistake is taken back before the server has answered', async () => {
  open({ type: 'checklist', items: [{ id: 'soup', text: 'Soup' }] });
  const ticked = () => screen.queryAllByRole('checkbox', { checked: true }).length;
  await press('Soup');
  expect(ticked()).toBe(1);
  await press('Soup');
  expect(ticked()).toBe(0);
  // The second press was held back until now. Both changes are sent, in order, so the server ends
  // with the item not ticked.
  await calls[0]?.answer(true);
  expect(calls.map(({ done }) => done)).toEqual([true, false]);
});

test('a tick stays until the news of it has come', async () => {
  open({ type: 'checklist', items: [{ id: 'soup', text: 'Soup' }] });
  const ticked = () => screen.queryAllByRole('checkbox', { checked: true }).length;
  await press('Soup');
  await calls[0]?.answer(true);
  expect(ticked()).toBe(1);
  // Somebody else has taken it back at once.
  shown = { ...shown, blockState: { b0: { done: {} } } };
  screen.rerender(room());
  expect(ticked()).toBe(0);
});
