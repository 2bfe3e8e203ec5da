import { act, renderHook } from '@testing-library/react-native';
import { isUnfinished } from '#/platform/unfinished';
import { createDraft } from './draft';
import { useDraft } from './useDraft';

test('the app is not begun anew while picked files wait in a box', () => {
  const draft = createDraft(null);
  const { unmount } = renderHook(() => useDraft(draft));
  const file = { key: 'f', kind: 'shared', id: 'f', name: 'pier.jpg', contentType: '', size: 1 } as const;
  // Each step runs in `act`, so the hook has rendered before the answer is read. Text alone gives
  // false: `useDraft` reports only picked files.
  const waits = [() => draft.write('Look'), () => draft.attach([file]), () => draft.clear()].map((step) => {
    act(step);
    return isUnfinished();
  });
  expect(waits).toEqual([false, true, false]);
  // Attached again so that something still waits when the box goes.
  act(() => draft.attach([file]));
  unmount();
  expect(isUnfinished()).toBe(false);
});
