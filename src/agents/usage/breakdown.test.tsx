import { render } from '@testing-library/react-native';
import type { UsageLine } from '#/core/records/usage';
import { Breakdown } from './breakdown';

const line = (label: string, id: string | null = null): UsageLine => ({
  id,
  label,
  removed: false,
  costUsd: 1,
  unpriced: 0,
  runs: 1,
  seconds: 1,
  inputTokens: 0,
  outputTokens: 0,
});

test('what a newer report leaves out is gone, also what has no id', () => {
  const { rerender, toJSON } = render(<Breakdown lines={[line('Private rooms'), line('Private chats')]} />);
  rerender(<Breakdown lines={[line('#general', 'general')]} />);
  // What is on the screen: a query sees only what React still knows of.
  expect(JSON.stringify(toJSON())).not.toContain('Private');
});
