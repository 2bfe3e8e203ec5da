import { createPageVisits } from './pageVisits';

const PAGE = 'https://team.example/app-view/k/index.html';

test('tells another page from another place in the same one', () => {
  const visits = createPageVisits(PAGE);
  expect(visits.begin(PAGE, true)).toBe(true);
  // The page's script changes the address before the page has loaded in full.
  expect(visits.begin(`${PAGE}#/home`, true)).toBe(false);
  visits.end();
  expect(visits.begin(`${PAGE}#/more`, false)).toBe(false);
  expect(visits.begin('https://team.example/more', false)).toBe(false);
  expect(visits.senderOf('https://team.example')).toBe(PAGE);
  // Loaded anew.
  expect(visits.begin(`${PAGE}#/more`, true)).toBe(true);
  // A link that was followed before the page was there in full.
  const next = PAGE.replace('index', 'next');
  visits.allow(next);
  expect(visits.begin(next, true)).toBe(true);
});

test.each([
  ['https://team.example', PAGE],
  [`${PAGE}#/home`, PAGE],
  ['https://team.example.evil.example', 'https://team.example.evil.example'],
  ['http://team.example', 'http://team.example'],
  ['null', 'null'],
])('a message from %s', (told, sender) => {
  expect(createPageVisits(PAGE).senderOf(told)).toBe(sender);
});
