import { compareNames } from './collation';

test('plain names stand among all others where the phone itself puts them', () => {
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
  ];
  expect([...names].sort(compareNames)).toEqual([...names].sort(new Intl.Collator().compare));
});
