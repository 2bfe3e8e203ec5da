/*
 * Shows what agents are told in a conversation and lets the person write, change or clear it. The
 * card itself holds only whether it is being edited, and puts the editor in place of the saved
 * text while it is. What is typed lives in a form kept under the room's id, so it can outlast the
 * editor. A save sends the text with `setGuideline` and hands the answer to `upsertConversation`;
 * the editor closes only if nothing else was typed in the meantime.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { ConversationRecord } from '#/core/records/conversations';
import { firstName, formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Gradient } from '#/platform/gradient';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { useForm, useSubmit } from '#/ui/form';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { Resumed } from '#/ui/resumed';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { useGuidelinesApi } from './api';
import { GUIDELINE_MAX } from './rules';

/** What every agent working in a conversation is told, with a way to change it. */
export function GuidelineCard({ conversation }: { conversation: ConversationRecord }) {
  const { c } = useTheme();
  const styles = useStyles();
  const [editing, setEditing] = useState(false);
  // No guideline and an empty one are the same from here on: both show the invitation to write
  // one.
  const text = conversation.guideline?.text ?? '';
  const place = conversation.kind === 'room' ? `#${conversation.name}` : 'this conversation';
  return (
    <View role="group" aria-label="Guideline" style={styles.card}>
      <View style={styles.head}>
        <View style={styles.tile}>
          <Icon name="file-text" size={17} color={c.textMuted} />
        </View>
        <View style={styles.titles}>
          <Text style={styles.title}>Guideline for agents</Text>
          <Text style={styles.quiet}>
            Every agent working in {place} is told this, alongside its own instructions.
          </Text>
        </View>
      </View>
      {editing ? (
        <GuidelineEditor roomId={conversation.id} saved={text} onClose={() => setEditing(false)} />
      ) : (
        <>
          {text ? (
            <SavedGuideline conversation={conversation} text={text} />
          ) : (
            <Text style={styles.quiet}>
              No guideline yet. Say how agents should work here: tone, what to check first, where things live.
            </Text>
          )}
          <Button
            variant="secondary"
            size="sm"
            icon={text ? 'pencil' : 'plus'}
            onPress={() => setEditing(true)}
          >
            {text ? 'Edit' : 'Write one'}
          </Button>
        </>
      )}
    </View>
  );
}

/** Whether a guideline is folded until somebody wants to read all of it. */
function isLongGuideline(text: string): boolean {
  // Either limit is enough: 421 characters in one line, or nine short lines. Exactly 420
  // characters in eight lines stay open. Only line breaks in the source count, not lines wrapped
  // on the screen, and a break at the very end counts as one more line.
  return text.length > 420 || text.split('\n').length > 8;
}

function SavedGuideline({ conversation, text }: { conversation: ConversationRecord; text: string }) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  const [unfolded, setUnfolded] = useState(false);
  // The empty object lets a conversation without a guideline through; both values are undefined
  // then, and the line about the update is left out.
  const { updatedBy, updatedAt } = conversation.guideline ?? {};
  const author = useWorkspaceValue(({ me, displayName }) =>
    updatedBy === me.id ? 'you' : firstName(displayName(updatedBy)),
  );
  // Kept apart from `folded`, because the button must remain once the text is unfolded: it is also
  // the way to fold it again.
  const long = isLongGuideline(text);
  const folded = long && !unfolded;
  // The fade runs from the card's own colour, fully transparent, to the same colour opaque. Adding
  // `00` for the transparency works only while the theme gives `surfaceRaised` as a six-digit hex
  // colour.
  return (
    <>
      <View style={folded && styles.folded}>
        <Markdown text={text} size="small" />
        {folded && (
          <Gradient colours={[`${c.surfaceRaised}00`, c.surfaceRaised]} to="bottom" style={styles.fade} />
        )}
      </View>
      {long && (
        <Pressable
          role="button"
          aria-expanded={unfolded}
          hitSlop={8}
          onPress={() => setUnfolded(!unfolded)}
          style={styles.unfold}
        >
          <Text style={styles.unfoldText}>{unfolded ? 'Show less' : 'Show all'}</Text>
        </Pressable>
      )}
      {updatedAt && (
        <Text style={styles.meta}>
          Updated by {author} · {formatDay(updatedAt, today)}
        </Text>
      )}
    </>
  );
}

