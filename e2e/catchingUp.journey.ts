import { expect, test } from './test';

test('whoever reads far up stays there when the connection comes back', async ({ person, door }) => {
  const post = (body: string) => door.as('ben', 'POST', '/api/rooms/room_general/messages', { body });
  const { id } = await post('The message in a bottle');
  for (let wave = 1; wave <= 100; wave += 1) await post(`Wave ${wave}`);
  const page = await person('ana', `/room/room_general?message=${id}`);
  const bottle = page.getByText('The message in a bottle');
  await expect(bottle).toBeInViewport();
  // Until it doesn't stand out any more: so long the list looks for it by itself.
  await page.waitForTimeout(4500);

  await door.call('sockets', { drop: true, refuse: true });
  await expect(page.getByText("You're offline.")).toBeVisible();
  await post('Written while you were away');
  await door.call('sockets', { refuse: false });
  await page.getByText("You're offline.").click();
  await expect(page.getByText(/You're offline|Reconnecting/)).toHaveCount(0);
  await page.waitForTimeout(1000);
  await expect(bottle).toBeInViewport();
});
