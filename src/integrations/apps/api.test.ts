/*
 * Checks that a launch gives the address in its normal form.
 */
import { createAppsApi } from './api';

test('the address of a launched page reads as a web view will tell it', async () => {
  // Capitals in the host and the port 443, which `https` implies, both have to go.
  const answer = { url: 'https://Team.Example:443/app-view/k/index.html', env: 'live', number: 1 };
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(JSON.stringify(answer)));
  const { url } = await createAppsApi('https://team.example', null, null).launch('a');
  expect(url).toBe('https://team.example/app-view/k/index.html');
});
