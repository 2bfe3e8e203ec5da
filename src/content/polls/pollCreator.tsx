/*
 * Lets a person write a poll in a sheet, see how it will look, and post it. Texts and settings
 * live in one stored form, keyed by the place and the starting question. Each render derives a
 * PollForm from it, which feeds both the preview and the Post button in the sheet's foot. Post
 * checks that form again at the press, hands the draft to onPost, and closes the sheet only once
 * that has succeeded. The closing time is picked in a second sheet beside the first.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { MAX_ANSWERS, MAX_QUESTION, MAX_WITH_ADDED, type PollDraft } from '#/core/records/polls';
import { useNow } from '#/core/today';
import { useScreenFocused } from '#/platform/screenFocused';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Switch } from '#/ui/controls/switch';
import { Hint, Label } from '#/ui/controls/text';
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { describe, nextWeekday, tomorrowAt } from '#/ui/dateSheet/moments';
import { type AnyForm, useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { PressableText } from '#/ui/pressable';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { PollView } from './pollView';
import { draftOf, draftProblem, type PollForm, previewPoll } from './rules';
import { newAnswer, type WrittenAnswer, WrittenAnswers, withAnother } from './writtenAnswers';

interface PollCreatorProps {
  /** Identifies the conversation or thread: each keeps an unposted poll of its own. */
  place: string;
  /** The place it posts into, as in "Posts in #general". */
  where: string;
  initial?: Pick<PollDraft, 'question' | 'options'>;
  onClose: () => void;
  /**
   * Must reject when posting fails: a promise that resolves closes the sheet.
   */
  onPost: (draft: PollDraft) => Promise<void>;
}

export function PollCreator({ place, where, initial, onClose, onPost }: PollCreatorProps) {
  const styles = useStyles();
  const now = useNow();
  // The initializer runs once, so the random keys that newAnswer gives the rows stay the same from
  // render to render. The question used in the form's key below stays fixed too, even if `initial`
  // changes later.
  const [start] = useState(() => ({
    question: initial?.question ?? '',
    answers: firstAnswers(initial?.options),
    multiple: false,
    anonymous: false,
    allowAdding: false,
    closing: null as string | null,
  }));
  // A poll whose question came with a command is kept apart from others that weren't posted.
  const written = useForm(`new poll:${place}:${start.question}`, start);
  // Answers and closing time are taken out because the form holds them in another shape than
  // PollForm does: rows with keys, and ISO text instead of a Date. What remains in `fields` goes
  // into PollForm as it is.
  const { answers, closing, ...fields } = written.fields;
  const { question, multiple, anonymous, allowAdding } = fields;
  const closesAt = closing === null ? null : new Date(closing);
  const setClosesAt = (at: Date | null) => written.set({ closing: at?.toISOString() ?? null });
  // Passes the change on as a function of the form's own rows, so that it doesn't depend on the
  // rows of this render. The `now` in it is the form's current fields, not the time above.
  const setAnswers = (change: (rows: readonly WrittenAnswer[]) => readonly WrittenAnswer[]) =>
    written.set((now) => ({ answers: change(now.answers) }));
  const [pickingTime, setPickingTime] = useState(false);
  const [dragging, setDragging] = useState(false);

  const texts = answers.map(({ text }) => text);
  // PollForm wants plain texts, in the order of the rows and with blank ones still among them;
  // draftProblem and draftOf skip the blanks themselves.
  const form: PollForm = { ...fields, answers: texts, closesAt };

  const focused = useScreenFocused();
  const close = () => {
    // Closing the sheet gives the poll up, unless a notification has closed it by leading elsewhere.
    if (focused && !written.busy) written.clear();
    // Runs in either case; only the stored text depends on the check above. A sheet closed while
    // `written.busy` is set leaves the text in the form.
    onClose();
  };

  return (
    <>
      <Sheet
        full
        title="Create a poll"
        sub={`Posts in ${where}`}
        onClose={close}
        scrollEnabled={!dragging}
        foot={<Post written={written} form={form} onPost={onPost} />}
      >
        <FormFields form={written}>
          <Label>Question</Label>
          <Input
            multiline
            autoFocus={!initial?.question}
            aria-label="Question"
            placeholder="Ask a question"
            maxLength={MAX_QUESTION}
            value={question}
            onChangeText={(text) => written.set({ question: text })}
            style={styles.question}
          />
          <Label>Answers</Label>
          <WrittenAnswers answers={answers} setAnswers={setAnswers} onDragging={setDragging} />
          {answers.length < MAX_ANSWERS && (
            <Button
              variant="ghost"
              size="sm"
              icon="plus"
              onPress={() => setAnswers((rows) => withAnother(rows))}
            >
              Add an answer
            </Button>
          )}
          <Label>Settings</Label>
          <Setting
            title="Let people pick more than one"
            sub="Each person can choose several answers."
            on={multiple}
            onChange={(on) => written.set({ multiple: on })}
          />
          <Setting
            title="Anonymous votes"
            sub="Only the counts show, to everyone, you included. It stays that way."
            on={anonymous}
            onChange={(on) => written.set({ anonymous: on })}
          />
          <Setting
            title="Close automatically"
            sub={closesAt ? `Closes ${describe(closesAt, now)}` : 'It closes by itself at a time you pick.'}
            on={closesAt !== null}
            onChange={(on) => (on ? setPickingTime(true) : setClosesAt(null))}
            onPressSub={closesAt ? () => setPickingTime(true) : undefined}
          />
          <Setting
            title="Let others add answers"
            sub={`Anyone here can add one while it's open, up to ${MAX_WITH_ADDED} in all.`}
            on={allowAdding}
            onChange={(on) => written.set({ allowAdding: on })}
          />
        </FormFields>
        <Hint>These can't be changed once it's posted.</Hint>
        <Label>Preview</Label>
        <PollView poll={previewPoll(form)} mine={[]} closed={false} asker />
      </Sheet>
      {pickingTime && (
        <ClosingTime initial={closesAt} onPick={setClosesAt} onClose={() => setPickingTime(false)} />
      )}
    </>
  );
}