interface GuidelineEditorProps {
  roomId: string;
  /**
   * The guideline as the conversation has it. The form starts from it, "Clear" appears only if
   * there is one, and "Save" compares the draft with it.
   */
  saved: string;
  onClose: () => void;
}

function GuidelineEditor({ roomId, saved, onClose }: GuidelineEditorProps) {
  const styles = useStyles();
  const toast = useToast();
  const { setGuideline } = useGuidelinesApi();
  const upsertConversation = useWorkspaceValue((workspace) => workspace.upsertConversation);
  // The room's id is part of the key, so a draft begun in one room doesn't show up in another.
  const form = useForm(`room:${roomId}:guideline`, { text: saved }, { edits: true });
  const draft = form.fields.text;
  const { busy, run } = useSubmit(form);
  // Counts the text untrimmed, since that is how it is sent.
  const tooLong = draft.length > GUIDELINE_MAX;
  // Clearing comes with closing: a draft that was only left behind would be offered again the next
  // time the editor opens.
  const leave = () => {
    form.clear();
    onClose();
  };

  // Takes the text as an argument because "Clear" saves an empty one whatever the field holds. The
  // field stays editable during the save, so the end has to ask `form.now()`; `draft` is still the
  // value from when the button was pressed. If "Be kind." was sent and the field now says "Be kind
  // to all.", the editor stays open. After "Clear" it closes in any case.
  const save = (text: string) =>
    run(async () => {
      // Waits until the answer is stored, not just received, before it reports success. If either
      // fails, the lines below don't run, and the editor keeps its text.
      await upsertConversation(setGuideline(roomId, text));
      toast.show(
        text.trim() ? 'Guideline saved. Agents here follow it from their next run.' : 'Guideline cleared',
      );
      // What was typed meanwhile is still to be saved.
      if (text === '' || text === form.now().text) onClose();
    }, "Couldn't save it.");

  return (
    <>
      <Resumed form={form} />
      <Input
        multiline
        autoFocus
        value={draft}
        onChangeText={(text) => form.set({ text })}
        invalid={tooLong}
        aria-label="Guideline"
        placeholder="What every agent here should know, for example: answer in short bullet points; staging is the default; release notes live in docs/releases/."
        style={styles.field}
      />
      <Text style={[styles.meta, tooLong && styles.tooLong]}>
        {grouped.format(draft.length)} / {grouped.format(GUIDELINE_MAX)} · Markdown
      </Text>
      <View style={styles.buttons}>
        {saved ? (
          <Button variant="ghost" size="sm" disabled={busy} onPress={() => save('')}>
            Clear
          </Button>
        ) : null}
        <Button variant="ghost" size="sm" disabled={busy} onPress={leave}>
          Cancel
        </Button>
        <Button
          size="sm"
          busy={busy}
          disabled={tooLong || draft.trim() === saved.trim()}
          onPress={() => save(draft)}
        >
          Save
        </Button>
      </View>
    </>
  );
}

/**
 * Writes 4000 as 4,000 whatever the phone's language is. It is built once, not again with every
 * key.
 */
const grouped = new Intl.NumberFormat('en-US');

/**
 * `folded` and `fade` belong together: the text is cut off at a height of 150, and the gradient
 * covers the last 40 of it.
 */
const useStyles = createStyles((c) => ({
  card: {
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceRaised,
  },
  head: { flexDirection: 'row', gap: 12 },
  tile: {
    width: 34,
    height: 34,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.surfaceSunken,
  },
  titles: { flex: 1, gap: 2 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 19.5, fontWeight: '600', color: c.textStrong },
  quiet: { ...type.small, color: c.textMuted },
  folded: { maxHeight: 150, overflow: 'hidden' },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 40 },
  unfold: { alignSelf: 'flex-start' },
  unfoldText: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '600', color: c.textLink },
  meta: { ...type.meta, color: c.textFaint },
  tooLong: { color: c.dangerText },
  field: { minHeight: 160, fontFamily: fonts.sans, fontSize: 15, lineHeight: 21 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 8 },
}));
