import { useEffect, useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Pin } from '#/core/records/messages';
import { reasonOf } from '#/core/server/reason';
import { firstName, formatDay, formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Note } from '#/ui/controls/card';
import { ActionList } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine } from '#/ui/controls/text';
import { useSheet } from '#/ui/sheet';
import { SheetScroll } from '#/ui/sheetScroll';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { shownAuthor } from '../messages/author';

interface PinsProps {
  conversation: ConversationRecord;
  onJump: (messageId: string, parentId: string | null) => void;
}

/** A conversation's pinned messages. */
export function Pins({ conversation, onJump }: PinsProps) {
  const { pins, problem } = usePins(conversation.id);
  const { close } = useSheet();
  return (
    <SheetScroll style={{ flex: 1 }} contentStyle={{ paddingBottom: 12 }}>
      {!pins && (problem ? <ErrorLine>{problem}</ErrorLine> : <Spinner size={18} />)}
      {pins?.length === 0 && <Note icon="pin">Nothing pinned yet. Long-press a message and choose Pin.</Note>}
      {pins && pins.length > 0 && (
        <ActionList>
          {pins.map((pin) => (
            <PinRow
              key={pin.messageId}
              pin={pin}
              onPress={() => close(() => onJump(pin.messageId, pin.message.parentId))}
            />
          ))}
        </ActionList>
      )}
    </SheetScroll>
  );
}

function usePins(id: string) {
  const loadPins = useWorkspaceValue((workspace) => workspace.loadPins);
  const loaded = useWorkspaceValue(({ state }) => state.pins.get(id));
  const [pins, setPins] = useState(loaded);
  const [problem, setProblem] = useState<string>();
  // Each change makes the workspace forget the list. What is shown stays until the next one is there.
  if (loaded && loaded !== pins) setPins(loaded);

  useEffect(() => {
    const load = () =>
      loadPins(id).then(
        () => setProblem(undefined),
        (error) => setProblem(reasonOf(error)),
      );
    load();
    return onWorkspaceEvent((event) => {
      if (event.type === 'pin.changed' && event.roomId === id) load();
    });
  }, [id, loadPins]);
  return { pins, problem };
}

function PinRow({ pin, onPress }: { pin: Pin; onPress: () => void }) {
  const styles = useStyles();
  const { message, pinnedBy, pinnedAt } = pin;
  const { author, name, pinner } = useWorkspaceValue(({ member, displayName }) => {
    const shown = shownAuthor(message, member, false);
    return {
      author: member(shown.standInFor ?? message.authorMemberId),
      name: shown.name,
      pinner: firstName(displayName(pinnedBy)),
    };
  });
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Avatar
        name={author?.displayName}
        handle={author?.handle}
        kind={author?.kind}
        photo={author?.photoUrl}
        size={30}
      />
      <View style={styles.words}>
        <View style={styles.top}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.meta}>{formatTime(message.createdAt)}</Text>
        </View>
        <Text numberOfLines={3} style={styles.text}>
          {plainText(message.body) || 'A file'}
        </Text>
        <Text style={styles.meta}>
          Pinned by {pinner} · {formatDay(pinnedAt)}
        </Text>
      </View>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', gap: 12, paddingVertical: 12, paddingHorizontal: 14 },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 3 },
  top: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  name: { flexShrink: 1, fontFamily: fonts.sans, fontSize: 14.5, fontWeight: '600', color: c.textStrong },
  meta: { ...type.meta, color: c.textFaint },
  text: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 20, color: c.textBody },
}));
