import { act, fireEvent, screen } from '@testing-library/react-native';
import { ApiError } from '#/core/server/request';
import type { WorkspaceContext } from '#/core/workspace/context';
import { agent } from '#/core/workspace/fixtures';
import { createPlace } from '#/core/workspace/testing';
import { ToastProvider } from '#/ui/toast';
import { NewAgentSheet } from './newAgentSheet';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('#/shell/navigation', () => ({ goBack: jest.fn() }));

// The sheet moves for a while after the test.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const scout = {
  ...agent('scout', { purpose: 'Research', instructions: 'Cite.\n', gatewayId: 'mac', accessLevel: 'edit' }),
  displayName: 'Scout',
};

const press = (name: string) => act(async () => fireEvent.press(screen.getByRole('button', { name })));

test('an agent that exists is changed, keeps what was typed after a refusal, and goes with a second tap', async () => {
  const updateAgent = jest.fn().mockRejectedValue(new ApiError('Not now.', 409));
  const deleteAgent = jest.fn().mockResolvedValue(undefined);
  await createPlace([], {
    api: { updateAgent, deleteAgent } as unknown as WorkspaceContext['api'],
    member: (id) => (id === 'scout' ? scout : undefined),
    upsertMember: async (member) => void (await member),
  }).show(
    <ToastProvider>
      <NewAgentSheet agentId="scout" onClose={() => {}} />
    </ToastProvider>,
  );

  fireEvent.changeText(screen.getByLabelText('Name'), ' Scout II ');
  await press('Save changes');
  const changes = {
    name: 'Scout II',
    purpose: 'Research',
    instructions: 'Cite.\n',
    gatewayId: 'mac',
    accessLevel: 'edit',
  };
  expect(updateAgent).toHaveBeenCalledWith('scout', changes);
  screen.getByText('Not now.');
  expect(screen.getByLabelText('Name').props.value).toBe(' Scout II ');

  await press('Remove Scout');
  expect(deleteAgent).not.toHaveBeenCalled();
  await press('Tap again: it forgets its memory too');
  expect(deleteAgent).toHaveBeenCalledWith('scout');
});
