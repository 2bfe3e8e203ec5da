/*
 * Checks what a screen reader is told about buttons, marks, sheets and rows that can be held. The
 * tests read the accessibility props of the rendered views, or send the action a screen reader
 * would send, because nothing of this shows on the screen.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { Button } from './controls/button';
import { Count, RoomGlyph } from './controls/marks';
import { RoomTitle } from './navBar';
import { Holding, Pressable } from './pressable';
import { Sheet } from './sheet';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

// Android keeps a description, such as "busy" or "Private room", until another text replaces it.

test('a button always has its text to replace "busy" with', () => {
  // The children are two pieces, a text and a number, and the label has to join them into one
  // text.
  render(<Button>Add {2}</Button>);
  expect(screen.getByRole('button').props.accessibilityLabel).toBe('Add 2');
});

test('a row that showed a private room takes another view for an open one', () => {
  render(<RoomGlyph locked />);
  // The first view found is the outermost. After the second render it must be gone, not merely
  // changed, so the test compares the instances themselves.
  const [glyph] = screen.UNSAFE_getAllByType(View);
  screen.rerender(<RoomGlyph />);
  expect(screen.UNSAFE_getAllByType(View)).not.toContain(glyph);
});

test('the "Close" behind a sheet closes it', () => {
  render(<Sheet onClose={() => {}} />);
  // The query includes hidden elements, as it would otherwise pass over whatever is kept from
  // screen readers.
  const [ground] = screen.getAllByLabelText('Close', { includeHiddenElements: true });
  // A phone takes the click away from what a keyboard skips.
  expect(ground?.props).toMatchObject({ accessible: true, focusable: true });
  expect(ground?.props.tabIndex).toBeUndefined();
});

test('what stands in a button is no stop of its own', () => {
  render(
    <Pressable role="button">
      <RoomTitle locked name="leads" />
      <Count n={2} label="2 unread" />
    </Pressable>,
  );
  // Each still has its label, which the button around it can use. Either false or no value at all
  // will do for `accessible`.
  for (const label of ['leads, private room', '2 unread']) {
    expect(screen.getByLabelText(label).props.accessible).toBeFalsy();
  }
});

/**
 * Sends the accessibility action named "hold", not a long press, so it reaches only what handles
 * that action.
 */
const hold = (name: string) =>
  fireEvent(screen.getByRole('button', { name }), 'accessibilityAction', {
    nativeEvent: { actionName: 'hold' },
  });

test('what holding does is offered to people who can only listen', () => {
  const events: string[] = [];
  const note = (event: string) => () => events.push(event);
  render(
    <>
      <Pressable role="button" aria-label="Row" holdLabel="Remove" onLongPress={note('row')} />
      <Pressable role="button" aria-label="Locked" disabled onLongPress={note('locked')} />
      <Holding onHold={note('message')}>
        <Pressable role="button" aria-label="Inside" />
        <Pressable role="button" aria-label="Reaction" onLongPress={note('reaction')} />
        <Pressable role="button" aria-label="Sent" disabled onLongPress={note('sent')} />
      </Holding>
    </>,
  );
  expect(screen.getByRole('button', { name: 'Row' }).props.accessibilityActions).toEqual([
    { name: 'hold', label: 'Remove' },
  ]);
  // "Inside" has no long press of its own, so holding it reaches the Holding around it. "Reaction"
  // has one, which runs instead of the outer one: the list would otherwise hold a second
  // "message".
  for (const name of ['Row', 'Inside', 'Reaction']) hold(name);
  expect(events).toEqual(['row', 'message', 'reaction']);
  // A disabled button offers no action, even though it was given something to do on a long press.
  expect(screen.getByRole('button', { name: 'Locked' }).props.accessibilityActions).toBeUndefined();
});
