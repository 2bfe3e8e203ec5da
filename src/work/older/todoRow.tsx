import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Todo } from '#/core/records/work';
import { firstName } from '#/core/text/format';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { PersonFace } from '#/ui/faces';
import { Icon, type IconName } from '#/ui/icon';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { radius, type } from '#/ui/tokens';
import { statusInk } from '../pieces/statusInk';
import { agentStatus } from '../rules/agentStatus';
import { isOverdue } from '../rules/days';
import { describeRecurrence, formatDue } from '../rules/dueWords';
import { useSuggestion } from '../suggestion';
import { openDependencies, waitingOnYou } from '../todoRules';
import { useTodoStore } from '../todos';
import { DoneToggle } from './doneToggle';

interface TodoRowProps {
  todo: Todo;
  /** An agent suggests this to-do, and the member decides whether to keep it. */
  suggested?: boolean;
}

/** One to-do of a list, to tick off or to open. */
export function TodoRow({ todo, suggested = false }: TodoRowProps) {
  const styles = useStyles();
  const store = useTodoStore();
  const toast = useToast();
  const { id, title, unread } = todo;
  const done = todo.status === 'done';
  // The store is asked for with `current()` at the press and not while rendering. What isn't done
  // becomes done, and a done one becomes open again; a failed update is told in a toast.
  const toggle = () =>
    store
      .current()
      .update(id, { status: done ? 'open' : 'done' })
      .catch(toast.fail);
  // The toggle and the suggestion's buttons are siblings of the pressable body, not inside it, so
  // pressing them doesn't open the to-do. The body's label spells out "done" and "unread", which
  // otherwise show only in the look: a finished one reads as its title followed by ", done".
  return (
    <View style={styles.row}>
      <View style={styles.toggle}>
        <DoneToggle todo={todo} size={22} ring={1.5} onPress={toggle} />
      </View>
      <View style={styles.main}>
        <Pressable
          role="button"
          aria-label={[title, done && 'done', unread && 'unread'].filter(Boolean).join(', ')}
          onPress={() => openTask(id)}
          style={({ pressed }) => [styles.body, pressed && styles.pressed]}
        >
          <View style={styles.words}>
            <Text numberOfLines={2} style={[styles.title, unread && styles.unread, done && styles.done]}>
              {title}
            </Text>
            <Facts todo={todo} />
          </View>
          {unread && <View style={styles.dot} />}
        </Pressable>
        {suggested && <Suggestion todo={todo} />}
      </View>
    </View>
  );
}

/** What there is to know about a to-do besides its title. */
function Facts({ todo }: { todo: Todo }) {
  const { c } = useTheme();
  const styles = useStyles();
  // One `now` decides both the colour and the words of the due date, so the two are judged by the
  // same moment.
  const now = useNow();
  const { me, member } = useWorkspaceValue(({ me, member }) => ({ me, member }));
  const { dueAt, allDay, recurrence, assigneeId, labels } = todo;
  // The member's own assignment isn't mentioned; a face shows only for somebody else.
  const assignee = assigneeId === me.id ? undefined : member(assigneeId);
  const agent = member(todo.agent?.memberId);
  // Asked only if the agent is found among the members. That is why the agent's name can be read
  // further down wherever `work` is set.
  const work = agent && agentStatus(todo, member);
  // The test below is `> 0` and not just the number: a bare 0 would be handed to the View, and
  // React Native can't render that outside a Text.
  const dependencies = openDependencies(todo);
  // The opposite direction of the dependencies above: here somebody is held up by this to-do. It
  // stands out as a tag in warning colours, with the name of the one who waits.
  const waiting = waitingOnYou(todo, me.id);
  return (
    <View style={styles.facts}>
      {dueAt && (
        <Fact
          icon="calendar"
          colour={isOverdue(todo, now) ? c.dangerText : undefined}
          text={formatDue(dueAt, allDay, now)}
        />
      )}
      {recurrence && <Fact icon="repeat" text={describeRecurrence(recurrence)} />}
      {assignee && (
        <Fact lead={<PersonFace member={assignee} size={16} />} text={firstName(assignee.displayName)} />
      )}
      {work && (
        <Fact
          strong
          lead={<Avatar kind="agent" name={agent.displayName} size={16} working={work.working} />}
          colour={statusInk(work.tone, c)}
          text={work.label}
        />
      )}
      {dependencies > 0 && <Fact icon="clock" text={`Waits on ${dependencies}`} />}
      {waiting && (
        <View style={[styles.tag, styles.waiting]}>
          <Fact
            icon="hand"
            colour={c.warningText}
            text={`${firstName(member(waiting.doerId)?.displayName)} waits on this`}
          />
        </View>
      )}
      {labels.map((label) => (
        <View key={label} style={styles.tag}>
          <Fact text={label} />
        </View>
      ))}
    </View>
  );
}

