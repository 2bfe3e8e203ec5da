/*
 * Tests the sheet for both of its uses against a workspace of mocks: an agent that exists is
 * edited and removed, and a new one is made after a first try that got no answer. Buttons are
 * found by their labels, so a changed label fails the tests too. Time is faked, since what a tap
 * on the remove button does depends on the pause before it.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { Gateway } from '#/core/records/workspace';
import { ApiError } from '#/core/server/request';
import type { WorkspaceContext } from '#/core/workspace/context';
import { agent } from '#/core/workspace/fixtures';
import { mapById } from '#/core/workspace/recordMap';
import { createPlace } from '#/core/workspace/testing';
import { ToastProvider } from '#/ui/toast';
import { NewAgentSheet } from './newAgentSheet';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('#/ui/navigation', () => ({ goBack: jest.fn() }));

// The sheet moves for a while after the test.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The newline at the end of the instructions has to come back in the saved changes: they are sent
 * as typed, while the name and the purpose are trimmed.
 */
const scout = {
  ...agent('scout', { purpose: 'Research', instructions: 'Cite.\n', gatewayId: 'mac', accessLevel: 'edit' }),
  displayName: 'Scout',
};

/**
 * The async act also lets the promises that a press starts settle, so the lines after it see the
 * outcome.
 */
const press = (name: string) => act(async () => fireEvent.press(screen.getByRole('button', { name })));

test('an agent that exists is changed, keeps what was typed after a refusal, and goes with a second tap', async () => {
  const updateAgent = jest.fn().mockRejectedValue(new ApiError('Not now.', 409));
  const deleteAgent = jest.fn().mockResolvedValue(undefined);
  await createPlace([], {
    api: { updateAgent, deleteAgent } as unknown as WorkspaceContext['api'],
    member: (id) => (id === 'scout' ? scout : undefined),
    // The sheet hands over the promise of the update and not its result, so it has to be awaited
    // here for the refusal to reach the sheet.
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
  // Taps on and on don't count either, but the first one after a pause does.
  for (const after of [0, 250, 250]) {
    // These taps come 0, 250 and 500 ms after the one that armed the button. The last tap comes at
    // 800 ms, after a pause of 300, and that one deletes.
    act(() => jest.advanceTimersByTime(after));
    await press('Tap again: it forgets its memory too');
  }
  expect(deleteAgent).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(300));
  await press('Tap again: it forgets its memory too');
  expect(deleteAgent).toHaveBeenCalledWith('scout');
});

test.each([
  ['is made once', 'read_only' as const, 1],
  ['is made beside one of that name that its owner gave other rights on the laptop', 'full' as const, 2],
])('an agent whose first try got no answer %s', async (_, accessLevel, tries) => {
  // The server already lists this agent. With read_only it equals what the form asks for by
  // default, so isMadeAs takes it for the result of the first try. With full it differs, and a
  // second try has to make another.
  const found = agent('scout', { instructions: '', gatewayId: 'mac', accessLevel });
  const made = { ...found, id: 'made' };
  const createAgent = jest
    .fn()
    .mockRejectedValueOnce(new ApiError('No connection.', 0))
    .mockResolvedValue(made);
  const updateAgent = jest.fn();
  const upsertMember = jest.fn();
  const place = createPlace([], {
    api: { createAgent, updateAgent, members: async () => [found] } as unknown as WorkspaceContext['api'],
    agents: [],
    member: () => undefined,
    upsertMember,
  });
  // The gateway has to be in the state before the sheet is shown: without a computer to run on,
  // the create button stays disabled.
  await place.change({
    state: { ...place.state(), gateways: mapById([{ id: 'mac', ownerMemberId: 'ana' } as Gateway]) },
  });
  await place.show(
    <ToastProvider>
      <NewAgentSheet onClose={() => {}} />
    </ToastProvider>,
  );
  fireEvent.changeText(screen.getByLabelText('Name'), found.displayName);
  await press('Create agent');
  if (tries > 1) {
    fireEvent.changeText(screen.getByLabelText('Instructions'), 'Cite.');
    await press('Create agent');
  }
  expect(createAgent).toHaveBeenCalledTimes(tries);
  expect(updateAgent).not.toHaveBeenCalled();
  expect(upsertMember).toHaveBeenCalledWith(tries > 1 ? made : found);
});
