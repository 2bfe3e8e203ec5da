/*
 * Runs the page editor's hook against a small server held in memory, to check what a save does
 * when an earlier one got no answer. `startPage` sets up the page and the `network` switch that
 * decides what gets lost, and `openEditor` must come after it, since it loads the page through the
 * mocked `request`. The tests then compare the draft left in the editor with the page on the
 * server.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useLoaded } from '#/core/loaded';
import type { PageDetail } from '#/core/records/knowledge';
import { ApiError, request } from '#/core/server/request';
import { inside } from '#/core/workspace/testing';
import { useDraft } from './draft';

jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(),
}));

const wrapper = inside({
  account: { server: 'https://s', token: 't' },
  state: { workspace: { id: 'w1' } },
  me: { id: 'ana' },
});

/** A page whose server accepts edits only of the newest version, and whose answers may get lost. */
function startPage() {
  const page = { id: 'p', kind: 'topic', title: 'Tea', tags: [], body: '', version: 1, canEdit: true };
  const network = { loses: 'nothing' as 'nothing' | 'answers' | 'calls' };
  // Writes straight to the server's page and raises its version; called from a test, it is
  // somebody else's save.
  const save = (fields: object) => Object.assign(page, fields, { version: page.version + 1 });
  // The order matters: a lost call fails before the page is touched, a lost answer only after it
  // was saved. An outdated `baseVersion` is refused in between, so a 409 arrives even while
  // answers get lost.
  jest.mocked(request).mockImplementation(async (_server, _token, _workspace, method, _path, sent) => {
    // The page is copied because `save` changes it in place; otherwise the version that the editor
    // loaded would rise along with the server's.
    if (method === 'GET') return { page: { ...page }, index: page, pages: [] };
    const { baseVersion, ...fields } = sent as { baseVersion: number };
    const lost = new ApiError('No connection.', 0);
    if (network.loses === 'calls') throw lost;
    if (baseVersion !== page.version) throw new ApiError('Somebody was faster.', 409);
    save(fields);
    if (network.loses === 'answers') throw lost;
    return {};
  });
  return { page, network, save };
}

async function openEditor() {
  const load = async () => (await request('', '', '', 'GET', '')) as PageDetail;
  const { result } = renderHook(() => useDraft('p', useLoaded('p', load), true), { wrapper });
  // Lets the page load, upon which the editor opens by itself, as the `true` above asks.
  await act(async () => {});
  return {
    draft: () => result.current.draft,
    async save(body: string) {
      act(() => result.current.type({ body }));
      // A separate `act`, because `save` sends the draft of the render it belongs to:
      // `result.current` has to be read again after the typing.
      await act(() => result.current.save());
    },
  };
}

test("a page's own version is nobody else's, though the answer to its save got lost", async () => {
  const { page, network } = startPage();
  const editor = await openEditor();
  network.loses = 'answers';
  await editor.save('One');
  network.loses = 'calls';
  await editor.save('One, two');
  network.loses = 'nothing';
  // The server is at version 2 with "One", while the draft still starts from version 1 and lists
  // both earlier texts as unanswered. This save has to end as version 3 and not as a conflict.
  await editor.save('One, two, three');
  expect(editor.draft()).toBeNull();
  expect(page).toMatchObject({ body: 'One, two, three', version: 3 });

  const again = await openEditor();
  network.loses = 'answers';
  await again.save('Four');
  network.loses = 'nothing';
  // The server already has this text as version 4, so sending it again must close the draft
  // without making a version 5.
  await again.save('Four');
  expect(again.draft()).toBeNull();
  expect(page.version).toBe(4);
});

test('what somebody else made of it since is kept from being written over', async () => {
  const { page, network, save } = startPage();
  const editor = await openEditor();
  network.loses = 'answers';
  await editor.save('One');
  network.loses = 'nothing';
  // Version 2 was the editor's own lost save; this makes version 3, with a text that the editor
  // never sent.
  save({ body: 'One, and his' });
  await editor.save('One, two');
  expect(editor.draft()).toMatchObject({ body: 'One, two', conflict: 'Somebody was faster.' });
  expect(page.body).toBe('One, and his');
});
