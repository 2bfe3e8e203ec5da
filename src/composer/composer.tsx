import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { View } from 'react-native';
import { notePushMoment } from '#/core/push/permission';
import type { RoomRef } from '#/core/text/rooms';
import type { OutgoingText, PickedFile } from '#/core/written/types';
import { askAlert } from '#/platform/alert';
import { KeepsFocus } from '#/platform/focus';
import { growing } from '#/platform/growing';
import { tapFeedback } from '#/platform/haptics';
import { Input } from '#/ui/controls/input';
import { createStyles } from '#/ui/theme';
import { ComposerSheets, type OpenSheet } from './composerSheets';
import { useComposerInset } from './inset';
import { Panels } from './panels/panels';
import { REACH, reaching } from './reach';
import {
  mentionsRoomText,
  needsRoomMentionConfirm,
  type RoomMentionPeople,
  roomMentionConfirmLine,
} from './roomMentions';
import { SendButton } from './sendButton';
import { readTyped } from './slash/typedLine';
import { AgentHint, AnswersHint, UsageLine } from './suggestions/hints';
import { startingAgents } from './suggestions/mentions';
import { Popover } from './suggestions/popover';
import { useSuggestions } from './suggestions/useSuggestions';
import { ToolButton } from './toolButton';
import { Tools } from './tools';
import { Tray } from './tray';
import type { Answers, Mentionable, Mentionables, SlashHooks, SlashHost } from './types';
import { useWriting } from './useWriting';

export interface ComposerProps {
  /** Under what the unsent text is kept; null keeps none. */
  draftScope: string | null;
  placeholder?: string;
  disabled?: boolean;
  /** Nothing can be sent for the moment, and nobody begins to write. */
  paused?: boolean;
  members: Mentionables;
  /** Absent where nobody can call on everyone. */
  everyone?: RoomMentionPeople;
  /** The agent of a private agent chat. */
  chatAgent?: Mentionable;
  /** Absent where a text that begins with "/" is a text like any other. */
  slash?: SlashHost;
  /** True, or why files can't be added. */
  canAttach: true | string;
  maxBytes: number | null;
  /** Wins over a draft. */
  initialText?: string;
  /** May come later than the composer. */
  initialPicked?: PickedFile[];
  /** Starts by asking whom to mention. */
  mentionOpen?: boolean;
  /** If it answers false, the message isn't sent: its text and files come back into the box. */
  onSend: (message: OutgoingText) => Promise<boolean | undefined>;
  /** Absent where messages can't be scheduled. */
  onSchedule?: (body: string, at: Date) => Promise<void>;
  actions: { clip: (video: boolean) => void; search: (query: string) => void };
  /** Told with every change whether there is a text. */
  onTyping?: (typing: boolean) => void;
  /** The agent that answers here. */
  answers?: Answers;
  /** What "#" offers. */
  rooms?: RoomRef[];
}

