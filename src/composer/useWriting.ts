import { useLayoutEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { joinTexts } from '#/core/written/joinTexts';
import type { PickedFile } from '#/core/written/types';
import { useDraft } from '#/core/written/useDraft';
import { createWritten, writtenAt } from '#/core/written/written';
import { commandsAt } from './commands';
import { cursorAfter, cursorAt, type Edited, insertAt, wholeText } from './formatting';
import type { Selection } from './types';

interface WritingOptions {
  draftScope: string | null;
  initialText: string | undefined;
  /** After every change that the person makes, by typing or with a tool. */
  onEdit: (text: string) => void;
}

/**
 * For how long a phone's field may still hold what was sent. It refuses to be emptied when a letter was typed in the
 * meantime, and then tells of the sent text with that letter behind it.
 */
const LINGERS_MS = 300;

export type Writing = ReturnType<typeof useWriting>;

/** What is written at a place, in one of its boxes, and where the cursor stands there. */
export function useWriting({ draftScope, initialText, onEdit }: WritingOptions) {
  const box = useRef<TextInput>(null);
  const [unkept] = useState(() => createWritten(null));
  const written = draftScope === null ? unkept : writtenAt(draftScope);
  const { draft } = written;
  const commands = commandsAt(written);
  const now = useDraft(draft, initialText);
  const { text, picked } = now;
  const [selected, setSelected] = useState(() => cursorAt(text.length));
  /** Where the box has to put its cursor. Once it reports a change itself, the cursor moves freely again. */
  const [placed, setPlaced] = useState<Selection | undefined>(selected);
  const selection = within(selected, text);

  const place = (next: Selection) => {
    setSelected(next);
    setPlaced(next);
  };

  /** The text as this box changed it last. */
  const own = useRef(text);
  const edit = (next: string) => {
    own.current = next;
    draft.write(next);
    commands.command.corrected();
    onEdit(next);
  };
  /** What was sent last, the whole text that the field told of last, and when that was. */
  const lingering = useRef({ sent: '', told: '', at: 0 });
  /** The text that the person means: the field may still hold a sent one in front of it. */
  const meant = (next: string): string => {
    const { sent, told, at } = lingering.current;
    const lingers =
      Date.now() - at < LINGERS_MS &&
      next.length > told.length &&
      next.startsWith(told) &&
      // Nothing else was written since, and nothing came back.
      draft.now().text === told.slice(sent.length);
    lingering.current = lingers ? { sent, told: next, at: Date.now() } : { sent: '', told: '', at: 0 };
    return lingers ? next.slice(sent.length) : next;
  };
  // The draft was changed by another box, or by a text that came back: the cursor stays where it was. But whoever is in
  // an empty box goes on behind what comes there.
  useLayoutEffect(() => {
    if (text === own.current) return;
    const wasEmpty = !own.current.trim();
    own.current = text;
    const isFocused = box.current?.isFocused();
    if (wasEmpty && isFocused) return place(cursorAt(text.length));
    setSelected((last) => within(last, text));
    setPlaced((last) => (isFocused ? within(last ?? selection, text) : undefined));
  });

  /** Takes over what a tool or a menu makes of the text. */
  const apply = (edited: Edited) => {
    edit(edited.text);
    place(edited.selection);
  };

  return {
    /** All that is kept of the place. */
    written,
    ...commands,
    text,
    picked,
    selection,
    apply,
    insert: (piece: string) => apply(insertAt(text, selection, piece)),
    /** Puts a text below what is written, to go on there. */
    add(piece: string) {
      apply(wholeText(joinTexts(text, piece)));
      box.current?.focus();
    },
    /** The same for a text that comes by itself: it doesn't interrupt a person who is typing. */
    receive(piece: string, inFront: boolean) {
      if (text.trim()) draft.putBack({ text: piece, picked: [] });
      else apply(wholeText(piece));
      if (inFront) box.current?.focus();
    },
    focus: () => box.current?.focus(),
    attach: (files: PickedFile[]) => draft.attach(files),
    detach: (file: PickedFile) => draft.detach(file),
    /** Empties the box for `send`. If that refuses, text and files come back, even if this box has gone. */
    handOver(send: () => Promise<unknown>) {
      // A second press sends nothing.
      if (now === draft.now()) {
        const sending = { sent: text, told: text, at: Infinity };
        lingering.current = sending;
        // A slow phone is busy with the message first, and hears of letters only afterwards.
        setTimeout(() => {
          sending.at = Date.now();
        });
      }
      return written.handOver(now, send);
    },
    boxProps: {
      ref: box,
      value: text,
      selection: placed && within(placed, text),
      onChangeText(told: string) {
        const next = meant(told);
        setPlaced(undefined);
        // The box reports its cursor later than its text, and a browser sometimes not at all.
        setSelected(cursorAt(cursorAfter(text, selection, next)));
        edit(next);
      },
      onSelectionChange({ nativeEvent }: { nativeEvent: { selection: Selection } }) {
        setPlaced(undefined);
        setSelected(nativeEvent.selection);
      },
    },
  };
}

function within({ start, end }: Selection, text: string): Selection {
  return { start: Math.min(start, text.length), end: Math.min(end, text.length) };
}
