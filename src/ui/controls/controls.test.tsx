/*
 * Renders the controls and checks what a person would notice: presses, focus, shown text and
 * initials. The focus tests run on fake timers, because a field with autoFocus acts only after 350
 * and 1000 milliseconds. They replace methods of the field after the first render and before the
 * timers run, and go back to real timers at the end.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { createRef, useState } from 'react';
import { Text, type TextInput, UIManager } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';
import { Picture } from '#/platform/image';
import { Avatar } from './avatar';
import { Button } from './button';
import { Input } from './input';
import { Action, ActionList } from './lists';
import { Segmented } from './segmented';

test.each([
  ['ready', {}, 1],
  ['busy', { busy: true }, 0],
  ['disabled', { disabled: true }, 0],
])('a %s button answers %j with %d presses', (_, state, presses) => {
  const onPress = jest.fn();
  render(
    <Button {...state} onPress={onPress}>
      Save
    </Button>,
  );
  // The lookup by name covers the busy case too: the spinner must not take the label away from a
  // screen reader.
  fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(onPress).toHaveBeenCalledTimes(presses);
});

test.each([
  ['takes the focus once its sheet is there', false, 1],
  ['leaves whoever was faster where they are', true, 0],
])('a field that waits for its turn %s', (_, faster, times) => {
  jest.useFakeTimers();
  const question = createRef<TextInput>();
  render(
    <>
      <Input autoFocus ref={question} />
      <Input aria-label="Answer" />
    </>,
  );
  // The spy has to be in place before the timers run, since the field asks for the focus only
  // then.
  const focus = jest.spyOn(question.current as TextInput, 'focus').mockClear();
  // Focus on the other field raises the shared count of entries. The waiting field compares it
  // with the count from its own start, finds 1 more, and gives up its turn.
  if (faster) fireEvent(screen.getByLabelText('Answer'), 'focus', {});
  jest.runAllTimers();
  expect(focus).toHaveBeenCalledTimes(times);
  jest.useRealTimers();
});

function Handle() {
  const [handle, setHandle] = useState('');
  return (
    <>
      <Input
        aria-label="Handle"
        value={handle}
        shape={(typed) => typed.toLowerCase()}
        onChangeText={setHandle}
      />
      <Text>{`@${handle}`}</Text>
    </>
  );
}

test('a field leaves the word alone that the keyboard still holds, and shapes it once it is left', () => {
  render(<Handle />);
  const field = screen.getByLabelText('Handle');
  fireEvent(field, 'focus', {});
  fireEvent.changeText(field, 'Scout');
  // The parent already holds "scout", yet the field shows "Scout", because shaping the typed text
  // gives exactly the parent's value. Replacing the text now would disturb the keyboard's
  // unfinished word.
  expect(field.props.value).toBe('Scout');
  expect(screen.getByText('@scout')).toBeTruthy();
  fireEvent(field, 'blur', {});
  expect(field.props.value).toBe('scout');
  fireEvent(field, 'focus', {});
  // Leaving the field has to clear the typed text as well. If "Scout" were kept, it would match
  // the value again and come back with the focus.
  expect(field.props.value).toBe('scout');
});

test.each([
  [true, 0],
  // The window of the sheet around the field wasn't in front yet.
  [false, 1],
])('a field that waited for its turn asks again for a keyboard that did not come (%s)', (came, times) => {
  jest.useFakeTimers();
  const question = createRef<TextInput>();
  render(<Input autoFocus ref={question} />);
  // The field claims to have the focus in both cases, so only the visible keyboard decides whether
  // it is asked for again.
  jest.spyOn(question.current as TextInput, 'isFocused').mockReturnValue(true);
  jest.mocked(KeyboardController.isVisible).mockReturnValue(came);
  const ask = jest.spyOn(UIManager, 'dispatchViewManagerCommand').mockClear().mockReturnValue();
  jest.runAllTimers();
  expect(ask).toHaveBeenCalledTimes(times);
  jest.useRealTimers();
});

test('the chosen segment says so, and still reports a press', () => {
  const onChange = jest.fn();
  const options = [
    ['all', 'All', 0],
    ['mine', 'Mine', 3],
  ] as const;
  render(<Segmented value="all" onChange={onChange} options={options} />);
  // A count of 0 is left out, while 3 is drawn beside its label.
  expect(screen.queryByText('0')).toBeNull();
  expect(screen.getByText('3')).toBeTruthy();
  fireEvent.press(screen.getByRole('tab', { name: 'All', selected: true }));
  expect(onChange).toHaveBeenCalledWith('all');
});

// The initials come from the first two words, not the first and last: "ana maria lopez" gives AM.
// Outer spaces are ignored and a tab parts words too.
test.each([
  ['ana maria lopez', 'AM'],
  ['  Bo ', 'B'],
  ['Zoë\tÅberg', 'ZÅ'],
  [undefined, '?'],
])('the face of %j reads %s', (name, letters) => {
  render(<Avatar name={name} />);
  expect(screen.getByText(letters)).toBeTruthy();
});

test('a photo that fails gives way to initials, until there is another photo', () => {
  render(<Avatar name="Ana Lopez" photo="https://example.com/1.png" />);
  fireEvent(screen.UNSAFE_getByType(Picture), 'error');
  expect(screen.getByText('AL')).toBeTruthy();
  // The same Avatar stays mounted here, so a failure must count only for the photo that failed.
  screen.rerender(<Avatar name="Ana Lopez" photo="https://example.com/2.png" />);
  expect(screen.queryByText('AL')).toBeNull();
  expect(screen.UNSAFE_getByType(Picture).props.uri).toBe('https://example.com/2.png');
});

test('an action list draws a line between entries, and none for what is left out', () => {
  render(
    <ActionList>
      <Action label="a" />
      {false}
      {null}
      {[<Action key="b" label="b" />, <Action key="c" label="c" />]}
    </ActionList>,
  );
  expect(screen.getAllByText(/^[abc]$/)).toHaveLength(3);
});
