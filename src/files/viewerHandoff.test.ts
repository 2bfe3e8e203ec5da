/*
 * Checks that files handed to the viewer are given out only while the person who opened them is
 * signed in.
 */
import { accounts } from '#/core/session/accounts';
import { openViewer, viewerFiles } from './viewerHandoff';

// `openViewer` also opens a screen, and there is no navigation here to do so.
jest.mock('#/ui/navigation', () => ({ openScreen: () => {} }));

const SERVER = 'https://harbour.example';

const signIn = (userId: string) =>
  accounts.signedIn({ server: SERVER, userId, token: userId, name: userId, email: '' }, null);

test('the next person on the phone finds no file of the last one', () => {
  signIn('ana');
  const plan = {
    id: 'f1',
    name: 'plan.pdf',
    contentType: 'application/pdf',
    size: 1,
    url: 'https://files/f1',
  };
  openViewer([plan], plan);
  expect(viewerFiles().files).toHaveLength(1);

  accounts.remove(SERVER);
  expect(viewerFiles().files).toEqual([]);
  signIn('bo');
  expect(viewerFiles().files).toEqual([]);
});
