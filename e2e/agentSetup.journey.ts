/*
 * Covers how an agent is equipped: its tools and skills, and the versions of its setup that are
 * published, restored or taken over from another agent. Choices on the tools tab are collected as
 * a draft that survives a change of tab and is sent in one request. The tests check that draft
 * against slow saves, failed loads and leaving the page. Lists that failed to load are asked for
 * again when their tab is opened anew, which is why several tests go to Memory and back.
 */
import { press } from './steps';
import { expect, test } from './test';

test('tools are chosen and saved together, and what is chosen meanwhile stays to be saved', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/agent/agent_scout?tab=tools');
  const tool = (name: string) => page.getByRole('checkbox', { name });
  const bar = page.getByRole('region', { name: 'Unsaved changes' });

  await tool('Search messages').click();
  await expect(bar).toContainText('1 change not saved');
  // Clicking twice returns to the saved state, so no change is left to count. The bar compares
  // with what is saved and doesn't count clicks.
  await tool('Search messages').click();
  await expect(bar).toBeHidden();

  await tool('Search messages').click();
  await press(page, 'Edit the note for Check back later');
  const sheet = page.getByRole('dialog', { name: 'Check back later' });
  await sheet.getByRole('textbox').fill('Once a day at most.');
  await press(page, 'Keep this note');
  await expect(sheet).toBeHidden();
  await tool('step-free').click();
  await tool('ferry-line').click();
  // The tool is one change and the note another. The two skills make one between them, although
  // both were clicked.
  await expect(bar).toContainText('3 changes not saved');
  await page.getByRole('tab', { name: 'Memory' }).click();
  await expect(bar).toBeHidden();
  await page.getByRole('tab', { name: 'Tools' }).click();
  await expect(bar).toContainText('3 changes not saved');

  // Holds back the answer to the save until "release", so that the next click surely falls into
  // the time of saving.
  await door.next({ method: 'PUT', path: '/api/agents/agent_scout/tools', hold: 'saving' });
  await bar.getByRole('button', { name: 'Save' }).click();
  await tool('Read tasks').click();
  await expect(bar).toContainText('4 changes not saved');
  await door.call('release', { hold: 'saving' });
  await expect(page.getByText("Scout's tools are saved. Its next run uses them.")).toBeVisible();
  // Three of the four changes went out with the request. The one made meanwhile must be neither
  // lost nor taken for saved when the answer arrives.
  await expect(bar).toContainText('1 change not saved');
  await expect(tool('Read tasks')).not.toBeChecked();
  // "Read tasks" isn't in the request. The list of skills is compared as a whole, so "ferry-line"
  // has to be gone from it.
  expect(await door.as('ana', 'GET', '/api/agents/agent_scout/tools')).toMatchObject({
    tools: { search_messages: { enabled: false }, schedule_followup: { note: 'Once a day at most.' } },
    skills: ['release-notes', 'step-free'],
  });
});

test('skills that fail to load say so, and are asked for again when the tab opens', async ({
  person,
  door,
}) => {
  await door.next({ path: '/api/skills', status: 403, body: { error: 'The locker is shut.' } });
  const page = await person('cleo', '/agent/agent_scout?tab=tools');
  await expect(page.getByText('The locker is shut.')).toBeVisible();
  await expect(page.getByText('None.')).toBeHidden();
  await page.getByRole('tab', { name: 'Memory' }).click();
  await page.getByRole('tab', { name: 'Tools' }).click();
  await expect(page.getByText('release-notes')).toBeVisible();
  // Cleo's tab names the skills the agent has, not all that could be chosen.
  await expect(page.getByText('step-free')).toBeHidden();
});

