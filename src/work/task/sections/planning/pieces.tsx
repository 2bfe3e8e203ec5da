/*
 * Holds the parts that the planning cards share: the card, its remarks, the planners' names, the
 * plan and the planners' exchange. `PlanBody` draws from its props and only reports which place
 * was pressed, so the set of dropped steps belongs to the caller. `Exchange` takes no props and
 * reads the remarks from the task context's `detail`. Remarks, plan and exchange draw nothing when
 * they have no content, so callers needn't check first.
 */
import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { Planning, PlanningProposal } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Check } from '#/ui/controls/choice';
import { Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { inOrder } from '#/ui/inOrder';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useTask } from '../../taskContext';
import { WorkCard } from '../workCard';
import { givenLine, spoken } from './planningWords';

interface PlanCardProps {
  title: string;
  /** A person has to decide. */
  waiting?: boolean;
  children: ReactNode;
}

/**
 * `waiting` does two things: it is passed on to the `WorkCard`, and it gives the title the warning
 * colour.
 */
export function PlanCard({ title, waiting, children }: PlanCardProps) {
  const styles = useStyles();
  return (
    <WorkCard waiting={waiting}>
      <Text role="heading" aria-level={2} style={[styles.title, waiting && styles.waitingTitle]}>
        {title}
      </Text>
      {children}
    </WorkCard>
  );
}

/** A remark, or what goes under a name; nothing without words. */
export function Said({ name, text }: { name?: string; text: string | undefined }) {
  const styles = useStyles();
  // Without text the name goes too, so that a label such as "Risks" isn't left standing alone.
  if (!text) return null;
  return (
    <Text style={[styles.said, name !== undefined && styles.named]}>
      {name && <Strong>{name} </Strong>}
      {text}
    </Text>
  );
}

/**
 * Joins the names in the order of `agentIds`. An id that `member` doesn't find keeps its place as
 * "a planner", so the number of names still matches the number of planners.
 */
export function usePlannerNames({ agentIds }: Planning): string {
  return useWorkspaceValue(({ member }) =>
    agentIds.map((id) => member(id)?.displayName ?? 'a planner').join(', '),
  );
}

interface PlanBodyProps {
  plan: PlanningProposal | null;
  /** The places of the steps that the member has taken out. */
  dropped?: ReadonlySet<number>;
  /** Absent where nobody picks among the steps. */
  onToggle?: (place: number) => void;
}

/**
 * Draws the steps as checkboxes when `onToggle` is given, and as a numbered list otherwise. A step
 * is known by its place, counted from 0, and not by its words, so two steps with the same text can
 * be dropped separately. The list adds 1 for the reader: place 0 is shown as "1.".
 */
export function PlanBody({ plan, dropped, onToggle }: PlanBodyProps) {
  const styles = useStyles();
  if (!plan) return null;
  const { approach, steps, differed, risks, questions } = plan;
  return (
    <>
      <Text style={styles.text}>{approach}</Text>
      <View style={{ gap: onToggle ? 0 : 6 }}>
        {inOrder(steps, (step, place) =>
          onToggle ? (
            <StepChoice step={step} kept={!dropped?.has(place)} onPress={() => onToggle(place)} />
          ) : (
            <View style={styles.step}>
              <Text style={styles.number}>{`${place + 1}.`}</Text>
              <Text style={[styles.text, styles.wide]}>{step}</Text>
            </View>
          ),
        )}
      </View>
      <Said name="Where they differed" text={differed} />
      <Said name="Risks" text={risks} />
      <Said name="Still open" text={questions} />
    </>
  );
}

/**
 * `kept` is the reverse of being in `dropped`: a tick means that the step stays in the plan, so
 * with an empty set all boxes start ticked. A dropped step is crossed out but stays in the list,
 * where it can be ticked again.
 */
function StepChoice({ step, kept, onPress }: { step: string; kept: boolean; onPress: () => void }) {
  const styles = useStyles();
  return (
    <Pressable
      role="checkbox"
      aria-checked={kept}
      onPress={onPress}
      style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
    >
      <Check on={kept} />
      <Text style={[styles.text, styles.wide, !kept && styles.dropped]}>{step}</Text>
    </Pressable>
  );
}

/** What the planners knew, and what they said to each other. */
export function Background({ planning }: { planning: Planning }) {
  const { todo } = useTask();
  return (
    <>
      <Said text={givenLine(planning.context, todo)} />
      <Exchange />
    </>
  );
}

/**
 * The remarks are folded away until the button is pressed. Whether they are open is held here, so
 * they are folded again whenever this is mounted anew.
 */
export function Exchange() {
  const { c } = useTheme();
  const styles = useStyles();
  const { detail } = useTask();
  const member = useWorkspaceValue((workspace) => workspace.member);
  const [open, setOpen] = useState(false);
  // Before the details have come, this works on an empty list. The number on the button counts
  // what `spoken` returns, which is also what is drawn below it.
  const remarks = spoken(detail?.planExchange ?? []);
  // Otherwise the button would read "What they said (0)" and open on nothing. The return has to
  // stay below the hooks, which React needs in the same order on every render.
  if (remarks.length === 0) return null;
  return (
    <View style={{ gap: 12 }}>
      <Pressable
        role="button"
        aria-expanded={open}
        hitSlop={10}
        onPress={() => setOpen(!open)}
        style={({ pressed }) => [styles.toggle, pressed && styles.pressed]}
      >
        <Text style={styles.toggleText}>{`What they said (${remarks.length})`}</Text>
        <Icon name={open ? 'chevron-down' : 'chevron-right'} size={15} color={c.textMuted} />
      </Pressable>
      {open &&
        remarks.map(({ id, authorId, body }) => (
          <View key={id} style={{ gap: 2 }}>
            <Text style={styles.said}>
              <Strong>{member(authorId)?.displayName ?? 'Someone'}</Strong>
            </Text>
            <Markdown size="small" text={body} />
          </View>
        ))}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  title: { ...type.ui, fontWeight: '600', color: c.textStrong },
  waitingTitle: { color: c.warningText },
  said: { ...type.small, color: c.textMuted },
  named: { color: c.textBody },
  text: { ...type.body, color: c.textBody },
  step: { flexDirection: 'row', gap: 8 },
  number: { ...type.body, color: c.textFaint },
  wide: { flex: 1, minWidth: 0 },
  choice: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 8 },
  pressed: { opacity: 0.5 },
  dropped: { color: c.textFaint, textDecorationLine: 'line-through' },
  toggle: { alignSelf: 'flex-start', flexDirection: 'row', alignItems: 'center', gap: 4 },
  toggleText: { ...type.small, fontWeight: '600', color: c.textMuted },
}));
