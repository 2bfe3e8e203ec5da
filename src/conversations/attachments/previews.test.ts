/*
 * Checks the helpers that choose a preview by a file's name and content type, and the one that
 * prepares an HTML page by putting a policy in front and renaming certain tags and attributes.
 */
import { HTML_PREVIEW_POLICY, htmlPreviewDoc, isTextFile, previewKindLabel, renderedKind } from './previews';

// Only the last ending counts, and one without its own label is put in capitals. With no ending,
// or one like "backup_old", the label is "Text".
test.each([
  ['notes.MD', 'Markdown'],
  ['page.htm', 'HTML'],
  ['plan.yml', 'YAML'],
  ['main.c', 'C'],
  ['data.parquet', 'PARQUET'],
  ['logs.tar.gz', 'GZ'],
  ['db.backup_old', 'Text'],
  ['Makefile', 'Text'],
])('%s is labelled %s', (name, label) => expect(previewKindLabel(name)).toBe(label));

// An HTML type outweighs the name "page.txt", while "spec.mdx" is Markdown despite its plain type.
// Case, spaces and anything after the semicolon don't matter.
test.each([
  ['page.txt', 'text/html; charset=utf-8', 'html'],
  ['INDEX.HTM', '', 'html'],
  ['spec.mdx', 'text/plain', 'markdown'],
  ['notes', ' Text/Markdown ;x', 'markdown'],
  ['notes.txt', 'text/plain', undefined],
])('%s of type "%s" is drawn as %s', (name, contentType, kind) =>
  expect(renderedKind({ name, contentType })).toBe(kind),
);

// A bare "csv" has no ending, so it doesn't count as text.
test.each([
  ['a.b.TSX', true],
  ['stops.csv', true],
  ['x.mjsx', true],
  ['page.mdx', false],
  ['csv', false],
  ['photo.png', false],
])('%s: text before it is opened: %s', (name, expected) => expect(isTextFile(name)).toBe(expected));

/**
 * Built from the exported policy, so the tests follow a change to its content and fail only when
 * the tag or its place changes.
 */
const POLICY = `<meta http-equiv="Content-Security-Policy" content="${HTML_PREVIEW_POLICY}">`;

// Only a doctype at the very start, after white space at most, stays ahead of the policy. A width
// of 1024 adds a viewport tag, and 0 adds none.
test.each([
  ['\n<!DOCTYPE html>\n<head><p>', 0, `\n<!DOCTYPE html><head>${POLICY}</head>\n<head><p>`],
  ['<p><!doctype html>', 0, `<head>${POLICY}</head><p><!doctype html>`],
  ['<p>', 1024, `<head>${POLICY}<meta name="viewport" content="width=1024"></head><p>`],
])('the policy stands in front of %j', (html, width, expected) =>
  expect(htmlPreviewDoc(html, width)).toBe(expected),
);

// Only names change, and the rest of the markup stays as written. A link is renamed if its `rel`
// includes "preconnect" or "dns-prefetch", even beside "stylesheet". The last row has longer words
// that merely begin alike and must stay.
test.each([
  ['<p><IFrame src="//x"></iframe>', '<p><template src="//x"></template>'],
  ['<frameset><frame\nsrc="//x"></frameset>', '<frameset><template\nsrc="//x"></frameset>'],
  ['<meta content="0;//x"HTTP-EQUIV = refresh>', '<meta content="0;//x"data-HTTP-EQUIV = refresh>'],
  ['<link rel="dns-prefetch" href="//x">', '<meta rel="dns-prefetch" href="//x">'],
  ['<LINK href=//x rel=preconnect>', '<meta href=//x rel=preconnect>'],
  ['<link rel="stylesheet preconnect" href="//x">', '<meta rel="stylesheet preconnect" href="//x">'],
  ['<link rel="stylesheet" href="data:text/css,">', '<link rel="stylesheet" href="data:text/css,">'],
  ['<link href="data:text/css," rel="stylesheet">', '<link href="data:text/css," rel="stylesheet">'],
  ['<iframes> http-equivalent', '<iframes> http-equivalent'],
])('a page reaches the network neither by a frame or a link nor by leaving: %j', (html, expected) =>
  expect(htmlPreviewDoc(html)).toBe(`<head>${POLICY}</head>${expected}`),
);
