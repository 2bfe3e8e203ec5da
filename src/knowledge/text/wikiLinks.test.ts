/*
 * Follows wiki links from the typed brackets to the place they lead to. The same few pages serve
 * to turn links into Markdown, to find a page by name and, through the Markdown lexer, to prove
 * that a title survives the way there and back.
 */
import { lexMarkdown, type Tokens } from '#/core/text/markdown';
import { linkDestination, linkWikiLinks, resolveLink } from './wikiLinks';

/**
 * The first title equals the second page's slug once trimmed and in lower case, and two pages
 * share a title, so the order here decides results.
 */
const pages = [
  { slug: 'guide', title: 'Deploy-Guide ' },
  { slug: 'deploy-guide', title: 'Deploy guide' },
  { slug: 'a/b', title: 'Slashed' },
  { slug: 'ops', title: 'Slashed' },
];

// Null means that the text stays as it is. In "[[[a]]]" the target is "[a", the label drops its
// bracket, and the last "]" is left over.
test.each([
  ['[[ deploy GUIDE ]]', '[deploy GUIDE](#kb:deploy-guide)'],
  ['[[deploy guide|how we ship]]', '[how we ship](#kb:deploy-guide)'],
  ['[[deploy-guide]]', '[deploy-guide](#kb:deploy-guide)'],
  ['[[slashed]]', '[slashed](#kb:a%2Fb)'],
  ['[[Release plan]]', '[Release plan](#kb-new:Release%20plan)'],
  ['[[Plan (old)]]', '[Plan (old)](#kb-new:Plan%20(old))'],
  ['[[a|b|c]]', '[b|c](#kb-new:a)'],
  ['[[[a]]]', '[a](#kb-new:%5Ba)]'],
  ['[[a]b]] [[a\nb]] [[|a]] [[a|]]', null],
  ['`[[a]]` ``` [[a]]\n[[a]] ```', null],
  ['```\n[[ops]]', '```\n[ops](#kb:ops)'],
  ['[[a`b]] `c', null],
  ['[[\ud83d]]', '[\ud83d](#kb-new:%EF%BF%BD)'],
])('links %j', (text, linked) => {
  expect(linkWikiLinks(text, pages)).toBe(linked ?? text);
});

test.each([
  'Step 1) Deploy',
  'Left ( open',
  'Both ) and (',
  'Paired (once) (and',
  'Plan (old)',
  '100 % sure?',
])('a link to %j reaches it whole', (title) => {
  const [paragraph] = lexMarkdown(linkWikiLinks(`[[${title}]]`, pages)) as Tokens.Paragraph[];
  const [link, ...rest] = (paragraph as Tokens.Paragraph).tokens;
  expect(rest).toEqual([]);
  expect(linkDestination((link as Tokens.Link).href)).toEqual({ kind: 'new', title });
});

test('a line full of open brackets is read in no time', () => {
  const open = '[['.repeat(100_000);
  // An unclosed link matches to the end of its line, so one match covers all 200,000 brackets and
  // is returned unchanged.
  expect(linkWikiLinks(open, pages)).toBe(open);
});

test('a page that has the name as its slug comes before one with that title', () => {
  expect(resolveLink(' Deploy-Guide', pages)).toBe(pages[1]);
  expect(resolveLink('SLASHED', pages)).toBe(pages[2]);
  expect(resolveLink('nothing', pages)).toBeNull();
});

test.each([
  ['#kb:a%2Fb', { kind: 'page', slug: 'a/b' }],
  ['HTTPS://x.example', { kind: 'web', url: 'HTTPS://x.example' }],
  ['mailto:ana@x.example', { kind: 'web', url: 'mailto:ana@x.example' }],
  ['ftp://x.example', null],
  ['#top', null],
  ['#kb:100%', null],
  ['#kb-new:%FF', null],
])('%j leads to %j', (destination, place) => {
  expect(linkDestination(destination)).toEqual(place);
});
