/*
 * Checks how readAppIcon reads names, tones and emoji.
 */
import { readAppIcon } from './icon';

// The "constructor" rows make sure that names which every object inherits don't pass for a glyph
// or a tone.
test.each([
  ['CHART:Pine', 'chart', 'pine'],
  ['chart:teal', 'chart', 'slate'],
  [' clock ', 'clock', 'ochre'],
  ['📊', 'chart', 'slate'],
  // An emoji takes no tone.
  ['📊:pine', 'dashboard', 'slate'],
  ['\u2611\uFE0F', 'checklist', 'pine'],
  ['\u2611', 'dashboard', 'slate'],
  ['\u{1F4CA}\uFE0F', 'chart', 'slate'],
  ['constructor', 'dashboard', 'slate'],
  ['map:constructor', 'map', 'olive'],
  [undefined, 'dashboard', 'slate'],
])('%s', (icon, glyph, tone) => expect(readAppIcon(icon)).toEqual({ glyph, tone }));
