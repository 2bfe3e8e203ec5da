/*
 * Six-digit hex colours become rgba in either letter case; short hex, eight-digit hex and names
 * come back unchanged.
 */
import { withAlpha } from './animations';

test.each([
  ['#C6E84B', 0.4, 'rgba(198, 232, 75, 0.4)'],
  ['#c6e84b', 0, 'rgba(198, 232, 75, 0)'],
  ['#000000', 1, 'rgba(0, 0, 0, 1)'],
  ['#FFF', 0.4, '#FFF'],
  ['#C6E84B80', 0.4, '#C6E84B80'],
  ['transparent', 0.4, 'transparent'],
])('%s at %d', (colour, opacity, expected) => expect(withAlpha(colour, opacity)).toBe(expected));
