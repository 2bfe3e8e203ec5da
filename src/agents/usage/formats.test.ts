import { formatUsd } from './formats';

test.each([
  [null, '—'],
  [0, '$0.00'],
  [0.0004, '<$0.001'],
  [0.001, '$0.001'],
  [0.01, '$0.01'],
  [999.99, '$999.99'],
  [1234.56, '$1,235'],
])('%p dollars read as %s', (value, text) => {
  expect(formatUsd(value)).toBe(text);
});
