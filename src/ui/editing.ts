import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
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
}

/**
 * For a field without a button: its text is saved when the member leaves it, or the screen or sheet around it. It
 * follows the record while nobody types. A refused text stays, to be sent again the next time, unless the record says
 * something newer by then.
 */
export function useEditing({ keep, value, onSave, required, untrimmed }: Editing) {
  const form = formAt(useWorkspaceValue((workspace) => draftScope(workspace, keep)));
  const { text: typed } = useSyncExternalStore(form.subscribe, form.now, form.now).filled;
  /** Whether it was typed since it was sent last. */
  const isNew = useRef(false);
  const sending = useRef<string | null>(null);
  const toast = useToast();
  const tidy = (text: string) => (untrimmed ? text : text.trim());

  const settle = async () => {
    const { text: latest } = form.now().filled;
    if (!latest) return;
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

  // Nobody would see that the record says something newer.
  const forgetOld = useEffectEvent(() => {
    if (typed && typed.from !== value && !form.now().busy) form.clear();
  });
  useLayoutEffect(() => forgetOld(), []);

  // Neither another screen over this one nor going back ends editing on a phone.
  useOnChange(useIsFocused(), (focused) => !focused && settle());
  const leave = useEffectEvent(settle);
  useEffect(
    () => () => {
      leave();
    },
    [],
  );

  return {
    text: typed ? String(typed.to) : value,
    type: (text: string) => {
      isNew.current = true;
      form.fill({ text }, { text: value });
    },
    settle,
  };
}
