/*
 * Puts the agents under a large title, and offers a new one only to a person who owns a computer.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { IconButton } from '#/ui/controls/button';
import { LargeTitle } from '#/ui/navBar';
import { useTheme } from '#/ui/theme';
import { computersOf } from './computers';
import { AgentList } from './list/agentList';
import { NewAgentSheet } from './newAgent/newAgentSheet';

export function AgentsScreen() {
  const { c } = useTheme();
  // Picks out a boolean and not the computers themselves, so the value stays the same when a
  // person with one computer adds a second.
  const ownsComputer = useWorkspaceValue((workspace) => computersOf(workspace).own.length > 0);
  const [adding, setAdding] = useState(false);
  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      <LargeTitle
        title="Agents"
        action={ownsComputer && <IconButton icon="plus" label="New agent" onPress={() => setAdding(true)} />}
      />
      <AgentList />
      {adding && <NewAgentSheet onClose={() => setAdding(false)} />}
    </View>
  );
}
