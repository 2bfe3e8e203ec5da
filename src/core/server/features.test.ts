/*
 * Checks which failures featureError blames on an old server, and which keep their own words.
 */
import { featureError } from './features';
import { ApiError } from './request';

const workspace = (features?: string[]) => ({
  capabilities: { features },
  state: { workspace: { name: 'Harbour' } },
});

// Every row asks about 'feeds'. Only a 404 from a server that doesn't list it gets the long
// sentence; a missing list counts like an empty one.
test.each([
  [
    'a missing feature',
    new ApiError('Not found.', 404),
    [],
    "This needs a newer Wickloft server (Harbour's is out of date).",
  ],
  [
    'a server without a list',
    new ApiError('Not found.', 404),
    undefined,
    "This needs a newer Wickloft server (Harbour's is out of date).",
  ],
  ['a feature that is there', new ApiError('Not found.', 404), ['feeds'], 'Not found.'],
  ['another failure', new ApiError('Broken.', 500), [], 'Broken.'],
  ['no error at all', 'oops', [], 'oops'],
])('%s', (_name, error, features, sentence) =>
  expect(featureError(error, workspace(features), 'feeds')).toBe(sentence),
);
