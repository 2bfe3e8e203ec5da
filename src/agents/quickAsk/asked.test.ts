/*
 * Checks the order, the limit of five and the handling of duplicates in remembered and suggested
 * questions.
 */
import { noteAsked, readAsked, suggestedQuestions } from './asked';

test('the last five questions are remembered once each, and for one workspace', () => {
  // With f there are six, so a drops off; the second c then just moves to the front.
  for (const question of ['a', 'b', 'c', 'd', 'e', 'f', 'c']) noteAsked('w1', 'scout', question);
  expect(readAsked('w1')).toEqual({ agentId: 'scout', questions: ['c', 'f', 'e', 'd', 'b'] });
  expect(readAsked('w2')).toEqual({ agentId: null, questions: [] });
});

test('what the agent suggests follows what was asked', () => {
  // b is in both lists and counts as asked; f would be the sixth.
  expect(suggestedQuestions(['a', 'b'], ['b', 'c', 'd', 'e', 'f'])).toEqual([
    { text: 'a', asked: true },
    { text: 'b', asked: true },
    { text: 'c', asked: false },
    { text: 'd', asked: false },
    { text: 'e', asked: false },
  ]);
});
