/*
 * Draws TaskCard within a made-up workspace and a toast provider, and checks its approval step.
 * The first test follows a button that turns from Open into Approve, the second counts how often
 * the title shows. Both run on fake timers, so time passes only where a test advances it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { TaskCardRecord } from '#/core/records/blocks';
import { inside } from '#/core/workspace/testing';
import { ToastProvider } from '#/ui/toast';
import { TaskCard } from './taskCard';

jest.useFakeTimers();

test('what a task’s agent is to do is read before it is approved, by a tap that was meant for that', async () => {
  const approveRun = jest.fn(async () => {});
  const state = { approvals: [{ run: { id: 'r' }, where: '', text: '**Oars**\n\nSell them all' }] };
  const wrapper = inside({ approveRun, state, me: { id: 'ana' }, member: () => undefined });
  const card = { title: 'Oars', status: 'Doing', stage: 'doing', button: 'open' } as TaskCardRecord;
  const draw = (fields: Partial<TaskCardRecord>) => (
    <ToastProvider>
      <TaskCard id="oars" card={{ ...card, ...fields }} />
    </ToastProvider>
  );
  // Half a second has to be enough for a button that has just changed to take presses again.
  const rest = () => act(async () => jest.advanceTimersByTime(500));
  const approve = () => act(async () => void fireEvent.press(screen.getByText('Approve')));
  const { rerender } = render(draw({}), { wrapper });
  await rest();
  rerender(draw({ button: 'approve', runId: 'r' }));
  expect(screen.getByText(/Sell them all/)).toBeTruthy();
  // No time has passed since the button changed, so this press may have been meant for Open.
  await approve();
  expect(approveRun).not.toHaveBeenCalled();
  await rest();
  await approve();
  expect(approveRun).toHaveBeenCalledWith('r');
});

// The second title has 103 letters (13 + 6 × 15), so a long request is compared with its title
// too.
test.each(['Sell the oars', `Sell the oars${', and the boats'.repeat(6)}`])(
  'a request that says no more than the title isn’t shown again: %s',
  (title) => {
    const state = { approvals: [{ run: { id: 'r' }, where: '', text: `**${title}**` }] };
    const card: TaskCardRecord = { title, status: 'Doing', stage: 'doing', button: 'approve', runId: 'r' };
    render(
      <ToastProvider>
        <TaskCard id="oars" card={card} />
      </ToastProvider>,
      { wrapper: inside({ state, me: { id: 'ana' }, member: () => undefined }) },
    );
    // The pattern also matches inside longer texts, so a request repeated below the title would
    // make it two.
    expect(screen.getAllByText(new RegExp(title))).toHaveLength(1);
  },
);
