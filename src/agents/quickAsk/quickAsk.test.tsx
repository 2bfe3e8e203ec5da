/*
 * Opens the question twice with different agents, to check that a text left unsent isn't
 * redirected.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { agent } from '#/core/workspace/fixtures';
import { createPlace } from '#/core/workspace/testing';
import { QuickAsk } from './quickAsk';

// An empty module is enough, as nothing gets sent here and notePushMoment is never called.
jest.mock('#/core/push/permission', () => ({}));

test('a question that was left goes to nobody else when its agent is no longer there', () => {
  const [pilot, scout] = [agent('pilot'), agent('scout')];
  const open = (agents: (typeof pilot)[]) =>
    createPlace([], { agents, canUseAgent: () => true, agentOnline: () => true }).show(<QuickAsk />);
  const { unmount } = open([pilot, scout]);
  // Typing stores the agent's id along with the text.
  fireEvent.changeText(screen.getByLabelText(/^Ask .+ anything$/), 'Which berth is free?');
  unmount();
  open([scout]);
  // The label without a name shows that scout wasn't picked instead.
  expect(screen.getByLabelText('Ask anything').props.value).toBe('Which berth is free?');
  expect(screen.getByRole('button', { name: 'Send privately' })).toBeDisabled();
});
