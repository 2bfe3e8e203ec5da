/**
 * Checks that compareNames sorts a mixed list exactly as each language's own collator would. The
 * real constructor is kept here, as the test replaces it.
 */
const { Collator } = Intl;

afterEach(() => {
  Intl.Collator = Collator;
});

test.each(['en', 'sv', 'de', 'tr', 'cs'])(
  'plain names stand among all others where a phone in "%s" puts them',
  (language) => {
    const phone = new Collator(language);
    Intl.Collator = jest.fn(() => phone) as unknown as typeof Collator;
    const names = [
      'Zoe',
      'zoë',
      'zoe',
      'Zoe 2',
      'zoe-2',
      'Zoe2',
      'Éric',
      'eric b',
      'Eric',
      '10',
      '9',
      'An a',
      'ana',
      'Øle',
      'Åsa',
      'Izmir',
      'ibo',
      'İbiş',
      'chat',
      'hiring',
      'design',
      '🚢 ships',
    ];
    // The module makes its collator while it loads, so it must load after the mock is set.
    jest.isolateModules(() => {
      const { compareNames } = require('./collation') as typeof import('./collation');
      expect([...names].sort(compareNames)).toEqual([...names].sort(phone.compare));
    });
  },
);
