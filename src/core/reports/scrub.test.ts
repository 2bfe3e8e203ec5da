/*
 * Pins what scrub replaces and what it leaves alone, and that a long text costs it little time.
 */
import { scrub } from './scrub';

/**
 * Cut to length because each repeat adds two characters: run(31) keeps 31 of 62, one short of a
 * token.
 */
const run = (length: number) => 'a1'.repeat(length).slice(0, length);

test.each([
  ['GET https://harbor.example/api/me?x=1 failed', 'GET [address] failed'],
  ['opened (HTTP://harbor.example/plan.pdf) twice', 'opened ([address]) twice'],
  [`Bearer  ${run(40)} refused`, '[token] refused'],
  [`token=${run(32)}`, 'token=[token]'],
  [`token=${run(31)}`, `token=${run(31)}`],
  ['to ExponentPushToken[abc-DEF_1]!', 'to [token]!'],
  [`to ExpoPushToken[${run(40)}]!`, 'to [token]!'],
  ['/data/photos/Holiday 1.JPG is gone', '/data/photos/Holiday [file] is gone'],
  ['notes.final.docx, notes.pdfx and sum.md5', '[file], notes.pdfx and sum.md5'],
])('%s', (text, expected) => expect(scrub(text)).toBe(expected));

// 200,000 characters, where a fresh try at each one would take quadratic time.
test('reads a long text without blanks at once', () => {
  const began = Date.now();
  scrub('a.b,'.repeat(50_000));
  expect(Date.now() - began).toBeLessThan(1000);
});
