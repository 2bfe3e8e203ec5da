import { act, fireEvent, screen } from '@testing-library/react-native';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { NewProjectSheet } from './newProjectSheet';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

test('a project is made although its answer got lost, and stays as it was sent', async () => {
  const calls = createCalls();
  const place = createPlace([], { api: calls.api('projects', 'createProject') as unknown as Api });
  place.show(<NewProjectSheet projects={[]} onClose={() => {}} onCreated={() => {}} />);
  fireEvent.changeText(screen.getByLabelText('Name'), 'New quay');
  await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Create project' })));
  // The form takes no changes while it is being sent: they would stand in the next new project.
  fireEvent.press(screen.getByRole('radio', { name: /^Listed/ }));
  fireEvent.changeText(screen.getByLabelText('Name'), 'New quays');
  expect(screen.getByRole('radio', { name: /^Members only/ })).toBeChecked();
  expect(screen.getByLabelText('Name').props.value).toBe('New quay');
  await calls.refuse('createProject', new ApiError('Lost.', 0));
  expect(calls.open()).toEqual(['projects']);
  const made = { id: 'p', name: 'New quay', description: '', visibility: 'private', myRole: 'maintainer' };
  await calls.answer('projects', [made]);
  expect(calls.open()).toEqual([]);
});
