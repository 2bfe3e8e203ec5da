/*
 * Tests InlineText the way a person meets it: text is typed, the record changes underneath, and
 * the field is left by blur, for another screen, by unmounting or by closing the keyboard. `edit`
 * renders one field and returns the moves that the tests are written in. Typed text outlives the
 * component under its `keep` key, so it has to be forgotten before each test, or it would turn up
 * in the next one.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useIsFocused } from 'expo-router';
import { KeyboardEvents } from 'react-native-keyboard-controller';
import { inside } from '#/core/workspace/testing';
import { forgetWritten } from '#/core/written/written';
import { InlineText } from './inlineText';

jest.mock('expo-router', () => ({ useIsFocused: jest.fn() }));

const account = { server: 'https://atlas.example', userId: 'ana' };
const wrapper = inside({ account, me: { id: 'ana' }, state: { workspace: { id: 'w1' } } });

beforeEach(() => {
  jest.mocked(useIsFocused).mockReturnValue(true);
  forgetWritten(account);
});

/**
 * The default holds only when no argument is given: `edit({})` renders a field without `oneLine`,
 * which the tests of longer texts rely on.
 */
function edit(props: { required?: boolean; oneLine?: boolean } = { oneLine: true }) {
  const save = jest.fn(async (_: string) => {});
  const field = (value: string) => (
    <InlineText keep="task:boat:title" label="Title" value={value} onSave={save} {...props} />
  );
  const { rerender, unmount } = render(field('Boat'), { wrapper });
  const box = () => screen.getByLabelText('Title');
  return {
    save,
    unmount,
    text: () => box().props.value,
    show: (value: string) => rerender(field(value)),
    type: (text: string) => fireEvent.changeText(box(), text),
    leave: () => act(async () => fireEvent(box(), 'blur')),
  };
}

test('a title is saved once it is left, and follows the record until somebody types', async () => {
  const { save, text, show, type, leave } = edit();
  show('Ferry');
  expect(text()).toBe('Ferry');
  await leave();
  // Differs from the record only by the spaces around it, so there is nothing to save.
  type(' Ferry ');
  await leave();
  expect(save).not.toHaveBeenCalled();
  type('Night ferry ');
  show('Somebody else’s');
  expect(text()).toBe('Night ferry ');
  await leave();
  expect(save.mock.calls).toEqual([['Night ferry']]);
});

test('a refused text stays, and is sent again the next time unless somebody else was faster', async () => {
  const { save, text, show, type, leave } = edit();
  save.mockRejectedValueOnce(new Error('No.'));
  type('Ferry');
  await leave();
  expect(text()).toBe('Ferry');
  save.mockRejectedValueOnce(new Error('No.'));
  await leave();
  expect(save).toHaveBeenCalledTimes(2);
  // The record has moved on since "Ferry" was typed, so leaving the field no longer sends it. Only
  // newly typed text is sent after that.
  show('Night boat');
  await leave();
  expect(save).toHaveBeenCalledTimes(2);
  type('Night ferry');
  await leave();
  expect(save).toHaveBeenLastCalledWith('Night ferry');
});

test('what is typed while the last text is on its way stays', async () => {
  const { save, text, show, type, leave } = edit();
  // Holds the first save open until the test calls `accept`, so that typing can happen in between.
  let accept = () => {};
  save.mockReturnValueOnce(new Promise((resolve) => (accept = resolve)));
  type('Ferry');
  await leave();
  show('Ferry');
  type('Ferry at night');
  // The first save ends only now, and must not take the newer text away with it.
  await act(async () => accept());
  expect(text()).toBe('Ferry at night');
  await leave();
  expect(save).toHaveBeenLastCalledWith('Ferry at night');
});

test('an emptied title comes back', async () => {
  const { save, text, type, leave } = edit({ required: true, oneLine: true });
  type('  ');
  await leave();
  expect(text()).toBe('Boat');
  expect(save).not.toHaveBeenCalled();
});

test('going back or on to another screen saves what is typed', async () => {
  const covered = edit();
  covered.type('Ferry');
  // The mock doesn't make the field render again by itself. Showing the same value once more does,
  // and the field then finds that it has lost the focus.
  jest.mocked(useIsFocused).mockReturnValue(false);
  await act(async () => covered.show('Boat'));
  expect(covered.save).toHaveBeenCalledWith('Ferry');
  covered.unmount();
  expect(covered.save).toHaveBeenCalledTimes(1);

  const left = edit();
  left.type('Ferry');
  left.unmount();
  expect(left.save).toHaveBeenCalledWith('Ferry');
});

test('closing the keyboard saves what is typed, and nothing a second time', async () => {
  const { save, type } = edit({});
  const closeKeyboard = () =>
    act(async () => {
      // No keyboard closes in a test, so the listeners are taken from the recorded calls of the
      // mock and called by hand.
      for (const [name, hear] of jest.mocked(KeyboardEvents.addListener).mock.calls) {
        if (name === 'keyboardDidHide') (hear as () => void)();
      }
    });
  // The save is refused, yet closing the keyboard again doesn't repeat it. Leaving a field does
  // send a refused text again, as an earlier test shows.
  save.mockRejectedValueOnce(new Error('No.'));
  type('Ferry');
  await closeKeyboard();
  await closeKeyboard();
  expect(save.mock.calls).toEqual([['Ferry']]);
});

test('a long text replaces what somebody else saved meanwhile only when the person says so', async () => {
  const { save, show, type, leave, unmount } = edit({});
  type('A ferry');
  show('A barge');
  await leave();
  unmount();
  expect(save).not.toHaveBeenCalled();

  // A new field with the same `keep` gets the unsaved text back, and the choice between the two
  // texts with it.
  const again = edit({});
  again.show('A barge');
  expect(again.text()).toBe('A ferry');
  expect(screen.getByText('A barge')).toBeVisible();
  await act(async () => fireEvent.press(screen.getByText('Save mine')));
  expect(again.save.mock.calls).toEqual([['A ferry']]);

  again.type('A tug');
  again.show('A raft');
  fireEvent.press(screen.getByText('Keep theirs'));
  expect(again.text()).toBe('A raft');
  // After "Keep theirs" nothing of the person's own is left to send, so the count stays at the one
  // save from before.
  await again.leave();
  expect(again.save).toHaveBeenCalledTimes(1);
});
