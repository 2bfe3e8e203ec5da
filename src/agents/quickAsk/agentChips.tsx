/*
 * Draws agents as a sideways row of chips that works as a radio group, with a search over the same
 * agents. The choice itself is held by the caller: a press reports an id through onSelect, and the
 * chip is marked once that id comes back as selected.
 */
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { memberOption } from '#/ui/choices';
import { Avatar } from '#/ui/controls/avatar';
import { Pressable } from '#/ui/pressable';
import { SidewaysList } from '#/ui/sidewaysList';
import { createStyles } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';

interface AgentChipsProps {
  agents: Member[];
  /**
   * Undefined, or an id that isn't among the agents, leaves every chip unmarked.
   */
  selected: string | undefined;
  onSelect: (agentId: string) => void;
}

/**
 * Choosing another agent doesn't change the agents themselves, so selected is passed as extraData
 * too, the prop by which React Native's lists learn that rows must be drawn again.
 */
export function AgentChips({ agents, selected, onSelect }: AgentChipsProps) {
  return (
    <View role="radiogroup" aria-label="Agent">
      <SidewaysList
        items={agents}
        keyOf={({ id }) => id}
        isChosen={({ id }) => id === selected}
        search={{
          title: 'Agent',
          wordsOf: memberOption,
          // A hit in the search ends in the same onSelect as a press on a chip.
          onPick: ({ id }) => onSelect(id),
        }}
        extraData={selected}
        height={44}
        width={120}
        draw={(agent) => (
          <AgentChip agent={agent} on={agent.id === selected} onPress={() => onSelect(agent.id)} />
        )}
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
  // Read in the chip and not in the draw callback, where a hook can't be called. It only affects
  // the avatar: an offline agent can still be chosen.
  const online = useWorkspaceValue(({ agentOnline }) => agentOnline(agent.id));
  return (
    <Pressable
      role="radio"
      aria-checked={on}
      aria-label={agent.displayName}
      onPress={onPress}
      style={[styles.chip, on && styles.chipOn]}
    >
      <Avatar kind="agent" name={agent.displayName} size={30} offline={!online} />
      <Text numberOfLines={1} style={[styles.name, on && styles.nameOn]}>
        {agent.displayName}
      </Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  chip: {
    flex: 1,
    maxWidth: 240,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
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
