/*
 * Previews a review by an agent that the person may use, and on confirming sends the request and
 * hands its answer to showMessage.
 */
import type { ReviewArgs } from '../../slash/readers/agents';
import type { Carrier } from '../place';
import { preview, spotOf } from './preview';

export const carryReview: Carrier<ReviewArgs> = ({ agent: named, task }, place) => {
  const agent = place.usableAgent(named);
  // “42” and “#42” are taken for pull requests, no task means the current changes, and other text
  // is repeated as it stands.
  const what = /^#?\d+$/.test(task) ? `PR ${task}` : task || 'the current changes';
  return preview(place, {
    agent,
    line: ['/review', task],
    note: `${agent.displayName} reviews ${what} on its computer, read-only, and posts its findings in the thread.`,
    action: 'Ask for review',
    post: () =>
      place
        .workspace()
        .showMessage(place.commands.review({ ...spotOf(place), agentId: agent.id, target: task })),
  });
};
