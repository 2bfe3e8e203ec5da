/*
 * Checks the method, path and body that knowledge calls hand to `fetch`.
 */
import { createKnowledgeApi, type KnowledgeApi } from './api';

// A slash in a slug must not open a new path segment. The lone surrogate, on which
// `encodeURIComponent` throws, has to become the replacement character.
test.each<[string, (api: KnowledgeApi) => Promise<unknown>]>([
  ['GET /search?q=a+%26+b&limit=20', (api) => api.search('a & b')],
  ['GET /slugs/a%20b%2Fc', (api) => api.bySlug('a b/c')],
  ['GET /slugs/%EF%BF%BD', (api) => api.bySlug('\ud83d')],
  ['GET /pages/p%3F/history/3', (api) => api.revision('p?', 3)],
  ['POST /proposals/p/approve {}', (api) => api.approve('p')],
  ['POST /proposals/p/reject {"note":""}', (api) => api.reject('p')],
])('%s', async (expected, call) => {
  const fetchMock = jest.fn().mockResolvedValue({ status: 200, text: async () => '{}' });
  globalThis.fetch = fetchMock;
  // '{}' may fail the check of an answer, but by then the request was made.
  await call(createKnowledgeApi('https://a.example', 't', 'w')).catch(() => {});
  const [url, { method, body }] = fetchMock.mock.calls[0];
  const path = url.replace('https://a.example/api/knowledge', '');
  expect([method, path, body].filter(Boolean).join(' ')).toBe(expected);
});
