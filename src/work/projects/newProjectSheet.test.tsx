import { act, fireEvent, screen } from '@testing-library/react-native';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { NewProjectSheet } from './newProjectSheet';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

test('a project whose answer got lost is not made twice', async () => {
  const calls = createCalls();
  const place = createPlace([], { api: calls.api('projects', 'createProject') as unknown as Api });
  place.show(<NewProjectSheet projects={[]} onClose={() => {}} onCreated={() => {}} />);
  fireEvent.changeText(screen.getByLabelText('Name'), 'New quay');
  const press = () =>
    act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Create project' })));
  await press();
  await calls.refuse('createProject', new ApiError('Lost.', 0));
  await press();
  expect(calls.open()).toEqual(['projects']);
  const made = { id: 'p', name: 'New quay', description: '', visibility: 'private', myRole: 'maintainer' };
  await calls.answer('projects', [made]);
  expect(calls.open()).toEqual([]);
});
