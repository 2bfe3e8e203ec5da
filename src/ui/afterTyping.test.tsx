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
      <Button onPress={send}>Send</Button>
    </>
  );
}

test.each([
  ['button', () => fireEvent.press(screen.getByRole('button'))],
  ['return key', () => fireEvent(screen.getByLabelText('Note'), 'submitEditing')],
])('a %s that is pressed before the last letters are drawn sends them too', async (_, press) => {
  jest.useFakeTimers();
  const sent: string[] = [];
  render(<Note onSend={(text) => sent.push(text)} />);
  const type = (text: string) => {
    fireEvent(screen.getByLabelText('Note'), 'change', {});
    fireEvent.changeText(screen.getByLabelText('Note'), text);
  };
  await act(async () => type('High tide at 1'));
  // A busy phone hands them over together.
  await act(async () => {
    type('High tide at 10');
    press();
  });
  act(() => jest.runAllTimers());
  expect(sent).toEqual(['High tide at 10']);
  jest.useRealTimers();
});
