/*
 * Tests how changes to a follow are written when they come close together or somebody else changes
 * the same follow. `follow` builds a server that notes each write in `sent` and holds its answer
 * back until `answer` is called, so a test decides what happens in between. The changes must run
 * one after another, each worked out from what the server holds at its turn.
 */
import type { GithubSubscription } from '#/core/records/github';
import { createFollowSettings, type Settings, withFeature } from './followSettings';

const tidetable: GithubSubscription = {
  id: 'follow',
  repository: 'harbor-studio/tidetable',
  features: ['issues', 'pulls'],
  branches: null,
  labels: [],
  skipDrafts: false,
};

/** A server that answers when it is told to. */
function follow(fields: Partial<GithubSubscription> = {}) {
  const sent: Settings[] = [];
  const answers: ((refused?: Error) => void)[] = [];
  // What the server holds now; undefined once the follow has ended.
  let held: GithubSubscription | undefined = { ...tidetable, ...fields };
  const settings = createFollowSettings(
    async () => held,
    (written) => {
      sent.push(written);
      return new Promise((resolve, reject) => {
        answers.push((refused) => {
          if (refused) return reject(refused);
          // Only an accepted write gets here. It is laid over the base follow, so a setting
          // missing from the write falls back to the base.
          held = { ...tidetable, ...written };
          resolve(held);
        });
      });
    },
  );
  const settled = () => new Promise(process.nextTick);
  const answer = async (refused?: Error) => {
    // The first wait lets a change reach the server, so there is something to answer; the second
    // lets the outcome sink in.
    await settled();
    answers.shift()?.(refused);
    await settled();
  };
  /** Somebody else changes the follow, or ends it. */
  const tell = (by: Partial<GithubSubscription> | undefined) => {
    held = by && { ...tidetable, ...by };
  };
  const hear = (id: 'reviews' | 'issues' | 'pulls', on: boolean) =>
    settings.change(({ features }) => ({ features: withFeature(features, id, on) }));
  return { settings, sent, answer, tell, hear };
}

test('a quick second change is worked out from the answer to the first', async () => {
  const { settings, sent, answer, hear } = follow();
  hear('reviews', true);
  const lost = settings.change(() => ({ labels: ['-wip'] }));
  hear('issues', false);
  await answer();
  expect(sent).toHaveLength(2);
  // The check starts along with the answer, so the rejection finds a handler when it comes.
  await Promise.all([expect(lost).rejects.toThrow('Lost'), answer(new Error('Lost on the way.'))]);
  await answer();
  // The third write lacks "-wip" because the second was refused: it starts from the first answer
  // and takes out issues.
  expect(sent.map(({ features, labels }) => [features.join(), labels.join()])).toEqual([
    ['issues,pulls,reviews', ''],
    ['issues,pulls,reviews', '-wip'],
    ['pulls,reviews', ''],
  ]);
});

test('what somebody else has changed since it was shown stays', async () => {
  const { sent, answer, tell, hear } = follow();
  tell({ labels: ['-wip'] });
  hear('reviews', true);
  await answer();
  expect(sent).toMatchObject([{ features: ['issues', 'pulls', 'reviews'], labels: ['-wip'] }]);
});

test('the last thing that a room hears stays, also when two are turned off at once', async () => {
  const { sent, answer, hear } = follow();
  hear('issues', false);
  // Asked while both are on, but by its turn only pulls is left, so it is refused without a write.
  const second = hear('pulls', false);
  await answer();
  await expect(second).rejects.toThrow('Follow at least one thing here, or unfollow the repository.');
  expect(sent).toHaveLength(1);
});

test.each<[string, Partial<GithubSubscription>, object]>([
  ['without settings for runs none are written', {}, {}],
  [
    'settings for runs go with every change, and missing ones as none',
    { workflowMode: 'changes', workflowEvents: ['push'] },
    { workflowMode: 'changes', workflowNames: [], workflowEvents: ['push'] },
  ],
])('%s', async (_, fields, runs) => {
  const { settings, sent } = follow(fields);
  settings.change(() => ({ skipDrafts: true }));
  await new Promise(process.nextTick);
  expect(sent).toEqual([
    { features: ['issues', 'pulls'], branches: null, labels: [], skipDrafts: true, ...runs },
  ]);
});

test('what is the same already is not written, nor anything after the end', async () => {
  const { settings, sent, tell } = follow({ workflowMode: 'changes' });
  // No names are set here, and that equals an empty list, so nothing differs.
  await settings.change(() => ({ workflowNames: [], branches: null, skipDrafts: false }));
  await settings.end(async () => tell(undefined));
  expect(await settings.change(() => ({ labels: ['bug'] }))).toBeUndefined();
  expect(sent).toEqual([]);
});
