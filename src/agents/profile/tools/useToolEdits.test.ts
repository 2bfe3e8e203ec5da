/*
 * Follows unsaved tool edits through a closed tab, a save over newer server choices, and the
 * moment after it. The api module is mocked: reading gives mockOnServer and saving echoes the
 * body, so the test can check exactly what is sent.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';
import type { AgentToolChoices, ToolCatalog } from '#/core/records/agentSetup';
import { agent } from '#/core/workspace/fixtures';
import { inside } from '#/core/workspace/testing';
import type { Agent } from '../draft';
import { useToolEdits } from './useToolEdits';

/**
 * Jest lifts the mock call below above the imports, and its factory may refer to outer variables
 * only if their names start with mock.
 */
let mockOnServer: AgentToolChoices;
const mockSave = jest.fn();
jest.mock('./api', () => ({
  useToolsApi: () => ({ agentTools: async () => mockOnServer, saveAgentTools: mockSave }),
}));

const catalog = {
  tools: ['search', 'mail'].map((id) => ({ id, defaultOn: true, defaultNote: '', requires: [] })),
  groups: [],
} as unknown as ToolCatalog;

const wrapper = inside({ account: { server: 'w' }, me: { id: 'ana' }, state: { workspace: { id: 'w1' } } });

test('a save changes what was chosen, and keeps what others have changed since the tab was opened', async () => {
  // No tool has a saved choice, so both count as on by the catalog's default.
  const opened: AgentToolChoices = { tools: {}, skills: ['tides', 'fares'] };
  const open = () =>
    renderHook(
      () => {
        const [saved, show] = useState(opened);
        return { ...useToolEdits(agent('scout') as Agent, catalog, saved, show), show };
      },
      { wrapper },
    );
  const first = open();
  const { change, chooseSkill } = first.result.current;
  await act(async () => {
    change('search', { note: 'Last.' });
    chooseSkill('signs', true);
    chooseSkill('fares', false);
    // Switched back: that is no change.
    change('mail', { enabled: false });
    change('mail', { enabled: true });
  });
  // Another tab was opened meanwhile.
  first.unmount();
  const { result } = open();
  // The mail edit is gone, as it equals the default. The note and the two skill edits remain, and
  // changeCount makes 2 of them.
  expect(result.current.count).toBe(2);

  // Others have meanwhile switched both tools off and removed tides. The save must keep that, add
  // the note and signs, and take out fares.
  mockOnServer = { tools: { mail: { enabled: false }, search: { enabled: false } }, skills: ['fares'] };
  mockSave.mockImplementation(async (_, body: AgentToolChoices) => body);
  await act(async () => void result.current.save());
  const sent = {
    tools: { mail: { enabled: false }, search: { enabled: false, note: 'Last.' } },
    skills: ['signs'],
  };
  expect(mockSave).toHaveBeenCalledWith('scout', sent);
  expect(result.current.count).toBe(0);

  // Shows the old choices again: an edit left over from the save would differ from them and be
  // counted.
  await act(async () => result.current.show(opened));
  expect(result.current.count).toBe(0);
});
