/*
 * Tasks are handed to agents here, and what comes back is reviewed, approved in part or approved
 * late. Tasks are mostly prepared through `door`, which sends requests as a person, while the page
 * does the step under test. `door.next` sets up how a coming request is answered: with an error,
 * or held under a name until `release` is called with it. These answers must be set before the tap
 * that causes the request. Long timeouts stand where an agent has to finish its work first.
 */
import { press } from './steps';
import { expect, test } from './test';

test('a task handed to an agent comes back for review, is sent back once, and accepted', async ({
  person,
  door,
}) => {
  const { id } = await door.as('ana', 'POST', '/api/todos', {
    title: 'Write the notice for the winter quay',
  });
  const ana = await person('ana', `/todos/${id}`);

  await press(ana, 'Hand to an agent');
  await ana.getByRole('radio', { name: /^Scout/ }).click();
  await ana.getByLabel('Instructions').fill('Two sentences.');
  await press(ana, 'Hand off');
  await expect(ana.getByRole('dialog')).toHaveCount(0);

  const feedback = ana.getByLabel('Feedback for the agent');
  // The field for feedback appears when the agent has handed its work in, so `fill` may have to
  // wait for the whole run.
  await feedback.fill('Name the quay', { timeout: 15_000 });
  const path = `/api/todos/${id}/send-back`;
  // The first attempt to send back fails. The text has to stay in the field, since the second tap
  // sends it without typing it again, and the agent's answer must quote it. After the success the
  // field is empty.
  await door.next({ method: 'POST', path, status: 500, body: { error: 'The line is bad.' } });
  await press(ana, 'Send back');
  await expect(ana.getByText('The line is bad.')).toBeVisible();
  await expect(feedback).toHaveValue('Name the quay');
  await press(ana, 'Send back');
  const again = ana.getByText(/^I went over .* once more with what you wrote: “Name the quay”$/);
  // The sentence may stand in more than one place on the page, some of them hidden, so the first
  // visible one is taken.
  await expect(again.filter({ visible: true }).first()).toBeVisible({ timeout: 15_000 });
  await expect(feedback).toHaveValue('');

  await press(ana, 'Mark done');
  await expect(ana.getByRole('button', { name: 'Status: Done' })).toBeVisible();
  await expect(feedback).toHaveCount(0);
  // The button's label alone could have changed on the screen without being saved, so the status
  // is also read from the server.
  await expect.poll(async () => (await door.as('ana', 'GET', `/api/todos/${id}`)).todo.status).toBe('done');
});

test('of the plan that several agents made, and of the one that splits a task, only a part is approved', async ({
  person,
  door,
}) => {
  const ana = await person('ana', '/todos/task_group-tickets');
  // Steps start out ticked, so this click leaves the step out. The approved plan then counts 3
  // steps and no longer names this one.
  await ana.getByRole('checkbox', { name: 'Refund single seats of a group' }).click();
  await press(ana, 'Approve and hand off');
  // The number done is left open as any digit, because the agents may finish steps while the test
  // is looking.
  await expect(ana.getByText(/^The plan · \d of 3 done$/)).toBeVisible();
  await expect(ana.getByText('Refund single seats of a group', { exact: true })).toHaveCount(0);

  const notes = '- Ask the captain\n- Paint the bench\n- Tell the gulls';
  const { id } = await door.as('ana', 'POST', '/api/todos', { title: 'Make the quay nicer', notes });
  await door.as('ana', 'POST', `/api/todos/${id}/handoff`, { agentId: 'agent_scout' });
  // Replacing the id in the current address keeps the rest of it, so the test needs no base
  // address of its own.
  await ana.goto(ana.url().replace('task_group-tickets', id));
  // The notes have three lines, and the agent proposes a sub-task for each. With "Tell the gulls"
  // removed two remain, which is the "of 2" expected below.
  await ana.getByRole('button', { name: 'Remove Tell the gulls' }).click({ timeout: 15_000 });
  await press(ana, 'Approve plan');
  await expect(ana.getByText(/^Sub-tasks · \d of 2 done$/)).toBeVisible();
  await expect(ana.getByRole('button', { name: /^Paint the bench/ })).toBeVisible();
});

