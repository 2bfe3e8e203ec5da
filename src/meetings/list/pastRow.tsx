/*
 * Draws an ended huddle: a tile for its kind, when it began and how long it took, whom the person
 * met, and the faces. A press opens the thread of the huddle's card if there is one, otherwise the
 * conversation.
 */
import type { PastHuddle } from '#/core/records/meetings';
import { firstName, secondsBetween } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openConversation, openThread } from '#/ui/navigation';
import { FaceRow } from '../guests/faceRow';
import { clockOf, lengthLabel } from '../times/words';
import { companyLine, missedBy } from './company';
import { usePlace } from './place';
import { KindTile, Row } from './row';

export function PastRow({ huddle }: { huddle: PastHuddle }) {
  const { title, roomId, roomName, startedAt, endedAt, meetingId, people, cardMessageId } = huddle;
  const place = usePlace(roomId, roomName);
  const meId = useWorkspaceValue(({ me }) => me.id);
  const missed = missedBy(meId, huddle);
  const company = useWorkspaceValue(({ displayName }) =>
    companyLine(huddle, meId, (id) => firstName(displayName(id))),
  );
  // A huddle without an end is measured from its start to its start, which gives 0 seconds.
  const length = lengthLabel(secondsBetween(startedAt, endedAt ?? startedAt) ?? 0);
  const open = () => {
    if (cardMessageId) openThread(roomId, cardMessageId);
    else openConversation(roomId);
  };
  // Missed wins over scheduled for the tile. `company` must stay the last line, because `danger`
  // colours that one.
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
