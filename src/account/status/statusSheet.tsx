/*
 * Lets the person set or clear their status in a sheet. The form holds the emoji, the words, the
 * choice of when to clear and a picked end; what is shown as chosen is worked out from these on
 * each render, because a picked end can pass while the sheet is open. Saving turns the choice into
 * a moment, and both saving and clearing go through `apply`, which sends the status, closes the
 * sheet and then shows the toast.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { MemberStatus } from '#/core/records/workspace';
import { useHasCome, useToday } from '#/core/today';
import { Button } from '#/ui/controls/button';
import { Choice } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { describe } from '#/ui/dateSheet/moments';
import { Emoji } from '#/ui/emoji/emoji';
import { EmojiPicker } from '#/ui/emoji/picker';
import { type AnyForm, useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';
import { useChangeMe } from '../changeMe';
import { CHOICES, CLEAR_AFTER, type ClearAfter, COMMON, expiryFor } from './clearAfter';
import { endOf } from './ownStatus';

interface StatusBodyProps {
  /** What to start from. */
  initial: MemberStatus | null;
}

/** Changes what stands next to the person's name. */
export function StatusSheet({ initial, onClose }: StatusBodyProps & { onClose: () => void }) {
  return (
    <Sheet
      full
      title="Set a status"
      sub="It shows next to your name, on every workspace on this server"
      onClose={onClose}
    >
      <StatusBody initial={initial} />
    </Sheet>
  );
}

/**
 * Stands inside `Sheet` as a component of its own because `useApply`, which it calls, reaches for
 * the surrounding sheet with `useSheet`.
 */
function StatusBody({ initial }: StatusBodyProps) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  // As it was at first: the button that clears the status must not vanish while the sheet closes.
  const [clearable] = useState(initial !== null);
  // An end that is missing or can't be read becomes null, any other an ISO string.
  const ends = endOf(initial)?.toISOString() ?? null;
  // The record holds only the end, not the choice that led to it. A status set for 30 minutes
  // therefore opens as 'custom' with that end, and one without an end as 'never'.
  const form = useForm('status', {
    emoji: initial?.emoji ?? '',
    text: initial?.text ?? '',
    end: ends,
    clears: (ends ? 'custom' : 'never') as ClearAfter,
  });
  const { emoji, text, end } = form.fields;
  // The end may have been chosen days ago.
  const passed = useHasCome(end);
  // Worked out here and not written to the form. With a picked end of 9:00, the sheet shows and
  // saves 'never' from 9:00 on, so that a status isn't sent with an end in the past.
  const clears = form.fields.clears === 'custom' && passed ? 'never' : form.fields.clears;
  // Null once it has passed, so the date sheet isn't opened on an old moment either.
  const moment = end === null || passed ? null : new Date(end);
  const { busy, apply } = useApply(form);
  // One state for both pickers, so that at most one of them is open.
  const [picking, setPicking] = useState<'emoji' | 'moment'>();
  const stopPicking = () => setPicking(undefined);

  // Pressing 'custom' again opens the date sheet again, which is how a picked end is changed.
  const choose = (choice: ClearAfter) => {
    form.set({ clears: choice });
    if (choice === 'custom') setPicking('moment');
  };

  const save = () => {
    // Counted from the moment of saving, not of choosing: '30m' chosen at 9:00 and saved at 9:10
    // ends at 9:40. This `end` hides the one from the form, which is only the picked moment.
    const end = expiryFor(clears, moment);
    const status = { emoji, text: text.trim(), expiresAt: end?.toISOString() ?? null };
    apply(status, end ? `Status set until ${describe(end, today)}` : 'Status set');
  };

  // The common ones are offered only while there are no words, so they can't overwrite typed text.
  // Pressing one sets emoji, words and choice together, and the list goes away. Saving needs an
  // emoji or words, since a status with neither counts as none.
  return (
    <>
      <FormFields form={form}>
        <View style={styles.words}>
          <Pressable
            role="button"
            aria-label="Pick an emoji"
            onPress={() => setPicking('emoji')}
            style={({ pressed }) => [styles.emoji, pressed && styles.pressed]}
          >
            {emoji ? (
              <Emoji code={emoji} size={26} style={styles.character} />
            ) : (
              <Icon name="smile-plus" size={22} color={c.textMuted} />
            )}
          </Pressable>
          <Input
            value={text}
            onChangeText={(next) => form.set({ text: next })}
            maxLength={100}
            placeholder="What's your status?"
            aria-label="Status"
            style={styles.text}
          />
        </View>
        {text === '' && (
          <>
            <Label>Common</Label>
            <ActionList>
              {COMMON.map((common) => (
                <Action
                  key={common.text}
                  lead={<Emoji code={common.emoji} size={22} style={styles.character} />}
                  label={common.text}
                  sub={CLEAR_AFTER[common.clears]}
                  onPress={() => form.set(common)}
                />
              ))}
            </ActionList>
          </>
        )}
        <Label>Clear after</Label>
        <View role="radiogroup" aria-label="Clear after" style={styles.choices}>
          {CHOICES.map((choice) => (
            <Choice
              key={choice}
              on={choice === clears}
              label={
                choice === 'custom' && clears === 'custom' && moment
                  ? `Until ${describe(moment, today)}`
                  : CLEAR_AFTER[choice]
              }
              onPress={() => choose(choice)}
            />
          ))}
        </View>
      </FormFields>
      <View style={styles.buttons}>
        {clearable && (
          <Button variant="secondary" size="lg" disabled={busy} onPress={() => apply(null, 'Status cleared')}>
            Clear status
          </Button>
        )}
        <Button size="lg" busy={busy} disabled={!emoji && !text.trim()} onPress={save} style={styles.save}>
          Save status
        </Button>
      </View>
      {picking === 'emoji' && (
        <EmojiPicker onPick={(code) => form.set({ emoji: code })} onClose={stopPicking} />
      )}
      {picking === 'moment' && (
        <DateTimeSheet
          title="Clear status at"
          initial={moment}
          action="Clear then"
          onPick={async (at) => form.set({ end: at.toISOString() })}
          onClose={stopPicking}
        />
      )}
    </>
  );
}

/** Sends a status, and says so once the sheet has gone. */
function useApply(form: AnyForm) {
  const toast = useToast();
  const changeMe = useChangeMe();
  const { finish } = useSheet();
  const { busy, run } = useSubmit(form);
  // A null status clears it. `done` is the text of the toast.
  const apply = (status: MemberStatus | null, done: string) =>
    run(async () => {
      // Must come before `finish`: if it throws, the sheet stays open with everything that was
      // entered.
      await changeMe({ status });
      finish(() => toast.show(done));
    }, "Couldn't set it.");
  return { busy, apply };
}

const useStyles = createStyles((c) => ({
  words: { flexDirection: 'row', gap: 8 },
  emoji: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  character: { fontFamily: fonts.sans, fontSize: 22, color: c.textBody },
  text: { flex: 1, minHeight: 52 },
  choices: { gap: 8 },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 20 },
  save: { flex: 1 },
}));
