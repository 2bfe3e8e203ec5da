/*
 * Shows the proposed sub-tasks as a numbered list that an editor can adjust before approving or
 * discarding the plan. The changes live in local state: removing a row or picking an agent makes a
 * new list, and that list, not the plan as it came, goes out with the approval. One agent sheet
 * serves all rows and opens for whichever place was pressed. Both decisions run through the shared
 * decide helper, whose busy flag locks the two buttons.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { PlanItem, TodoPlan } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { memberOption } from '#/ui/choices';
import { Button, IconButton } from '#/ui/controls/button';
import { Label } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { inOrder } from '#/ui/inOrder';
import { PickSheet } from '#/ui/pickSheet';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useTask } from '../taskContext';
import { ButtonRow } from './buttonRow';
import { NO_AGENTS, usableAgents, useDecisions } from './decisions';

/** The parts that the agent would split the task into. Nothing is sent before the plan is approved. */
export function SplitPlan({ plan }: { plan: TodoPlan }) {
  const { todo, access } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { busy, decide } = useDecisions();
  // The plan is only read on the first render, so a later plan prop does not change this list by
  // itself. The caller has to mount a new SplitPlan when the items differ, which it does with a
  // key made from them.
  const [items, setItems] = useState(plan.items);
  // The place, from 0, of the item whose agent is being picked. Since 0 is a valid place, the
  // sheet below is shown on a comparison with undefined and not on truthiness.
  const [picking, setPicking] = useState<number>();
  // Each item needs a title that is more than spaces, and an agent. The length is tested as well
  // because every() is true for an empty list: once the last item is removed, the plan can be
  // discarded but not approved.
  const complete = items.length > 0 && items.every(({ title, agentId }) => title.trim() && agentId);

  return (
    <View style={{ gap: 10 }}>
      <Label style={{ marginVertical: 0 }}>Plan to approve</Label>
      {plan.note ? <Markdown size="small" text={plan.note} /> : null}
      {inOrder(items, (item, place) => (
        <Item
          item={item}
          number={place + 1}
          onPickAgent={() => setPicking(place)}
          onRemove={() => setItems(items.filter((_, other) => other !== place))}
        />
      ))}
      {picking !== undefined && (
        <AgentPicker
          value={items[picking]?.agentId}
          onPick={(agentId) =>
            setItems((now) => now.map((item, place) => (place === picking ? { ...item, agentId } : item)))
          }
          onClose={() => setPicking(undefined)}
        />
      )}
      {access.canEdit && (
        <ButtonRow>
          <Button
            size="sm"
            variant="agent"
            icon="check"
            disabled={busy || !complete}
            onPress={() =>
              decide(() => api.approvePlan(todo.id, items), 'Plan approved: the sub-tasks are on their way')
            }
          >
            Approve plan
          </Button>
          <Button
            size="sm"
            variant="ghost"
            disabled={busy}
            onPress={() => decide(() => api.discardPlan(todo.id), 'Plan discarded')}
          >
            Discard
          </Button>
        </ButtonRow>
      )}
    </View>
  );
}

interface ItemProps {
  item: PlanItem;
  /**
   * Counts from 1 for the reader, while the two callbacks already hold the place that counts from
   * 0. After the second of three items is removed, the third is shown as number 2.
   */
  number: number;
  onPickAgent: () => void;
  onRemove: () => void;
}

/**
 * Everyone sees the title, the notes and the agent's name. Without the right to edit, the name
 * loses its button role and arrow and ignores presses, and the remove button is left out.
 */
function Item({ item, number, onPickAgent, onRemove }: ItemProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { canEdit } = useTask().access;
  const { title, notes, agentId } = item;
  // Null while no agent is chosen. The row then shows the prompt to pick one in the warning ink,
  // which marks an item that still holds back the approval.
  const agent = useWorkspaceValue(({ displayName }) => (agentId ? displayName(agentId) : null));
  const ink = agent ? c.agentInk : c.warningText;
  return (
    <View style={styles.item}>
      <Text style={styles.number}>{`${number}.`}</Text>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        {notes ? <Text style={styles.notes}>{notes}</Text> : null}
        <Pressable
          role={canEdit ? 'button' : undefined}
          disabled={!canEdit}
          hitSlop={{ top: 6, bottom: 8 }}
          onPress={onPickAgent}
          style={({ pressed }) => [styles.agent, pressed && styles.pressed]}
        >
          <Text numberOfLines={1} style={[styles.agentName, { color: ink }]}>
            {agent ?? 'Pick an agent…'}
          </Text>
          {canEdit && <Icon name="chevron-down" size={13} color={ink} />}
        </Pressable>
      </View>
      {canEdit && (
        <IconButton icon="x" size={17} color={c.textFaint} label={`Remove ${title}`} onPress={onRemove} />
      )}
    </View>
  );
}

interface AgentPickerProps {
  /**
   * Also undefined when the picked place holds no item, as the parent reads it with optional
   * chaining.
   */
  value: string | null | undefined;
  onPick: (agentId: string) => void;
  onClose: () => void;
}

/**
 * The list of agents is read only while the sheet is open, since the parent mounts this on demand.
 * The value and both callbacks are passed straight on to the sheet.
 */
function AgentPicker(picking: AgentPickerProps) {
  const agents = useWorkspaceValue(usableAgents);
  return <PickSheet title="Which agent" empty={NO_AGENTS} options={agents.map(memberOption)} {...picking} />;
}

/**
 * The words take the width that the number and the remove button leave. A long agent name can
 * shrink, so it is cut to one line and the arrow beside it keeps its room.
 */
const useStyles = createStyles((c) => ({
  item: { flexDirection: 'row', gap: 8, marginRight: -12 },
  number: { ...type.body, color: c.textFaint },
  words: { flex: 1, gap: 3 },
  title: { ...type.body, fontWeight: '600', color: c.textStrong },
  notes: { ...type.meta, color: c.textMuted },
  agent: { alignSelf: 'flex-start', flexDirection: 'row', alignItems: 'center', gap: 4 },
  pressed: { opacity: 0.5 },
  agentName: { ...type.small, flexShrink: 1, fontWeight: '600' },
}));
