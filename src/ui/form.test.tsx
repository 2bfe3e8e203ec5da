/*
 * Checks how typed text and forms outlive the screen that shows them, how a send under way holds
 * back a second one, and when a save waits because somebody else has changed the record. Hooks are
 * unmounted and opened again under the same place to play leaving and coming back. What is written
 * lives outside the hooks, so tests take a place of their own or leave it empty for the next.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ApiError } from '#/core/server/request';
import { readPref } from '#/core/session/preferences';
import { inside } from '#/core/workspace/testing';
import { readDraft, readForm, writeDraft, writeForm } from '#/core/written/stored';
import { forgetWritten } from '#/core/written/written';
import { leaveNext, useForm, useSubmit, useTyped } from './form';

const server = 'https://atlas.example';
/**
 * Server, workspace and user become part of the key that a text is stored under, as the last test
 * spells out.
 */
const wrapper = inside({
  account: { server, userId: 'ana' },
  me: { id: 'ana' },
  state: { workspace: { id: 'w1' } },
});

afterEach(() => jest.restoreAllMocks());

const openComment = () => renderHook(() => useTyped('task:oars:comment'), { wrapper });

test('a comment is there again on coming back, and while it is on its way it is not sent once more', async () => {
  const first = openComment();
  act(() => first.result.current.change('With which oil? '));
  first.unmount();

  const second = openComment();
  let accept = () => {};
  const post = jest.fn(() => new Promise<void>((resolve) => (accept = resolve)));
  // Not awaited, since the post stays open until `accept` is called.
  await act(async () => void second.result.current.send(post));
  second.unmount();

  const { result } = openComment();
  expect(result.current).toMatchObject({ trimmed: 'With which oil?', busy: true });
  await act(async () => void result.current.send(post));
  // Two hooks sent, but only one post went out: being busy belongs to the place, not to the
  // component. The text goes out trimmed.
  expect(post.mock.calls).toEqual([['With which oil?']]);
  await act(async () => accept());
  expect(result.current).toMatchObject({ text: '', busy: false });
});

test('what is typed while a text is on its way stays, and so does one that was refused', async () => {
  const { result } = openComment();
  act(() => result.current.change('Oil them'));
  // The refusal must not reach the caller, or the awaited act would fail the test.
  await act(() => result.current.send(() => Promise.reject(new Error('Refused.'))));
  expect(result.current.text).toBe('Oil them');

  // The field changes while the send runs, so its end may not empty it.
  await act(() => result.current.send(async () => result.current.change('Oil them, then wait')));
  expect(result.current.text).toBe('Oil them, then wait');
  act(() => result.current.clear());
});

// Only what was added is taken off the front, along with the spaces after it; a space at the end
// stays. 'Bread' doesn't begin with 'Milk' and is left whole.
test.each([
  ['Milk', ''],
  ['MilkEggs', 'Eggs'],
  ['Milk  eggs ', 'eggs '],
  ['Bread', 'Bread'],
])('where Milk is added while the field comes to say %s, the next one is %s', async (typed, next) => {
  const { result } = renderHook(() => useTyped('new to-do'), { wrapper });
  act(() => result.current.change('Milk'));
  await act(() =>
    result.current.send(async (added) => {
      result.current.change(typed);
      leaveNext(result.current.form, added);
    }),
  );
  expect(result.current.text).toBe(next);
  act(() => result.current.clear());
});

test('a text that somebody else has changed meanwhile is replaced only on the second press', async () => {
  const problem = jest.fn();
  const save = jest.fn(async () => {});
  const open = (notes: string) =>
    renderHook(
      (now: { notes: string }) => {
        const form = useForm('task:oars:description', { notes: now.notes, label: 'x' }, { edits: true });
        return { form, ...useSubmit(form, problem) };
      },
      { wrapper, initialProps: { notes } },
    );
  const first = open('Sand');
  act(() => first.result.current.form.set({ notes: 'Sand and oil' }));
  first.unmount();

  // The draft began from 'Sand', but the record now says something else. That difference is what
  // holds back the first save.
  const { result, rerender } = open('Sand, says Ben');
  expect(result.current.form).toMatchObject({ resumed: true, fields: { notes: 'Sand and oil' } });
  await act(() => result.current.run(save));
  expect(problem).toHaveBeenLastCalledWith(expect.stringMatching(/^Somebody else has changed this/));
  // Comes right after the warning, as a double tap would, and so doesn't count as consent. Only
  // the press after the clock has moved two seconds saves.
  await act(() => result.current.run(save));
  expect(save).not.toHaveBeenCalled();
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 2000);
  await act(() => result.current.run(save));
  expect(save).toHaveBeenCalledTimes(1);

  // From here on the form shows what the record says.
  rerender({ notes: 'Sand and oil twice' });
  expect(result.current.form).toMatchObject({ resumed: false, fields: { notes: 'Sand and oil twice' } });
});

test('what somebody else has changed beside it is shown first, and a double tap saves nothing over it', async () => {
  const save = jest.fn(async () => {});
  const now = { text: 'Post in #release', end: null };
  // The look brings a function, and only calling that gives the present fields. The form can thus
  // drop an answer without showing it.
  const latest = async () => () => now;
  const { result, rerender } = renderHook(
    (now: { text: string; end: string | null }) => {
      const form = useForm('agent:scout:grant:post', now, { edits: true, latest });
      return { form, ...useSubmit(form, () => {}) };
    },
    { wrapper, initialProps: { text: 'Post in every room', end: null } },
  );
  // Only `end` is the person's change; `text` is what differs on the server, and it still holds
  // the save back.
  act(() => result.current.form.set({ end: 'Friday' }));
  await act(() => result.current.run(save));
  rerender(now);
  await act(() => result.current.run(save));
  expect(save).not.toHaveBeenCalled();
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 2000);
  await act(() => result.current.run(save));
  expect(save).toHaveBeenCalledTimes(1);
});

