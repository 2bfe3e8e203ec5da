import { act, renderHook } from '@testing-library/react-native';
import { useIsFocused } from 'expo-router';
import { inside } from '#/core/workspace/testing';
import { useAutomations } from './automations';

jest.mock('expo-router', () => ({ useIsFocused: jest.fn() }));
jest.mock('#/platform/appState', () => ({ isForeground: () => true, onForeground: () => () => {} }));
const answers: ((body: unknown) => void)[] = [];
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(() => new Promise((resolve) => answers.push(resolve))),
}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const wrapper = inside({
  account: { server: 'https://s', token: 't' },
  state: { workspace: { id: 'w1' } },
});

test('the list is asked for again only while it is in front, and never twice at once', async () => {
  const inFront = (focused: boolean) => jest.mocked(useIsFocused).mockReturnValue(focused);
  const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
  inFront(true);
  const { result, rerender } = renderHook(useAutomations, { wrapper });
  await pass(95_000);
  expect(answers).toHaveLength(1);

  await act(async () => answers[0]?.([{ id: 'a', name: 'Tides' }]));
  expect(result.current.automations).toMatchObject([{ name: 'Tides' }]);
  await pass(30_000);
  expect(answers).toHaveLength(2);
  const pulled = jest.fn();
  result.current.reload().then(pulled);
  await pass(5000);
  expect(pulled).not.toHaveBeenCalled();
  await act(async () => answers[1]?.([]));
  expect(pulled).toHaveBeenCalled();

  inFront(false);
  rerender({});
  await pass(95_000);
  expect(answers).toHaveLength(2);
  inFront(true);
  rerender({});
  expect(answers).toHaveLength(3);
});
