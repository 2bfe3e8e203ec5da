import { useState } from 'react';
import { View } from 'react-native';
import { useComposerInset } from '#/conversations/insets';
import type { RoomRef } from '#/core/text/rooms';
import { IconButton } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import type { RoomMentionPeople } from './roomMentions';
import type { Mentionable, PickedFile } from './types';

export interface ComposerProps {
  /** Under what the unsent text is kept; null keeps none. */
  draftScope: string | null;
  placeholder?: string;
  disabled?: boolean;
  members: Mentionable[];
  everyone?: RoomMentionPeople;
  /** The agent of a private agent chat. */
  chatAgent?: Mentionable;
  /** True, or why files can't be added. */
  canAttach: true | string;
  maxBytes: number | null;
  initialText?: string;
  initialPicked?: PickedFile[];
  mentionOpen?: boolean;
  /** False refuses the message: it comes back. */
  onSend: (message: { body: string; picked: PickedFile[] }) => Promise<boolean | undefined>;
  onSchedule?: (body: string, at: Date) => Promise<void>;
  actions: { clip: (video: boolean) => void; search: (query: string) => void };
  onTyping?: (typing: boolean) => void;
  answers?: { name: string; handle: string; note?: string };
  rooms?: RoomRef[];
}

export function Composer({ placeholder, disabled, initialText = '', onSend, onTyping }: ComposerProps) {
  const [text, setText] = useState(initialText);
  const inset = useComposerInset();
  return (
    <View style={{ flexDirection: 'row', padding: 8, paddingBottom: inset }}>
      <Input
        multiline
        placeholder={placeholder}
        aria-label={placeholder}
        editable={!disabled}
        value={text}
        onChangeText={(next) => {
          setText(next);
          onTyping?.(next.trim() !== '');
        }}
        style={{ flex: 1 }}
      />
      <IconButton
        icon="send"
        label="Send"
        disabled={disabled || text.trim() === ''}
        onPress={async () => {
          setText('');
          if ((await onSend({ body: text.trim(), picked: [] })) === false) setText(text);
        }}
      />
    </View>
  );
}