test('a plan that changed while the phone heard nothing is looked at before it is approved', async ({
  person,
  door,
}) => {
  const path = '/api/todos/task_group-tickets';
  const planning = async () => (await door.as('ana', 'GET', path)).todo.planning;
  const page = await person('ana', '/todos/task_group-tickets');
  const approve = page.getByRole('button', { name: 'Approve and hand off' });
  await expect(approve).toBeEnabled();
  // With its sockets dropped and new ones refused, the page can't hear of the change that follows.
  // It goes on showing the old plan with an enabled button.
  await door.call('sockets', { refuse: true, drop: true });
  await door.as('ana', 'POST', `${path}/planning/send-back`, { feedback: 'Dogs' });
  // The agents plan anew after the feedback. The tap must wait until a plan is proposed again, or
  // it would meet one still being made.
  await expect.poll(async () => (await planning()).state).toBe('proposed');

  await approve.click();
  await expect(page.getByText('The plan has changed. Look at it again.')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Look after this: Dogs' })).toBeVisible();
  // Approving reads the plan again first. If that reading fails, nothing may be approved, so the
  // state on the server has to remain `proposed`.
  await door.next({ method: 'GET', path, status: 500, body: { error: 'Fog.' } });
  await approve.click();
  await expect(page.getByText('Fog.')).toBeVisible();
  expect((await planning()).state).toBe('proposed');

  await door.next({ method: 'GET', path, hold: 'look' });
  await approve.click();
  const step = page.getByRole('checkbox', { name: 'Look after this: Dogs' });
  // The step is tapped while the approval is held at its reading of the plan. It has to stay
  // ticked, so that what is approved is what was shown: all 5 steps, this one among them.
  await step.click();
  await expect(step).toBeChecked();
  // The held request may not have arrived when `release` is first called, which then lets nothing
  // go. Polling repeats the call until one request has been released.
  await expect.poll(async () => (await door.call('release', { hold: 'look' })).released).toBe(1);
  await expect(page.getByText(/^The plan · \d of 5 done$/)).toBeVisible();
});

test('a request from before today can be approved while everything around its task still loads', async ({
  person,
  door,
}) => {
  const fields = { title: 'Add up the harbour fees', assigneeId: 'member_ana' };
  const { id } = await door.as('luca', 'POST', '/api/todos', fields);
  const path = `/api/todos/${id}`;
  await door.as('luca', 'POST', `${path}/handoff`, { agentId: 'agent_ledger' });
  await door.as('ana', 'POST', `${path}/seen`);
  // The list of runs is answered empty and the task's own details are held back, so the page has
  // to offer the approval without either of them.
  await door.next({ method: 'GET', path: '/api/activity/runs', body: [], times: 9 });
  await door.next({ method: 'GET', path, hold: 'details' });

  const ana = await person('ana', `/todos/${id}`);
  await expect(ana.getByRole('button', { name: 'Approve' })).toBeVisible();
  await expect(ana.getByText(/wants to use Ledger/)).toHaveCount(0);
  // This hold is set after the page has opened, so that it catches the reading of approvals that
  // follows the tap and keeps the approval under way.
  await door.next({ method: 'GET', path: '/api/approvals', hold: 'look' });
  await press(ana, 'Approve');
  // The ticket that comes now has the same button, which would approve it again.
  await door.call('release', { hold: 'details' });
  await expect(ana.getByText('Made this task')).toBeVisible();
  // The details are there by now but the approval is still held, so the one button on the page
  // must not take a second tap.
  await expect(ana.getByRole('button', { name: 'Approve' })).toBeDisabled();
  await door.call('release', { hold: 'look' });
  await expect
    .poll(async () => (await door.as('ana', 'GET', path)).todo.agent.run.status)
    .not.toBe('approval');
});
