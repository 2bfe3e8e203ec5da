import { useSyncExternalStore } from 'react';
import { View } from 'react-native';
import { wholeText } from '../formatting';
import { useRoomAbove } from '../roomAbove';
import type { SlashHost } from '../types';
import type { Writing } from '../useWriting';
import { PrivateAnswers } from './privateAnswers';
import { SlashPanel } from './slashPanel';

interface PanelsProps {
  writing: Writing;
  /** A command stands in the box. */
  inCommand: boolean;
  host: SlashHost | undefined;
  composerHeight: number;
}

/** Where there is less room than this, there is only enough for the last answer. */
const LOW = 240;

/** What commands answered, above the composer. A low screen makes the longest of it scroll. */
export function Panels({ writing, inCommand, host, composerHeight }: PanelsProps) {
  const maxHeight = useRoomAbove(composerHeight);
  const { subscribe, now, run, close } = writing.command;
  const { answered, busy } = useSyncExternalStore(subscribe, now);
  // Unlike `writing`, these stay the same from key to key: a long list isn't drawn again with each.
  const { apply, focus } = writing;
  const write = (text: string) => {
    close();
    apply(wholeText(text));
    focus();
  };
  return (
    <View style={{ maxHeight }}>
      {(!answered || maxHeight > LOW) && (
        <PrivateAnswers writing={writing} inCommand={inCommand} folded={answered !== null} />
      )}
      {host && answered && (
        <SlashPanel
          outcome={answered.outcome}
          host={host}
          busy={busy}
          onClose={close}
          onRun={(step) => run(answered.line, step)}
          onWrite={write}
          onInsert={(text) => {
            close();
            writing.add(text);
          }}
        />
      )}
    </View>
  );
}
