import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { onForeground } from '#/platform/appState';
import { createDraftWriter, joinTexts, readDraft, receiveReturned, returnToDraft } from './drafts';
import { cursorAfter, cursorAt, type Edited, insertAt } from './formatting';
import type { Selection } from './types';

interface WritingOptions {
  draftScope: string | null;
  initialText: string | undefined;
  mentionOpen: boolean;
  /** After every change that the person makes, by typing or with a tool. */
  onEdit: (text: string) => void;
}

export type Writing = ReturnType<typeof useWriting>;

/** The text being written, where the cursor stands in it, and its draft. */
export function useWriting({ draftScope, initialText, mentionOpen, onEdit }: WritingOptions) {
  const box = useRef<TextInput>(null);
  const [start] = useState(() => {
    const draft = draftScope === null ? '' : readDraft(draftScope);
    const given = initialText ?? (mentionOpen ? '@' : undefined);
    return given === undefined ? { text: draft, aside: '' } : { text: given, aside: draft };
  });
  const [drafts] = useState(() => createDraftWriter(start.aside));
  const [text, setText] = useState(start.text);
  const [selection, setSelection] = useState(() => cursorAt(text.length));
  /** Where the box has to put its cursor. It moves freely again once it has told of a change itself. */
  const [placed, setPlaced] = useState<Selection | undefined>(selection);

  const place = (next: Selection) => {
    setSelection(next);
    setPlaced(next);
  };

  const edit = (next: string) => {
    setText(next);
    drafts.write(draftScope, next);
    onEdit(next);
  };

  const clear = () => {
    setText('');
    place(cursorAt(0));
    drafts.write(draftScope, '');
    drafts.flush();
  };

  useEffect(() => {
    const stop = onForeground((active) => !active && drafts.flush());
    return () => {
      stop();
      drafts.flush();
    };
  }, [drafts]);

  const receive = useEffectEvent((returned: string) => {
    const next = joinTexts(text, returned);
    setText(next);
    place({ ...selection });
    drafts.write(draftScope, next);
    drafts.flush();
  });
  useEffect(() => {
    if (draftScope === null) return;
    return receiveReturned(draftScope, (returned) => receive(returned));
  }, [draftScope]);

  /** Takes over what a tool or a menu makes of the text. */
  const apply = (edited: Edited) => {
    edit(edited.text);
    place(edited.selection);
  };

  return {
    text,
    selection,
    apply,
    insert: (piece: string) => apply(insertAt(text, selection, piece)),
    clear,
    focus: () => box.current?.focus(),
    /** A text that wasn't sent after all. The composer may have gone meanwhile. */
    giveBack(returned: string) {
      if (draftScope === null) setText((now) => joinTexts(now, returned));
      else returnToDraft(draftScope, returned);
    },
    boxProps: {
      ref: box,
      value: text,
      selection: placed,
      onChangeText(next: string) {
        setPlaced(undefined);
        // The box tells of its cursor later than of its text, and a browser not always.
        setSelection(cursorAt(cursorAfter(text, selection, next)));
        edit(next);
      },
      onSelectionChange({ nativeEvent }: { nativeEvent: { selection: Selection } }) {
        setPlaced(undefined);
        setSelection(nativeEvent.selection);
      },
    },
  };
}