test('a form goes out though the look before it is refused or hangs, and what that tells later shows nowhere', async () => {
  jest.useFakeTimers();
  const save = jest.fn(async () => {});
  const show = jest.fn(() => ({ notes: 'Sand, says Ben' }));
  let answer = (_: typeof show) => {};
  // The first look is refused with a 403; later ones hang until the test calls `answer`.
  const latest = jest
    .fn(() => new Promise<typeof show>((resolve) => (answer = resolve)))
    .mockRejectedValueOnce(new ApiError('Not yours.', 403));
  const { result } = renderHook(
    () => {
      const form = useForm('task:mast:description', { notes: 'Sand' }, { edits: true, latest });
      return { form, ...useSubmit(form) };
    },
    { wrapper },
  );
  act(() => result.current.form.set({ notes: 'Sand and oil' }));
  await act(() => result.current.run(save));
  expect(save).toHaveBeenCalledTimes(1);

  act(() => result.current.form.set({ notes: 'Sand and oil twice' }));
  await act(async () => void result.current.run(save));
  // Within these five seconds the form gives up waiting for the look and saves.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(save).toHaveBeenCalledTimes(2);
  await act(async () => answer(show));
  expect(show).not.toHaveBeenCalled();
  // Restoring the mocks after each test doesn't bring back the real timers.
  jest.useRealTimers();
});

test("one's own save that got no answer is nobody else's change", async () => {
  const problem = jest.fn();
  const save = jest.fn(async () => {});
  const { result, rerender } = renderHook(
    (now: { notes: string }) => {
      const form = useForm('task:boat:description', now, { edits: true });
      return { form, ...useSubmit(form, problem) };
    },
    { wrapper, initialProps: { notes: 'Sand' } },
  );
  act(() => result.current.form.set({ notes: 'Sand and oil' }));
  // Status 0 means that no answer came, so the save may have arrived all the same. The record then
  // shows 'Sand and oil', which is the person's own text and needs no warning.
  await act(() => result.current.run(() => Promise.reject(new ApiError('No connection.', 0))));
  act(() => result.current.form.set({ notes: 'Sand and oil twice' }));
  rerender({ notes: 'Sand and oil' });
  await act(() => result.current.run(save));
  expect(save).toHaveBeenCalled();
});

test('what gives rights begins anew with each opening, but not while it is being sent; typed words stay', async () => {
  const start = { scope: 'recent', brief: '' };
  const open = () =>
    renderHook(() => useForm('room:general:bring:scout', start, { anew: ['scope'] }), { wrapper });
  const first = open();
  act(() => first.result.current.set({ scope: 'all', brief: 'Compare hosts' }));
  first.unmount();

  const second = open();
  // `scope` is listed in `anew` and falls back to its start, which `lostChoices` reports; the
  // brief is plain text and stays.
  expect(second.result.current).toMatchObject({
    resumed: true,
    lostChoices: true,
    fields: { scope: 'recent', brief: 'Compare hosts' },
  });
  act(() => second.result.current.set({ scope: 'all' }));
  let refuse = () => {};
  const sent = new Promise((_, reject) => (refuse = () => reject(new Error('Refused.'))));
  // The send stays open, and its later refusal is caught here so that it doesn't count as an
  // unhandled rejection.
  act(() => void second.result.current.send(() => sent).catch(() => {}));
  second.unmount();

  const third = open();
  // While the form is on its way it has to show what is being sent, so the choice survives this
  // opening.
  expect(third.result.current).toMatchObject({ busy: true, lostChoices: false, fields: { scope: 'all' } });
  await act(async () => refuse());
  // The person may press again at once.
  expect(third.result.current).toMatchObject({ busy: false, fields: { scope: 'all' } });
  act(() => third.result.current.clear());
});

test('signing out leaves what somebody else has written on the phone', () => {
  // The parts are server, workspace, user and place. Signing out goes by server and user, so Ana's
  // texts go in both workspaces and Ben's stays.
  const written = ['w1|ben|general', 'w1|ana|general', 'w2|ana|general'].map((place) => `${server}|${place}`);
  for (const scope of written) writeDraft(scope, 'Half a thought');
  const form = `${server}|w1|ben|new project`;
  // `to` is what was typed, `from` what the field said before.
  writeForm(form, { name: { to: 'Boats', from: '' } });
  forgetWritten({ server, userId: 'ana' });
  expect(written.map(readDraft)).toEqual(['Half a thought', '', '']);
  expect(readForm(form)).toMatchObject({ name: { to: 'Boats' } });
});

test('signing out takes what was typed off the phone, for good', () => {
  jest.useFakeTimers();
  const first = openComment();
  // Kept from before the sign-out, to be called once the hook is gone.
  const { change } = first.result.current;
  act(() => change('Ask Ben'));
  act(() => forgetWritten({ server, userId: 'ana' }));
  first.unmount();
  // A refusal that comes only now puts the text back.
  change('Ask Ben');
  // Lets a delayed write happen before the store is looked at; otherwise the check could pass too
  // early.
  jest.runAllTimers();
  jest.useRealTimers();

  expect(readPref(`form:${server}|w1|ana|task:oars:comment`)).toBeFalsy();
  expect(openComment().result.current.text).toBe('');
});