export function Composer({
  draftScope,
  placeholder,
  disabled: closed = false,
  paused = false,
  members,
  everyone,
  chatAgent,
  slash,
  canAttach,
  maxBytes,
  initialText,
  initialPicked,
  mentionOpen = false,
  onSend,
  onSchedule,
  actions,
  onTyping,
  answers,
  rooms,
}: ComposerProps) {
  const styles = useStyles();
  const inset = useComposerInset();
  const [focused, setFocused] = useState(false);
  const disabled = closed || paused;
  // A person who is writing can go on: a locked box would lose the keyboard in the middle of a word.
  const writable = !closed && (!paused || focused);
  const [height, setHeight] = useState(0);
  const [sheet, setSheet] = useState<OpenSheet | null>(null);

  const writing = useWriting({
    draftScope,
    initialText: initialText ?? (mentionOpen ? '@' : undefined),
    onEdit: (next) => onTyping?.(next.trim() !== ''),
  });
  const { text, picked } = writing;
  const { subscribe, now, run, close } = writing.command;
  const { answered, busy } = useSyncExternalStore(subscribe, now);

  const attach = useEffectEvent(writing.attach);
  useEffect(() => {
    if (initialPicked) attach(initialPicked);
  }, [initialPicked]);

  const { inCommand, command, ...found } = useSuggestions({
    text,
    cursor: writing.selection.start,
    disabled: !writable,
    members,
    everyone,
    rooms,
    slash,
  });
  // A line that was answered needs no completion.
  const suggestions = answered?.line === text ? null : found.suggestions;
  const blank = text.trim() === '';
  const filled = !blank || picked.length > 0;
  const agents = startingAgents(text, members.agents, chatAgent);
  const starting = filled && !inCommand && agents.length > 0;
  const hinting = !suggestions && !answered;

  // With files a text is always a message.
  const line = slash && picked.length === 0 ? readTyped(text) : ({ kind: 'text', text } as const);
  const body = (line.kind === 'escaped' ? line.text : text).trim();

  const hooks: SlashHooks = {
    attach: () => setSheet({ kind: 'attach' }),
    clip: actions.clip,
    search: actions.search,
    poll: (start) => setSheet({ kind: 'poll', start }),
  };

  const deliver = () =>
    writing.handOver(() => {
      tapFeedback();
      onTyping?.(false);
      close();
      notePushMoment();
      return onSend({ body, picked });
    });

  const send = () => {
    if (disabled || busy || !filled || writing.written.draft.isUnread()) return;
    if (slash && line.kind === 'command') {
      run(text, () => slash.run(text, hooks));
    } else if (everyone && needsRoomMentionConfirm(everyone.people) && mentionsRoomText(body)) {
      askAlert({
        title: 'Notify everyone?',
        message: roomMentionConfirmLine(everyone.people),
        buttons: [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Send', onPress: deliver },
        ],
      });
    } else {
      deliver();
    }
  };

  // Somebody who holds the button doesn't want to send now, even if this text can't be scheduled.
  const schedule = () => {
    if (blank || picked.length > 0 || line.kind === 'command') return;
    tapFeedback('medium');
    setSheet({ kind: 'schedule' });
  };

  return (
    <>
      <Panels writing={writing} inCommand={line.kind === 'command'} host={slash} composerHeight={height} />
      <View
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height - REACH)}
        pointerEvents="box-none"
        style={[reaching, { paddingBottom: inset }]}
      >
        {suggestions && <Popover suggestions={suggestions} writing={writing} composerHeight={height} />}
        {hinting && command && <UsageLine command={command} />}
        {hinting && starting && <AgentHint agents={agents} />}
        {hinting && !starting && !blank && answers && !/@[\w-]/.test(text) && (
          <AnswersHint answers={answers} />
        )}
        {picked.length > 0 && <Tray picked={picked} onRemove={writing.detach} />}
        <View style={styles.row}>
          <KeepsFocus>
            <ToolButton
              icon="plus"
              label="Add to your message"
              onPress={disabled ? undefined : () => setSheet({ kind: 'attach' })}
            />
          </KeepsFocus>
          <Input
            {...writing.boxProps}
            multiline
            placeholder={placeholder}
            aria-label={placeholder}
            editable={writable}
            autoFocus={mentionOpen}
            onFocus={() => setFocused(true)}
            onBlur={() => {
              setFocused(false);
              onTyping?.(false);
            }}
            style={[styles.box, growing, starting && styles.starting]}
          />
          <SendButton
            ready={!disabled && !busy && filled}
            busy={busy}
            starting={starting}
            onPress={send}
            onLongPress={onSchedule && schedule}
          />
        </View>
        <Tools
          writing={writing}
          shown={focused && writable}
          commands={slash !== undefined}
          // While sending is paused, these tools' sheets would end the writing.
          onEmoji={paused ? undefined : () => setSheet({ kind: 'emoji' })}
          onClip={canAttach === true && !paused ? () => actions.clip(false) : undefined}
        />
        {sheet && (
          <ComposerSheets
            sheet={sheet}
            onClose={() => setSheet(null)}
            attaching={{ canAttach, maxBytes, count: picked.length }}
            place={draftScope ?? ''}
            polls={slash?.polls}
            hooks={hooks}
            onPicked={writing.attach}
            onEmoji={writing.insert}
            // What the person types while the server answers belongs to the next message.
            onSchedule={onSchedule && ((at) => writing.handOver(() => onSchedule(body, at)))}
          />
        )}
      </View>
    </>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 2, paddingTop: 8, paddingHorizontal: 6 },
  box: { flex: 1, minHeight: 44, maxHeight: 132, paddingVertical: 10, borderRadius: 22, lineHeight: 21 },
  starting: { borderWidth: 1.5, borderColor: c.agent },
}));
