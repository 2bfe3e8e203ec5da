/*
 * Plays out polls between Ana and Ben in open pages and through calls to the server made in a
 * person's name. The first journey keeps two pages on one room, so that what one person does has
 * to show up for the other without a reload. The others check what an anonymous poll gives away
 * and that a repeated attempt to post leaves a single poll. Canned refusals and lost answers are
 * set up just before the press that is to meet them.
 */
import { loseAnswer, press } from './steps';
import { expect, test } from './test';

test('a team votes, changes its mind, adds an answer, and whoever asked closes and reopens the poll', async ({
  person,
  door,
}) => {
  const { id } = await door.as('ben', 'POST', '/api/rooms/room_general/polls', {
    question: 'Which cake?',
    options: ['Lemon', 'Carrot', 'None'],
    allowAdding: true,
  });
  const [ana, ben] = [await person('ana', '/room/room_general'), await person('ben', '/room/room_general')];
  const answer = (name: string | RegExp) => ({ name });
  // The accessible name carries the count, so finding a radio by its full name also checks its
  // votes.
  await ana.getByRole('radio', answer('Lemon, 0 votes')).click();
  await expect(ben.getByRole('radio', answer('Lemon, 1 vote'))).toBeVisible();
  await expect(ana.getByText('1 vote · tap your answer again to take your vote back')).toBeVisible();

  const refusal = { status: 409, body: { error: 'The cake is a surprise now.' } };
  // This refusal is meant for Ana's next vote, so it has to be in place before she taps Carrot.
  await door.next({ method: 'POST', path: `/api/polls/${id}/vote`, ...refusal });
  await ana.getByRole('radio', answer(/^Carrot/)).click();
  await expect(ana.getByText('The cake is a surprise now.')).toBeVisible();
  // The refused change leaves her earlier vote standing: Lemon is still checked and still has one
  // vote.
  await expect(ana.getByRole('radio', answer('Lemon, 1 vote, your answer'))).toBeChecked();

  await press(ana, 'Add an answer');
  await ana.getByRole('textbox', answer('Add an answer')).fill('Cheese');
  await ana.keyboard.press('Enter');
  await press(ben, 'Take out None');
  // Three answers to begin with, plus Cheese, minus None, makes three again.
  await expect(ana.getByRole('radio')).toHaveCount(3);
  await ben.getByRole('radio', answer(/^Cheese/)).click();

  await press(ben, 'Close poll');
  // The two votes are Ana's for Lemon and Ben's for Cheese.
  await expect(ana.getByText('2 votes · closed by Ben')).toBeVisible();
  await expect(ana.getByRole('radio', answer(/^Carrot/))).toBeDisabled();
  await press(ben, 'Reopen');
  // Lemon is still Ana's answer after the reopening, so tapping it takes her vote back and its
  // count falls from 1 to 0.
  await ana.getByRole('radio', answer(/^Lemon/)).click();
  await expect(ben.getByRole('radio', answer('Lemon, 0 votes'))).toBeVisible();
});

test('an anonymous poll names nobody, and still shows a person their own answers', async ({
  person,
  door,
}) => {
  const { id, poll } = await door.as('ben', 'POST', '/api/rooms/room_general/polls', {
    question: 'Who broke the lift?',
    options: ['Me', 'Somebody else'],
    multiple: true,
    anonymous: true,
  });
  // Ana's first vote is cast before her page opens, so the page has to learn from the server that
  // it is hers.
  await door.as('ana', 'POST', `/api/polls/${id}/vote`, { option: poll.options[0].id, selected: true });
  const ana = await person('ana', '/room/room_general');
  await ana.getByRole('checkbox', { name: 'Somebody else, 0 votes' }).click();
  for (const name of ['Me, 1 vote, your answer', 'Somebody else, 1 vote, your answer']) {
    await expect(ana.getByRole('checkbox', { name })).toBeChecked();
  }
  const messages: object[] = await door.as('ben', 'GET', '/api/rooms/room_general/messages');
  const [last] = messages.slice(-1);
  // Voters counts people, not votes: Ana chose both answers and counts once. The lists of voters
  // come back empty even to Ben, who asked.
  expect(last).toMatchObject({ poll: { voters: 1, options: [{ voterIds: [] }, { voterIds: [] }] } });
});

test('a poll is posted once, though the answer to the first try got lost', async ({ person, door }) => {
  const page = await person('ana', '/room/room_design');
  await press(page, 'Add to your message');
  await press(page, /^Create a poll/);
  await page.getByRole('textbox', { name: 'Question' }).fill('Which blue?');
  await page.getByRole('textbox', { name: 'Answer 1' }).fill('Sea');
  await page.getByRole('textbox', { name: 'Answer 2' }).fill('Sky');
  // The loss has to be arranged before the press, or the first answer could still get through.
  await loseAnswer(page, /\/api\/rooms\/room_design\/polls$/);
  await press(page, 'Post poll');
  await expect(page.getByRole('dialog')).toBeHidden();
  const messages: { poll?: { question: string } }[] = await door.as(
    'ana',
    'GET',
    '/api/rooms/room_design/messages',
  );
  // The sheet has closed, so the phone takes the poll as posted; the server's own list shows
  // whether a second try made another.
  expect(messages.filter(({ poll }) => poll?.question === 'Which blue?')).toHaveLength(1);
});
