import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Avatar } from '#/ui/controls/avatar';
import { createStyles } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';

const HEIGHT = 44;
const GAP = 8;

interface AgentChipsProps {
  agents: Member[];
  selected: string | undefined;
  onSelect: (agentId: string) => void;
}

/** The agents side by side, beginning with the one that is selected at first. */
export function AgentChips({ agents, selected, onSelect }: AgentChipsProps) {
  const styles = useStyles();
  const [first] = useState(() =>
    Math.max(
      0,
      agents.findIndex(({ id }) => id === selected),
    ),
  );
  return (
    <View role="radiogroup" aria-label="Agent" style={styles.row}>
      <LongList
        horizontal
        data={agents}
        extraData={selected}
        keyExtractor={({ id }) => id}
        estimatedItemSize={120}
        initialScrollIndex={first}
        showsHorizontalScrollIndicator={false}
        renderItem={({ item }) => (
          <AgentChip agent={item} on={item.id === selected} onPress={() => onSelect(item.id)} />
        )}
        style={{ height: HEIGHT }}
        contentContainerStyle={{ paddingHorizontal: 16 }}
      />
    </View>
  );
}

interface AgentChipProps {
  agent: Member;
  on: boolean;
  onPress: () => void;
}

function AgentChip({ agent, on, onPress }: AgentChipProps) {
  const styles = useStyles();
  const online = useWorkspaceValue(({ agentOnline }) => agentOnline(agent.id));
  return (
    <Pressable role="radio" aria-checked={on} onPress={onPress} style={[styles.chip, on && styles.chipOn]}>
      <Avatar kind="agent" name={agent.displayName} size={30} offline={!online} />
      <Text numberOfLines={1} style={[styles.name, on && styles.nameOn]}>
        {agent.displayName}
      </Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  row: { height: HEIGHT, marginHorizontal: -16 },
  chip: {
    height: HEIGHT,
    maxWidth: 220,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginRight: GAP,
    paddingLeft: 6,
    paddingRight: 14,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: c.lineStrong,
  },
  chipOn: { borderColor: c.agent, backgroundColor: c.agent },
  name: { flexShrink: 1, fontFamily: fonts.sans, fontSize: 15, fontWeight: '600', color: c.textBody },
  nameOn: { color: c.agentOn },
}));
