/*
 * Shows the menu that fits the current suggestions and turns a pick into an edit of the draft. The
 * kind of suggestion selects the menu, the menu returns a bare word, and a handler here works out
 * the new text and cursor for `writing.apply`. Mentions and rooms are inserted at the cursor,
 * while a command replaces the whole draft.
 */
import { View } from 'react-native';
import { insertRoom } from '#/core/text/rooms';
import { KeepsFocus } from '#/platform/focus';
import { ScrollView } from '#/platform/scrollView';
import { createStyles } from '#/ui/theme';
import { cursorAt, wholeText } from '../formatting';
import { REACH } from '../reach';
import { useRoomAbove } from '../roomAbove';
import type { Writing } from '../useWriting';
import { insertMention } from './mentions';
import { CommandMenu, MentionMenu, RoomMenu } from './menus';
import type { Suggestions } from './useSuggestions';

interface PopoverProps {
  suggestions: Suggestions;
  writing: Writing;
  composerHeight: number;
}

/**
 * Taken off REACH both for the frame's height and for the list's limit. The two must stay equal,
 * or the list could outgrow its frame.
 */
const GAP = 6;

/** Floats over the messages, right above the composer. The person's pick replaces what they typed of it. */
export function Popover({ suggestions, writing, composerHeight }: PopoverProps) {
  const styles = useStyles();
  // The smaller value wins, so the list fits both its frame and the room above the composer;
  // longer lists scroll.
  const maxHeight = Math.min(REACH - GAP, useRoomAbove(composerHeight));
  const { text, selection, apply, focus } = writing;

  const pickMention = (handle: string) => {
    apply(insertMention(text, selection.start, handle));
    focus();
  };
  // `insertRoom` returns the cursor as a bare position, which has to become a selection before it
  // can be applied.
  const pickRoom = (name: string) => {
    const inserted = insertRoom(text, selection.start, name);
    apply({ text: inserted.text, selection: cursorAt(inserted.cursor) });
    focus();
  };
  const pickCommand = (name: string) => apply(wholeText(`/${name} `));

  return (
    <View style={styles.reach}>
      <KeepsFocus style={styles.popover}>
        <ScrollView
          keyboardShouldPersistTaps="always"
          style={[styles.scroll, { maxHeight }]}
          contentContainerStyle={styles.menu}
        >
          {suggestions.kind === 'rooms' && <RoomMenu rooms={suggestions.rooms} onPick={pickRoom} />}
          {suggestions.kind === 'commands' && <CommandMenu rows={suggestions.rows} onPick={pickCommand} />}
          {suggestions.kind === 'mentions' && (
            <MentionMenu options={suggestions.options} onPick={pickMention} />
          )}
        </ScrollView>
      </KeepsFocus>
    </View>
  );
}

/**
 * The frame keeps its full height and pushes a short list to its lower end; `box-none` lets
 * touches on the empty part reach what lies behind. The inner radius of 15 is the outer 16 less
 * the border of 1.
 */
const useStyles = createStyles((c) => ({
  reach: {
    position: 'absolute',
    top: 0,
    left: 10,
    right: 10,
    height: REACH - GAP,
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
  popover: {
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    shadowColor: '#000000',
    shadowOpacity: 0.16,
    shadowRadius: 20,
    shadowOffset: { width: 0, height: 8 },
    elevation: 10,
  },
  scroll: { borderRadius: 15 },
  menu: { paddingBottom: 6 },
}));
