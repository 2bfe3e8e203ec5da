/*
 * Pins the texts that cross between client and page: which incoming ones are understood, the exact
 * form of outgoing ones, and which colours get through.
 */
import { initMessage, parseBridgeMessage, tokenMessage } from './messages';
import { themeFor } from './theme';

// A session that isn't a string becomes an empty one, while a missing `id` or `entity` rejects the
// whole message. `toString` is there because a plain property lookup would find it on any object.
test.each([
  ['{"wickloft":1,"type":"hello","session":7}', { type: 'hello' }],
  ['{"wickloft":1,"type":"token-request","id":"a","session":"s"}', { id: 'a', session: 's' }],
  ['{"wickloft":1,"type":"open-record","entity":"e","id":"r","session":1}', { entity: 'e', session: '' }],
  ['{"wickloft":"1","type":"hello"}', undefined],
  ['{"wickloft":1,"type":"token-request","session":"s"}', undefined],
  ['{"wickloft":1,"type":"open-record","id":"r"}', undefined],
  ['{"wickloft":1,"type":"toString"}', undefined],
  ['{"wickloft":1}', undefined],
  ['null', undefined],
  ['hello', undefined],
])('a page says %s', (text, message) => {
  if (message) expect(parseBridgeMessage(text)).toMatchObject(message);
  else expect(parseBridgeMessage(text)).toBeUndefined();
});

// Comparing whole strings catches a changed field order as well as an extra field: the member's
// `email` must not appear, and an undefined `context` leaves no trace.
test('pages find the fields in their order, and nothing besides', () => {
  const theme = { mode: 'dark', tokens: { bg: '#000000' } } as const;
  const member = { handle: 'ana', id: 'm', name: 'Ana', email: 'ana@harbor.example' };
  const start = {
    theme,
    viewer: member,
    app: { name: 'Tides', id: 'a' },
    env: 'live',
    apiBase: 'https://a.example',
  };
  expect(initMessage({ ...start, expiresAt: 'later', token: 't', session: 's' })).toBe(
    '{"wickloft":1,"type":"init","session":"s","token":"t","expiresAt":"later","apiBase":"https://a.example","env":"live",' +
      '"app":{"id":"a","name":"Tides"},"viewer":{"id":"m","name":"Ana","handle":"ana"},"theme":{"mode":"dark","tokens":{"bg":"#000000"}}}',
  );
  expect(tokenMessage('1', { error: 'No.' })).toBe('{"wickloft":1,"type":"token","id":"1","error":"No."}');
});

test('only plain colours reach a page', () => {
  // Only `a` and `b` survive: `a` is trimmed first, `#12` has fewer than three digits, and
  // `#fff;}` goes on after the colour.
  const colours = {
    a: ' #FFF ',
    b: 'rgba(1, 2, 3, 50%)',
    c: 'red',
    d: 'hsl(1 2% 3%)',
    e: '#12',
    f: '#fff;}',
  };
  expect(themeFor('light', colours).tokens).toEqual({ a: '#FFF', b: 'rgba(1, 2, 3, 50%)' });
});
