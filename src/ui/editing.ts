import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useOnChange } from '#/core/onChange';
import { useToast } from './toast';

export interface Editing {
  value: string;
  onSave: (text: string) => Promise<unknown>;
  /** Left empty, the old text comes back. */
  required?: boolean;
  /** Spaces and lines around it belong to the text. */
  untrimmed?: boolean;
}

/**
 * For a field without a button: its text is saved when the member leaves it, or the screen or sheet around it. It
 * follows the record while nobody types. A refused text stays, to be sent again the next time.
 */
export function useEditing({ value, onSave, required, untrimmed }: Editing) {
  /** What was typed and isn't saved yet. */
  const [typed, setTyped] = useState<string | null>(null);
  const latest = useRef<string | null>(null);
  const sending = useRef<string | null>(null);
  const type = (text: string | null) => {
    latest.current = text;
    setTyped(text);
  };
  const toast = useToast();
  const tidy = (text: string) => (untrimmed ? text : text.trim());

  const settle = async () => {
    if (latest.current === null) return;
    const text = tidy(latest.current);
    if (text === sending.current) return;
    const unchanged = text === value && sending.current === null;
    if (unchanged || (required && !text.trim())) {
      type(null);
      return;
    }
    sending.current = text;
    const saved = () => {
      if (latest.current !== null && tidy(latest.current) === text) type(null);
    };
    await onSave(text).then(saved, toast.fail);
    if (sending.current === text) sending.current = null;
  };

  // Neither another screen over this one nor going back ends editing on a phone.
  useOnChange(useIsFocused(), (focused) => !focused && settle());
  const leave = useEffectEvent(settle);
  useEffect(
    () => () => {
      leave();
    },
    [],
  );

  return { text: typed ?? value, type, settle };
}