interface FactProps {
  icon?: IconName;
  /**
   * Stands in the icon's place, for a face or an avatar. It is ignored if there is an icon as
   * well.
   */
  lead?: ReactNode;
  /**
   * Colours the icon and the text alike; without it both are muted. A `lead` isn't touched by it.
   */
  colour?: string;
  strong?: boolean;
  text: string;
}

/**
 * The text is held to one line, and the styles let it shrink, so a long label or name is cut off
 * instead of running out of the row.
 */
function Fact({ icon, lead, colour, strong, text }: FactProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const ink = colour ?? c.textMuted;
  return (
    <View style={styles.fact}>
      {icon ? <Icon name={icon} size={12} color={ink} /> : lead}
      <Text numberOfLines={1} style={[styles.factText, { color: ink }, strong && styles.strong]}>
        {text}
      </Text>
    </View>
  );
}

/**
 * Both buttons share one `busy`, so while either answer is under way neither can be pressed.
 * `decide(true)` keeps the to-do and `decide(false)` dismisses it.
 */
function Suggestion({ todo: { id, suggestedBy } }: { todo: Todo }) {
  const styles = useStyles();
  const { busy, run } = useBusy();
  const decide = useSuggestion(id);
  const by = useWorkspaceValue(({ displayName }) => displayName(suggestedBy));
  return (
    <View style={styles.suggestion}>
      <Button size="sm" disabled={busy} onPress={() => run(() => decide(true))}>
        Keep
      </Button>
      <Button size="sm" variant="ghost" disabled={busy} onPress={() => run(() => decide(false))}>
        Dismiss
      </Button>
      <Text numberOfLines={1} style={styles.by}>{`from ${by}`}</Text>
    </View>
  );
}

/**
 * The toggle and the body have the same top padding of 12, which keeps the ring level with the
 * title. `unread` and `done` override parts of `title`, so they have to come after it in the style
 * array. The tag has no vertical padding, so a tagged fact adds no height of its own to the line.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'flex-start', paddingLeft: 16 },
  toggle: { paddingTop: 12, paddingRight: 12 },
  main: { flex: 1 },
  body: { flexDirection: 'row', gap: 10, paddingVertical: 12, paddingRight: 16 },
  pressed: { opacity: 0.6 },
  words: { flex: 1, gap: 5 },
  title: { ...type.bodyLg, fontSize: 15.5, fontWeight: '500', color: c.textStrong },
  unread: { fontWeight: '700' },
  done: { color: c.textFaint, textDecorationLine: 'line-through' },
  dot: { width: 8, height: 8, marginTop: 7, borderRadius: 4, backgroundColor: c.textStrong },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10, rowGap: 4 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%', flexShrink: 1 },
  factText: { ...type.small, flexShrink: 1 },
  strong: { fontWeight: '600' },
  tag: {
    maxWidth: '100%',
    paddingHorizontal: 7,
    borderRadius: radius.sm,
    backgroundColor: c.surfaceSunken,
  },
  waiting: { backgroundColor: c.warningSoft },
  suggestion: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingRight: 16, paddingBottom: 12 },
  by: { ...type.small, flexShrink: 1, marginLeft: 4, color: c.textFaint },
}));
