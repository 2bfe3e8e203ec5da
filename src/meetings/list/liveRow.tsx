/*
 * Draws a running huddle as a tinted row: how long it has lasted, where it is held, which web
 * guests are in it and the faces of its members. Pressing it opens the conversation, not the
 * huddle, and does nothing when that conversation isn't known.
 */
import type { LiveHuddle } from '#/core/records/meetings';
import { secondsBetween } from '#/core/text/format';
import { openConversation } from '#/ui/navigation';
import { useTheme } from '#/ui/theme';
import { FaceRow } from '../guests/faceRow';
import { clockOf, lengthLabel } from '../times/words';
import { usePlace } from './place';
import { Row, TimeColumn } from './row';

export function LiveRow({ huddle, now }: { huddle: LiveHuddle; now: Date }) {
  const { c } = useTheme();
  const { title, roomId, roomName, startedAt, participants, webGuests = [] } = huddle;
  const place = usePlace(roomId, roomName);
  const guests = webGuests.map(({ name }) => `${name} (guest)`).join(', ');
  // Without a title the place's name becomes the title, and the empty first line is dropped by
  // `Row`, so the name isn't shown twice.
  return (
    <Row
      tint={c.successSoft}
      time={
        <TimeColumn
          big={lengthLabel(secondsBetween(startedAt, now) ?? 0)}
          small={`since ${clockOf(startedAt)}`}
          tone="successText"
        />
      }
      title={title || place.name}
      lines={[
        title && place.name,
        guests ? `With ${guests} · join from the desktop app` : 'Join from the desktop app',
      ]}
      trail={<FaceRow ids={participants.map(({ memberId }) => memberId)} />}
      onPress={place.known ? () => openConversation(roomId) : undefined}
    />
  );
}
