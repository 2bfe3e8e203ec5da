/*
 * Gives AgentChoices 500 agents and checks that they stay out of the form until its field is
 * pressed, and that a search is there afterwards.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { Member } from '#/core/records/workspace';
import { createPlace } from '#/core/workspace/testing';
import { AgentChoices } from './agentChoices';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

const team = (count: number) =>
  Array.from({ length: count }, (_, index) => {
    // Index 7 gives both the id agent7 and the name Scout 7, so the test can find the field by the
    // name of its chosen agent.
    return { id: `agent${index}`, displayName: `Scout ${index}`, kind: 'agent' } as Member;
  });

test('hundreds of agents leave the rest of the form in sight', async () => {
  const place = createPlace([], { agentOnline: () => true });
  place.show(<AgentChoices agents={team(500)} value="agent7" onPick={() => {}} />);
  expect(screen.queryAllByRole('radio')).toHaveLength(0);
  await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Scout 7' })));
  expect(screen.getByPlaceholderText('Search')).toBeTruthy();
});