/**
 * Makes the starting rows: the given options, cut to MAX_ANSWERS, with blank rows added until
 * there are two. No options give two blanks, one option gives itself and a blank, and four stay
 * four.
 */
function firstAnswers(options: string[] = []): readonly WrittenAnswer[] {
  const given = options.slice(0, MAX_ANSWERS).map(newAnswer);
  // Two blanks go on the end and the slice drops the surplus. With one option the list is three
  // long and is cut at max(2, 1) = 2.
  return [...given, newAnswer(), newAnswer()].slice(0, Math.max(2, given.length));
}

interface SettingProps {
  title: string;
  sub: string;
  /**
   * Comes from the caller, as the row keeps no state of its own. Pressing the closing switch just
   * opens the time sheet, and it shows as on once a time has been picked.
   */
  on: boolean;
  onChange: (on: boolean) => void;
  /** Makes the line below the title a link. */
  onPressSub?: () => void;
}

/**
 * The title doubles as the label of the switch. Without onPressSub the line below gets no role, no
 * press handler and no underline, so it stays plain text.
 */
function Setting({ title, sub, on, onChange, onPressSub }: SettingProps) {
  const styles = useStyles();
  return (
    <View style={styles.setting}>
      <View style={styles.settingWords}>
        <Text style={styles.settingTitle}>{title}</Text>
        <PressableText
          role={onPressSub && 'button'}
          onPress={onPressSub}
          style={[styles.settingSub, onPressSub && styles.link]}
        >
          {sub}
        </PressableText>
      </View>
      <Switch label={title} on={on} onChange={onChange} />
    </View>
  );
}

interface PostProps extends Pick<PollCreatorProps, 'onPost'> {
  written: AnyForm;
  form: PollForm;
}

/**
 * useSheet is called here, in the component rendered as the sheet's foot, and not in PollCreator,
 * which itself renders the Sheet.
 */
function Post({ written, form, onPost }: PostProps) {
  const styles = useStyles();
  const { close } = useSheet();
  const { busy, run } = useSubmit(written);
  // Judged against useNow's time at each render, so a closing time less than a minute ahead of it
  // disables the button.
  const problem = draftProblem(form, useNow().getTime());
  // The order matters: if the check throws or onPost rejects, close() is skipped, the sheet stays
  // open with the text in it, and `run` gets the failure.
  const post = async () => {
    // The closing time may have come near since this was drawn.
    const late = draftProblem(form);
    if (late) throw new Error(late);
    // draftOf drops blank rows but not repeated answers, so it relies on the check above having
    // ruled those out.
    await onPost(draftOf(form));
    close();
  };
  // While the question is blank the hint is held back, so a fresh sheet doesn't open with a
  // complaint. The button is disabled all the same.
  return (
    <>
      {problem && form.question.trim() ? <Hint style={styles.problem}>{problem}</Hint> : null}
      <Button
        full
        size="lg"
        variant="agent"
        disabled={problem !== null}
        busy={busy}
        onPress={() => run(post, "The poll didn't post. Try again.")}
      >
        Post poll
      </Button>
    </>
  );
}

interface ClosingTimeProps {
  /**
   * The time chosen earlier, or null when the switch is just being turned on.
   */
  initial: Date | null;
  onPick: (at: Date) => void;
  onClose: () => void;
}

const FIVE_MINUTES_MS = 300_000;
/**
 * Friday as Date.getDay counts the days, with Sunday as 0.
 */
const FRIDAY = 5;

/**
 * An hour from now, rounded up to a full five minutes. Twelve steps of five minutes are added
 * before rounding, so 10:02 gives 11:05, while 10:00 sharp gives 11:00. The result is never less
 * than an hour away.
 */
function inAnHour(now: Date): Date {
  return new Date(Math.ceil(now.getTime() / FIVE_MINUTES_MS + 12) * FIVE_MINUTES_MS);
}

/**
 * Picking only writes the date into the form, so the async wrapper has nothing to wait for.
 * Nothing here checks that the time is far enough ahead; draftProblem does that for the Post
 * button.
 */
function ClosingTime({ initial, onPick, onClose }: ClosingTimeProps) {
  return (
    <DateTimeSheet
      title="Close the poll"
      sub="Votes stop then, and everyone sees the result."
      action="Close it"
      initial={initial}
      presets={(now) => [
        { label: 'In an hour', at: inAnHour(now) },
        { label: 'Tomorrow morning', at: tomorrowAt(now, 9) },
        { label: 'Friday afternoon', at: nextWeekday(now, FRIDAY, 17) },
      ]}
      onPick={async (at) => onPick(at)}
      onClose={onClose}
    />
  );
}

const useStyles = createStyles((c) => ({
  question: { minHeight: 56 },
  setting: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 14, paddingVertical: 8 },
  settingWords: { flex: 1, gap: 2 },
  settingTitle: {
    fontFamily: fonts.sans,
    fontSize: 15.5,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  settingSub: { ...type.small, alignSelf: 'flex-start', color: c.textMuted },
  link: { color: c.textBody, textDecorationLine: 'underline' },
  problem: { marginTop: 0, textAlign: 'center' },
}));
