import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { KeyboardEvents } from 'react-native-keyboard-controller';
import { useOnChange } from '#/core/onChange';
import { useWorkspaceValue } from '#/core/workspace/context';
import { draftScope } from '#/core/written/draftScope';
import { formAt } from '#/core/written/form';
import type { FormName } from '#/core/written/formNames';
import { useToast } from './toast';

export interface Editing {
  /** What the text belongs to. The phone keeps it until the server has accepted it. */
  keep: FormName;
  value: string;
  onSave: (text: string) => Promise<unknown>;
  /** Left empty, the old text comes back. */
  required?: boolean;
  /** Spaces and lines around it belong to the text. */
  untrimmed?: boolean;
  /** For long texts: what somebody else saved meanwhile is replaced only once the person says so. */
  long?: boolean;
}

const UNDECIDED = 'Somebody else has changed that text meanwhile. Yours is kept there, and not saved yet.';

/**
 * For a field without a button: its text is saved when the member leaves the field, or the screen or sheet
 * around it. The field follows the record while nobody types. A refused text stays, to be sent again the next
 * time, unless the record says something newer by then. `theirs` is what somebody else saved while the person
 * wrote a long text, and leaves the choice to the person.
 */
export function useEditing({ keep, value, onSave, required, untrimmed, long }: Editing) {
  const form = formAt(useWorkspaceValue((workspace) => draftScope(workspace, keep)));
  const { text: typed } = useSyncExternalStore(form.subscribe, form.now, form.now).filled;
  /** Whether it was typed since it was sent last. */
  const isNew = useRef(false);
  const sending = useRef<string | null>(null);
  const toast = useToast();
  const tidy = (text: string) => (untrimmed ? text : text.trim());
  const isOther = (text: unknown) => String(text).trim() !== value.trim();
  const isOvertaken = () => {
    const now = form.now();
    const { text } = now.filled;
    return Boolean(long && text && !now.busy && isOther(text.from) && isOther(text.to));
  };

  const settle = async () => {
    const { text: latest } = form.now().filled;
    if (!latest || isOvertaken()) return;
    const text = tidy(String(latest.to));
    if (text === sending.current) return;
    const unchanged = text === value && sending.current === null;
    if (unchanged || (required && !text.trim())) {
      form.clear();
      return;
    }
    if (!isNew.current && latest.from !== value) return;
    isNew.current = false;
    sending.current = text;
    await form
      .send(
        () => onSave(text),
        () => null,
      )
      .catch(toast.fail);
    if (sending.current === text) sending.current = null;
  };

  // If the server saved our text but its answer was lost, the new text in the record is ours, not somebody
  // else's.
  useEffect(() => {
    if (long) form.follow({ text: value });
  });

  // A text left from before would hide what the record says by now.
  const forgetOld = useEffectEvent(() => {
    if (typed && typed.from !== value && !form.now().busy && !long) form.clear();
  });
  useLayoutEffect(() => forgetOld(), []);

  const goAway = () => {
    if (isOvertaken()) toast.show(UNDECIDED, { icon: 'triangle-alert', duration: 8000 });
    else settle();
  };
  // On a phone the field keeps the focus when another screen opens over it, or the person goes back.
  useOnChange(useIsFocused(), (focused) => !focused && goAway());
  const leave = useEffectEvent(goAway);
  useEffect(
    () => () => {
      leave();
    },
    [],
  );
  // The phone's back key closes the keyboard, but the field keeps the focus. Many put the phone away then, so
  // the text is saved.
  const pause = useEffectEvent(() => {
    if (isNew.current) settle();
  });
  useEffect(() => {
    const closed = KeyboardEvents.addListener('keyboardDidHide', () => pause());
    return () => closed.remove();
  }, []);

  return {
    text: typed ? String(typed.to) : value,
    type: (text: string) => {
      isNew.current = true;
      form.fill({ text }, { text: value });
    },
    settle,
    theirs: isOvertaken() ? value : null,
    keepTheirs: form.clear,
    replaceTheirs: () => {
      isNew.current = true;
      form.overtaken({ text: value });
      return settle();
    },
  };
}
