import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { NewProjectSheet } from './newProjectSheet';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

test('a project is made although its answer got lost, stays as it was sent, and is no older one', async () => {
  const calls = createCalls();
  const place = createPlace([], { api: calls.api('projects', 'createProject') as unknown as Api });
  const onCreated = jest.fn();
  place.show(<NewProjectSheet onClose={() => {}} onCreated={onCreated} />);
  fireEvent.changeText(screen.getByLabelText('Name'), 'New quay');
  await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Create project' })));
  // The form takes no changes while it is being sent: they would stand in the next new project.
  fireEvent.press(screen.getByRole('radio', { name: /^Listed/ }));
  fireEvent.changeText(screen.getByLabelText('Name'), 'New quays');
  expect(screen.getByRole('radio', { name: /^Members only/ })).toBeChecked();
  expect(screen.getByLabelText('Name').props.value).toBe('New quay');
  const made = { id: 'p', name: 'New quay', description: '', visibility: 'private', myRole: 'maintainer' };
  const older = { ...made, id: 'older' };
  await calls.answer('projects', [older]);
  await calls.refuse('createProject', new ApiError('Lost.', 0));
  expect(calls.open()).toEqual(['projects']);
  await calls.answer('projects', [older, made]);
  expect(calls.open()).toEqual([]);
  await waitFor(() => expect(onCreated).toHaveBeenCalledWith(made));
});
