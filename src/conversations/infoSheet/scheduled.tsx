/*
 * Lists the messages that the person has scheduled for a conversation, each with a way to send it
 * at once or to cancel it. The list is loaded by the conversation's id and loaded again when the
 * workspace tells of a change. A row that has been dealt with is also taken out of the loaded list
 * directly, so it needn't wait for that event.
 */
import { useEffect } from 'react';
import { Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { ScheduledMessage } from '#/core/records/messages';
import { formatMoment } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useToday } from '#/core/today';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Steady } from '#/ui/steady';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

/** The person's messages that wait for their time in a conversation. */
export function Scheduled({ roomId }: { roomId: string }) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  // As long as there is no value, the list counts as empty.
  const { value: messages = [], change, reloadWithin } = useLoaded(roomId, api.scheduled);
  // What `onWorkspaceEvent` returns serves as the effect's cleanup. The event isn't compared with
  // `roomId`, so a change in another conversation loads this list again too.
  useEffect(
    () => onWorkspaceEvent(({ type }) => type === 'scheduled.changed' && reloadWithin(400)),
    [reloadWithin],
  );
  // Without messages the label goes as well, and the settings show no empty section. Below,
  // `Steady` gets the ids as one string, which changes when a row comes, goes or moves: "a,b"
  // becomes "b" once the first is sent.
  if (messages.length === 0) return null;
  return (
    <>
      <Label>Scheduled messages</Label>
      <Steady order={messages.map(({ id }) => id).join()}>
        <ActionList>
          {messages.map((message) => (
            <ScheduledRow
              key={message.id}
              message={message}
              onDone={() => change((waiting) => waiting.filter(({ id }) => id !== message.id))}
            />
          ))}
        </ActionList>
      </Steady>
    </>
  );
}

function ScheduledRow({ message, onDone }: { message: ScheduledMessage; onDone: () => void }) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { busy, run } = useBusy();
  // Both buttons go through here. `onDone` runs only after the call has succeeded, so a message
  // whose call failed keeps its row. Both are disabled while one call is under way, or the same
  // message could be sent and cancelled at once. The api's functions are handed over without their
  // object, so they must work without `this`.
  const settle = (call: (id: string) => Promise<void>) => run(() => call(message.id).then(onDone));

  return (
    <View style={styles.row}>
      <Icon name="calendar-clock" size={19} color={c.textMuted} />
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.text}>
          {plainText(message.body)}
        </Text>
        <Text style={styles.time}>{formatMoment(message.sendAt, today)}</Text>
      </View>
      <View>
        <Button size="sm" variant="ghost" disabled={busy} onPress={() => settle(api.sendScheduledNow)}>
          Send now
        </Button>
        <Button
          size="sm"
          variant="ghost"
          disabled={busy}
          onPress={() => settle(api.cancelScheduled)}
          style={{ alignSelf: 'stretch' }}
        >
          Cancel
        </Button>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingVertical: 6,
    paddingLeft: 16,
    paddingRight: 4,
  },
  words: { flex: 1, gap: 3 },
  text: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, color: c.textStrong },
  time: { ...type.meta, color: c.textFaint },
}));
