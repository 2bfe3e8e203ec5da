/*
 * Makes one browser test for each entry of the table: Ana opens the address, the screen is given
 * time to load, and its layout is compared at two phone widths. The sheets named in the entry are
 * then opened one after another on the same page and compared in the same way. compareLayouts is
 * called once per test and hands back a function, which each check polls until it returns an empty
 * list.
 */
import { compareLayouts } from '../tools/phoneLayout/compare';
import { expect, test } from './test';

/** Screens, each with a text that shows once it has loaded, and the buttons that open its sheets. */
const SCREENS: [address: string, shows: string, ...sheets: string[]][] = [
  ['/home', 'Emi and Kemi', 'Harbor Studio, switch workspace', 'New message', 'Browse rooms'],
  ['/activity', 'Mark all read'],
  ['/agents', 'Understudy', 'New agent', 'Take it over: Pilot'],
  ['/you', 'Sign out', 'Set a status'],
  ['/room/room_general', 'the newspaper picture is out', 'Members', 'Pinned', 'Add a reaction'],
  ['/room/room_engineering', 'Gull Rock', 'Add to your message'],
  ['/room/room_support', 'Letters a day'],
  ['/room/room_support?message=msg_letter', 'Helpdesk'],
  ['/room/room_incidents', 'Open the roster'],
  ['/room/agent_ana-scout', 'Order the cake', 'Past conversations', 'Chat options'],
  ['/thread/msg_general-2?room=room_general', 'Norvik Line signed'],
  ['/agent/agent_scout', 'Remove Scout', 'Use in room'],
  ['/agent/agent_scout?tab=versions', 'Publish version 4'],
  ['/person/member_ben', 'Message Ben'],
  ['/members', 'Luca Rossi', 'More for Ben Okafor'],
  ['/invite', 'Send invites'],
  ['/work', 'Hand in the boat tickets', 'New task'],
  ['/todos/task_cake', 'Link a task', 'Due: No due date', 'Status: Done'],
  ['/automations', 'Soup of the day'],
  ['/automations/automation_sales', 'Run now'],
  ['/knowledge', 'Dogs on board', 'New page'],
  ['/knowledge/page_release', 'Facts', 'Page settings', 'History'],
  ['/files', 'quay-photo.png'],
  ['/meetings', 'Coming up'],
  ['/schedule-huddle', "Who's coming"],
  ['/apps', 'Tide board'],
  ['/connections', 'Letterbox', 'Grant to an agent'],
  ['/feeds', 'PagerDuty'],
  ['/bots', 'Thread replies'],
  ['/computers', 'Kemi’s PC'],
  ['/usage', 'Export these runs', 'Add a budget'],
  ['/archived', '#spring-offsite'],
  ['/workspace-settings', '12 people, 9 agents'],
];

for (const [address, shows, ...sheets] of SCREENS) {
  test(`phones lay out ${address} as browsers do`, async ({ person }) => {
    const page = await person('ana', address);
    const findDifferences = await compareLayouts(page);
    const check = async (what: string) => {
      // A soft expectation records its failure and lets the test go on, so one run reports both
      // widths and the remaining sheets instead of stopping at the first difference.
      for (const width of [320, 390]) {
        await page.setViewportSize({ width, height: 844 });
        // Compares again while there are differences: what still moves comes to rest meanwhile.
        await expect.soft.poll(findDifferences, `${what}, ${width} points wide`).toEqual([]);
      }
    };
    // The text may stand in hidden elements too, or more than once, so the first visible match is
    // enough.
    await expect(page.getByText(shows).filter({ visible: true }).first()).toBeVisible();
    await page.waitForLoadState('networkidle');
    await check(address);
    for (const name of sheets) {
      // The last check left the page 390 wide, so a sheet opens at that width and is then compared
      // at 320 first.
      await page.getByRole('button', { name }).first().click();
      await expect(page.getByRole('dialog')).toBeVisible();
      await check(name);
      await page.keyboard.press('Escape');
      // The next sheet has to wait for this one to go, since the visibility check above fails when
      // it finds two dialogs.
      await expect(page.getByRole('dialog')).toHaveCount(0);
    }
  });
}
