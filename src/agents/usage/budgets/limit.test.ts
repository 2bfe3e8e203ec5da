/*
 * Checks the path from typed text to a numeric limit and back under several phone languages,
 * running cleaning and reading in the same order as the form does.
 */
import type { BudgetMetric } from '#/core/records/usage';
import { cleanLimit, readLimit, writeLimit } from './limit';

/**
 * The prefix matters: Jest lifts the mock above the imports and lets its factory use only outer
 * variables named this way.
 */
let mockLanguage = 'en-US';
jest.mock('#/platform/locale', () => ({ languageTag: () => mockLanguage }));

test.each<[string, string, BudgetMetric, number | undefined]>([
  ['en-US', '2.5', 'usd', 2.5],
  ['en-US', '$1,000', 'usd', 1000],
  ['de-DE', '2,5', 'minutes', 2.5],
  ['de-DE', '2.5 €', 'usd', 2.5],
  ['de-DE', '1.000,5', 'usd', undefined],
  ['de-DE', '1.200', 'usd', undefined],
  ['en-US', '1.200', 'usd', 1.2],
  ['fa-IR', '۲٫۵', 'usd', 2.5],
  ['en-US', '1.2.3', 'usd', undefined],
  ['en-US', '2.5', 'runs', undefined],
  ['en-US', '0', 'runs', undefined],
  ['en-US', '', 'usd', undefined],
])('on a phone in %s, "%s" %s is %p', (language, typed, metric, limit) => {
  mockLanguage = language;
  expect(readLimit(cleanLimit(typed), metric)).toBe(limit);
});

test('a limit comes back into its field as it was typed', () => {
  mockLanguage = 'de-DE';
  expect(writeLimit(2.5)).toBe('2,5');
});
