/*
 * Shows why a task is blocked, who said so and whom it waits on, then offers the way out that fits
 * the reader. Somebody who answers gets a text box, another editor gets plain buttons, and the
 * rest can only read. Both ways end in the same unblock operation, with the typed answer or with
 * an empty one.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Todo } from '#/core/records/work';
import { onDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useTyped } from '#/ui/form';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { StatusGlyph } from '../../pieces/statusGlyph';
import { useTask } from '../taskContext';
import { ButtonRow } from './buttonRow';
import { DraftInput } from './draftInput';

/** What a blocked task needs, and the way to unblock it. */
export function TaskBlocked() {
  const styles = useStyles();
  const today = useToday();
  const { todo, access } = useTask();
  const { blocked } = todo;
  // Runs before the check for a block, as hooks must, so each field is read with optional
  // chaining. With no time given, a block set by the reader that waits on Ana reads "You said so ·
  // waiting on Ana".
  const facts = useWorkspaceValue(({ member, me }) => {
    const by = member(blocked?.byMemberId);
    const on = member(blocked?.onMemberId);
    const said = by ? `${by.id === me.id ? 'You' : by.displayName} said so` : 'Marked blocked';
    const at = blocked?.at ? ` ${onDay(blocked.at, today)}` : '';
    return `${said}${at}${on ? ` · waiting on ${on.id === me.id ? 'you' : on.displayName}` : ''}`;
  });
  if (!blocked) return null;
  // The right to answer is tested first, so an editor who also answers gets the text box and not
  // the two buttons.
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <View style={styles.glyph}>
          <StatusGlyph stage="blocked" size={17} />
        </View>
        <View style={styles.words}>
          <Text style={styles.text}>
            <Text style={styles.strong}>Blocked. </Text>
            {blocked.needs ? `It needs: ${blocked.needs}` : null}
          </Text>
          <Text style={styles.facts}>{facts}</Text>
        </View>
      </View>
      {access.answers ? <Answer blocked={blocked} /> : access.canEdit && <Unblock />}
    </View>
  );
}

/** The box in which the person whom the task waits on answers. */
function Answer({ blocked: { at: asked, byMemberId } }: { blocked: NonNullable<Todo['blocked']> }) {
  const { todo, access, ops } = useTask();
  // What is typed belongs to one question, and the next begins with an empty box. If the question is only
  // corrected while somebody types, the text stays.
  const [at, setAt] = useState(asked);
  // The time of the question is part of the key, so each question has a draft of its own within
  // the task.
  const answer = useTyped(`task:${todo.id}:answer:${at}`);
  // Setting state during the render makes React run the component again at once with the new key.
  // It happens once per change, since the two times are then equal. While there is text, the old
  // key stays, and the switch is made as soon as the box is empty.
  if (at !== asked && !answer.text) setAt(asked);
  // Only an agent is named in the placeholder. For a person, or when nobody is found, this is null
  // and the general words are used.
  const agent = useWorkspaceValue(({ member }) => {
    const by = member(byMemberId);
    return by?.kind === 'agent' ? by.displayName : null;
  });
  // An editor may press the button with an empty box and so unblock without an answer. Somebody
  // who may answer but not edit has to type more than spaces first.
  return (
    <>
      <DraftInput
        draft={answer}
        maxLength={8000}
        aria-label="Your answer"
        placeholder={agent ? `Answer ${agent}, and it carries on` : 'Answer, and it moves again'}
      />
      <Button
        size="sm"
        disabled={!access.canEdit && !answer.trimmed}
        busy={answer.busy}
        onPress={() => answer.send(ops.unblock)}
      >
        Answer and unblock
      </Button>
    </>
  );
}

/**
 * The buttons for an editor who does not get the answer box. While the unblocking runs, the second
 * button is disabled, so the needs are not opened for a change halfway through.
 */
function Unblock() {
  const { ops } = useTask();
  const { busy, run } = useBusy();
  return (
    <ButtonRow>
      <Button size="sm" variant="secondary" busy={busy} onPress={() => run(() => ops.unblock(''))}>
        Unblock
      </Button>
      <Button size="sm" variant="ghost" disabled={busy} onPress={() => ops.open('blocked')}>
        Change what it needs
      </Button>
    </ButtonRow>
  );
}

/**
 * The glyph is lowered a little to sit level with the first line of text, as the row itself does
 * not centre its children.
 */
const useStyles = createStyles((c) => ({
  card: {
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.dangerLine,
    backgroundColor: c.dangerSoft,
  },
  line: { flexDirection: 'row', gap: 10 },
  glyph: { marginTop: 2.5 },
  words: { flex: 1, gap: 3 },
  text: { ...type.body, color: c.textStrong },
  strong: { fontWeight: '700' },
  facts: { ...type.meta, color: c.textMuted },
}));
