/*
 * Checks that a repeated openConversation pushes one screen until the address differs or goBack
 * has run. Since canGoBack answers true, goBack takes router.back and doesn't replace the screen
 * with home.
 */
import { router } from 'expo-router';
import { goBack, openConversation } from './navigation';

jest.mock('expo-router', () => ({
  router: { push: jest.fn(), back: jest.fn(), canGoBack: () => true },
}));

test('a double tap opens a conversation once, and whoever went back opens it again', () => {
  openConversation('general');
  openConversation('general');
  expect(router.push).toHaveBeenCalledTimes(1);
  openConversation('general', { message: 'm1' });
  expect(router.push).toHaveBeenCalledTimes(2);
  goBack();
  openConversation('general', { message: 'm1' });
  expect(router.push).toHaveBeenCalledTimes(3);
});