test('an agent goes back to an earlier version and is published anew', async ({ person }) => {
  const page = await person('ana', '/agent/agent_scout?tab=versions');
  await expect(page.getByText('Changed since version 3: tools.')).toBeVisible();
  await press(page, 'Go back to this: version 1');
  // Going back changes the setup in use but publishes nothing. Version 3 is still the latest, so
  // the page now lists how the old instructions differ from it.
  await expect(page.getByText('Scout is back to version 1')).toBeVisible();
  await expect(page.getByText(/^Changed since version 3: instructions/)).toBeVisible();

  await page.getByRole('textbox', { name: 'What changed' }).fill(' Long answers again ');
  await press(page, 'Publish version 4');
  await expect(page.getByText('Published version 4')).toBeVisible();
  await expect(page.getByText('Nothing changed since version 4.')).toBeVisible();
  await expect(page.getByText(/^Long answers again · Ana Lima · Today/)).toBeVisible();
  // The version in use has nothing to go back to.
  await expect(page.getByRole('button', { name: 'Go back to this: version 4' })).toBeHidden();
  await expect(page.getByRole('tab', { name: 'Versions, v4' })).toBeVisible();
});

test('a copy calls its source closed only when the server does, and offers no first version before it knows', async ({
  person,
  door,
}) => {
  const own = '/api/agents/agent_pebble/config-versions';
  const source = '/api/agents/agent_mason/config-versions';
  // Both lists fail with 503, which says nothing about rights. So the page may not claim that the
  // source is closed, nor offer a version number, since it doesn't know which ones exist.
  await door.next({ path: own, status: 503, body: { error: 'Too many at once.' } });
  await door.next({ path: source, status: 503, body: { error: 'Back in a minute.' } });
  const page = await person('ana', '/agent/agent_pebble?tab=versions');
  await expect(page.getByText('Too many at once.')).toBeVisible();
  await expect(page.getByText('Back in a minute.')).toBeVisible();
  await expect(page.getByText(/aren't shared with you any more/)).toBeHidden();
  await expect(page.getByRole('button', { name: /^Publish version/ })).toBeHidden();

  await page.getByRole('tab', { name: 'Memory' }).click();
  await page.getByRole('tab', { name: 'Versions' }).click();
  // Now the list has loaded and is empty, so 1 is known to be the next number.
  await expect(page.getByRole('button', { name: 'Publish version 1' })).toBeVisible();
  await press(page, 'Use this version: version 3');
  await expect(page.getByText('Pebble now uses version 3')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Use this version: version 3' })).toBeHidden();

  // A 403 is the server's word that the source is closed, and only this brings up the sentence
  // about sharing.
  await door.next({ path: source, status: 403, body: { error: 'Not for you.' } });
  await page.getByRole('tab', { name: 'Memory' }).click();
  await page.getByRole('tab', { name: 'Versions' }).click();
  await expect(page.getByText(/aren't shared with you any more/)).toBeVisible();
});

test('tools that were chosen and not saved are asked about from every tab, and given up with the rest', async ({
  person,
}) => {
  const page = await person('ana', '/agents');
  const tab = (name: string) => page.getByRole('tab', { name });
  const leave = () => page.getByRole('button', { name: 'Back', exact: true }).click();
  const tool = page.getByRole('checkbox', { name: 'Search messages' });
  const question = page.getByRole('alertdialog', { name: 'Leave without saving?' });
  // Goes in from the list of agents, so that "Back" has a place to return to and the page isn't
  // loaded afresh in between.
  const open = async () => {
    await press(page, /^Scout/);
    await tab('Tools').click();
  };

  await open();
  await tool.click();
  await tab('Memory').click();
  // Left from Memory, where neither the changed tool nor the bar is in sight. The question has to
  // come nevertheless.
  await leave();
  await question.getByRole('button', { name: 'Discard' }).click();
  await open();
  // Discarding cleared the draft as well; had it been kept, the tool would still be unchecked
  // here.
  await expect(tool).toBeChecked();
  await leave();
  // With nothing unsaved, "Back" leaves at once and no question stands in the way.
  await expect(tool).toBeHidden();
});
