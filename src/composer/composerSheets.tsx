/*
 * Shows the one sheet that the composer has open, chosen by `sheet.kind`. It keeps no state: what
 * is picked goes out through the callbacks, and closing is left to the owner, which holds `sheet`
 * and gets `onClose`.
 */
import { PollCreator } from '#/content/polls/pollCreator';
import type { PickedFile } from '#/core/written/types';
import { EmojiPicker } from '#/ui/emoji/picker';
import { AttachSheet } from './attach/attachSheet';
import { ScheduleSheet } from './scheduleSheet';
import type { PollStart, SlashHooks, SlashHost } from './types';

export type OpenSheet =
  { kind: 'attach' } | { kind: 'emoji' } | { kind: 'schedule' } | { kind: 'poll'; start?: PollStart };

interface ComposerSheetsProps {
  /** A key that no other place has. */
  place: string;
  sheet: OpenSheet;
  onClose: () => void;
  /**
   * Compare `canAttach` with true: a string here is truthy as well, so a plain truth test would
   * take it for a yes.
   */
  attaching: { canAttach: true | string; maxBytes: number | null; count: number };
  polls: SlashHost['polls'] | undefined;
  hooks: SlashHooks;
  onPicked: (files: PickedFile[]) => void;
  onEmoji: (text: string) => void;
  onSchedule?: (at: Date) => Promise<void>;
}

export function ComposerSheets({
  place,
  sheet,
  onClose,
  attaching,
  polls,
  hooks,
  onPicked,
  onEmoji,
  onSchedule,
}: ComposerSheetsProps) {
  switch (sheet.kind) {
    case 'attach':
      return (
        <AttachSheet
          {...attaching}
          onClose={onClose}
          onPick={onPicked}
          onClip={hooks.clip}
          onPoll={polls ? () => hooks.poll() : undefined}
        />
      );
    case 'emoji':
      return <EmojiPicker onClose={onClose} onPick={onEmoji} />;
    case 'schedule':
      // Without `onSchedule` this gives undefined, so nothing is drawn although the sheet counts
      // as open. The poll case does the same without `polls`.
      return onSchedule && <ScheduleSheet onClose={onClose} onPick={onSchedule} />;
    case 'poll':
      return (
        polls && (
          <PollCreator
            place={place}
            where={polls.where}
            initial={sheet.start}
            onClose={onClose}
            onPost={polls.post}
          />
        )
      );
  }
}
