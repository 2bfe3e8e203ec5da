/*
 * Plays a busy phone that delivers typing and a press in one go, and checks what a small form then
 * sends. The form's callback is built from the text of its last render, so a press that ran at
 * once would send old text.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Button } from './controls/button';
import { Input } from './controls/input';

function Note({ onSend }: { onSend: (text: string) => void }) {
  const [text, setText] = useState('');
  const send = () => onSend(text);
  return (
    <>
      <Input aria-label="Note" value={text} onChangeText={setText} onSubmitEditing={send} />
      <Button disabled={!text} onPress={send}>
        Send
      </Button>
    </>
  );
}

const pressButton = () => fireEvent.press(screen.getByRole('button'));
const pressReturn = () => fireEvent(screen.getByLabelText('Note'), 'submitEditing');

test.each([
  ['a button sends the last letters too', pressButton, 'High tide at 10', ['High tide at 10']],
  ['so does the return key', pressReturn, 'High tide at 10', ['High tide at 10']],
  ['a button sends nothing that was emptied', pressButton, '', []],
])('pressed before what was typed is drawn, %s', async (_, press, typed, expected) => {
  jest.useFakeTimers();
  const sent: string[] = [];
  render(<Note onSend={(text) => sent.push(text)} />);
  const type = (text: string) => {
    fireEvent(screen.getByLabelText('Note'), 'change', {});
    fireEvent.changeText(screen.getByLabelText('Note'), text);
  };
  // Drawn before the press, so a callback that is out of date would send "High tide at 1", without
  // the 0.
  await act(async () => type('High tide at 1'));
  // A busy phone hands over the last letters and the press together.
  await act(async () => {
    type(typed);
    // While a finger is down, the letters aren't drawn at once.
    await null;
    press();
  });
  // A press held back waits in a timer, which fake timers run only here. By then the emptied field
  // has disabled its button, so nothing is sent.
  act(() => jest.runAllTimers());
  expect(sent).toEqual(expected);
  jest.useRealTimers();
});
