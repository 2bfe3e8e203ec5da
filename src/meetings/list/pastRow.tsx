import type { PastHuddle } from '#/core/records/meetings';
import { firstName, secondsBetween } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openConversation, openThread } from '#/shell/navigation';
import { FaceRow } from '../guests/faceRow';
import { clockOf, lengthLabel } from '../times/words';
import { usePlace } from './place';
import { KindTile, Row } from './row';

/** Whether it rang somebody who didn't come. */
export function missedBy(meId: string, { missed, people }: PastHuddle): boolean {
  return missed.includes(meId) && !people.includes(meId);
}

export function PastRow({ huddle }: { huddle: PastHuddle }) {
  const { title, roomId, roomName, startedAt, endedAt, meetingId, people, cardMessageId } = huddle;
  const place = usePlace(roomId, roomName);
  const meId = useWorkspaceValue(({ me }) => me.id);
  const missed = missedBy(meId, huddle);
  const company = useWorkspaceValue(({ displayName }) =>
    companyLine(huddle, meId, (id) => firstName(displayName(id))),
  );
  const length = lengthLabel(secondsBetween(startedAt, endedAt ?? startedAt) ?? 0);
  const open = () => {
    if (cardMessageId) openThread(roomId, cardMessageId);
    else openConversation(roomId);
  };
  return (
    <Row
      time={<KindTile kind={missed ? 'missed' : meetingId ? 'scheduled' : 'now'} />}
      title={title || place.name}
      lines={[[clockOf(startedAt), length, title && place.name].filter(Boolean).join(' · '), company]}
      danger={missed}
      trail={<FaceRow ids={people} max={3} size={24} />}
      onPress={place.known ? open : undefined}
    />
  );
}

/** Whom somebody met there, or who had rung them. */
export function companyLine(huddle: PastHuddle, meId: string, nameOf: (id: string) => string): string {
  const { people, guestNames = [], startedBy } = huddle;
  if (missedBy(meId, huddle)) {
    return `You missed it${startedBy && startedBy !== meId ? `: ${nameOf(startedBy)} rang you` : ''}`;
  }
  const others = [
    ...people.filter((id) => id !== meId).map(nameOf),
    ...guestNames.map((name) => `${name} (guest)`),
  ];
  if (others.length === 0) return 'Just you';
  const more = others.length > 3 ? ` and ${others.length - 3} more` : '';
  return `With ${others.slice(0, 3).join(', ')}${more}`;
}
