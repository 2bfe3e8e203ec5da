/*
 * Renders Markdown through the real reader and drawing code, then checks the visible text, the
 * taps, the colours and the depth of the tree. The browser is mocked, and one fixed set of members
 * and rooms is installed before the tests run. Most cases go through two helpers: one renders a
 * text inside a handlers provider, the other flattens the screen into a string.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { setMentionLookup } from '#/core/text/mentions';
import { openInApp } from '#/platform/browser';
import { light } from '#/ui/tokens';
import { codeLabel } from './codeBlock';
import { type MarkdownHandlers, MarkdownHandlersProvider } from './handlers';
import { Markdown } from './markdown';

// A tap on a link must not open anything here; the mock records the address instead.
jest.mock('#/platform/browser', () => ({ openInApp: jest.fn() }));

const people = new Map([
  ['ana', 'Ana Lee'],
  ['ben', 'Ben Ito'],
]);
// Module-wide state that the tests share: two people, one agent and one private room. Other names,
// such as "zoe", are unknown and stay plain text.
setMentionLookup({
  kind: (handle) => (people.has(handle) ? 'human' : handle === 'atlas' ? 'agent' : undefined),
  name: (handle) => people.get(handle),
  me: 'ana',
  room: (name) => (name === 'leads' ? { id: 'r1', name, private: true, joined: true } : undefined),
});

interface Drawn {
  children: (Drawn | string)[] | null;
}

/** All the text on screen, one line for each block. */
function drawn(): string {
  // An element without children has null here and adds no text, as with an icon.
  const text = (node: Drawn | string): string =>
    typeof node === 'string' ? node : (node.children ?? []).map(text).join('');
  // The root is the view around the whole text, so its direct children are the blocks.
  const blocks = (screen.toJSON() as unknown as Drawn).children ?? [];
  // Joiners are dropped and special spaces become plain ones, while line breaks stay. That is why
  // the expected strings hold doubled spaces: in "in  🔒leads " one comes from the message and the
  // other from the chip's edge.
  return blocks
    .map(text)
    .join('\n')
    .replaceAll('\u2060', '')
    .replaceAll(/[^\S\n]/g, ' ');
}

const draw = (text: string, handlers: MarkdownHandlers = {}, props = {}) =>
  render(
    <MarkdownHandlersProvider value={handlers}>
      <Markdown text={text} {...props} />
    </MarkdownHandlersProvider>,
  );

test.each([
  ['nothing for blank lines', '\n \n', ''],
  ['a line break as one', 'one\ntwo', 'one\ntwo'],
  ['HTML as it was written', '<b>x</b> &amp;lt; &lt;i&gt;', '<b>x</b> &lt; <i>'],
  ['people by name, agents by handle, nobody as text', '@ben @atlas @zoe', ' @Ben Ito  @atlas  @zoe'],
  ['a link to a person as that person', '[boss](member:BEN)', ' Ben Ito '],
  ['a link to an agent as its words', '[*it*](member:atlas)', 'it'],
  ['a picture as its description', '![a cat](https://x.io/c.png)', 'a cat'],
  ['a picture without one as its address', '![](https://x.io/c.png)', 'https://x.io/c.png'],
  ['numbers from where the list starts', '3. a\n4. b', '3.a4.b'],
  ['boxes in place of numbers', '1. [x] a\n\n2. [ ] b', '☑a☐b'],
  ['a custom emoji that nobody made', 'go :ship-it:', 'go :ship-it:'],
  ['a private room', 'in #leads', 'in  🔒leads '],
  ['everyone only where the message calls them', '@room', '@room'],
])('draws %s', (_, text, expected) => {
  draw(text);
  expect(drawn()).toBe(expected);
});

test('a message that calls everyone says so', () => {
  draw('@here', {}, { roomMention: true });
  expect(screen.getByLabelText('@here: notifies everyone in this room')).toBeTruthy();
});

test('taps go to the nearest handlers, and links that nobody takes to the browser', () => {
  // Answering false leaves the link to the browser, so one text can test all three kinds of tap.
  const handlers = { onLink: jest.fn(() => false), onMention: jest.fn(), onRoom: jest.fn() };
  draw('@ben #leads [site](https://x.io/?a=1&amp;b=2)', handlers);
  fireEvent.press(screen.getByText(/@Ben Ito/));
  fireEvent.press(screen.getByLabelText('Private room leads'));
  fireEvent.press(screen.getByText('site'));
  expect(handlers.onMention).toHaveBeenCalledWith('ben');
  expect(handlers.onRoom).toHaveBeenCalledWith('r1');
  expect(openInApp).toHaveBeenCalledWith('https://x.io/?a=1&b=2');

  // The first half has already opened an address; without this the last check would fail.
  jest.mocked(openInApp).mockClear();
  draw('[page](/knowledge/1)', { onLink: () => true });
  fireEvent.press(screen.getByText('page'));
  expect(openInApp).not.toHaveBeenCalled();
});

test('a quote is muted, but not its bold words', () => {
  draw('> quiet **loud**');
  // The style is a nested list, and flattening it gives the colour that wins.
  const colour = (text: string | RegExp) => StyleSheet.flatten(screen.getByText(text).props.style).color;
  expect(colour(/quiet/)).toBe(light.textMuted);
  expect(colour('loud')).toBe(light.textStrong);
});

test('text nested without end stays text', () => {
  // Far more levels than the tree may have. The second paragraph also overlaps its marks, so that
  // emphasis closes in the wrong order.
  const deep = 400;
  draw(`${'>'.repeat(deep)} bottom\n\n${'*a **b '.repeat(deep)}${'c** d* '.repeat(deep)}`);
  // Strings count as 0 and an element as one more than its deepest child; the 0 covers an element
  // without children.
  const depth = (node: Drawn | string): number =>
    typeof node === 'string' ? 0 : 1 + Math.max(0, ...(node.children ?? []).map(depth));
  expect(depth(screen.toJSON() as unknown as Drawn)).toBeLessThan(60);
  expect(drawn()).toContain('bottom');
});

// "constructor" is here because a lookup in a plain object would find the inherited member instead
// of falling back to the word.
test.each([
  ['JSON', 'JSON'],
  ['sh title="x"', 'Shell'],
  ['Zig', 'Zig'],
  ['constructor', 'constructor'],
  ['', ''],
  [undefined, ''],
])('code fenced as %j is called %j', (info, label) => expect(codeLabel(info)).toBe(label));
