/*
 * Draws one member of a conversation as a row that opens the person's screen and, if the reader
 * may take people out, offers to remove them. What the row can do follows from whether it is the
 * reader's own. Removal goes through a question first: the row only asks, and the request starts
 * from the destructive button of the alert.
 */
import { Text } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member, MemberStatus } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { isCustom } from '#/ui/emoji/emojiIndex';
import { PersonFace } from '#/ui/faces';
import { openScreen } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';
import { MemberRow } from './memberRow';

interface PersonRowProps {
  person: Member;
  conversation: ConversationRecord;
  /** Whether the reader may take people out of this room. */
  removable: boolean;
}

export function PersonRow({ person, conversation, removable }: PersonRowProps) {
  const styles = useStyles();
  // The reader's own row can't be pressed and offers no removal, even when `removable` is set.
  const own = useWorkspaceValue(({ me }) => person.id === me.id);
  const { close } = useSheet();
  const { ask, busy } = useRemoval(person, conversation);
  const name = person.displayName;
  return (
    <MemberRow
      face={<PersonFace member={person} size={34} />}
      name={
        own ? (
          <Text numberOfLines={2} style={styles.name}>
            {name}
            <Text style={styles.own}> · you</Text>
          </Text>
        ) : (
          name
        )
      }
      sub={personLine(person, conversation)}
      chevron={!own && !removable}
      onPress={own ? undefined : () => close(() => openScreen(`/person/${person.id}`))}
      removes={name}
      onRemove={removable && !own ? ask : undefined}
      busy={busy}
    />
  );
}

function personLine({ id, handle, role, status }: Member, { kind, createdBy }: ConversationRecord): string {
  return [
    `@${handle}`,
    kind === 'room' && createdBy === id && 'created it',
    role === 'owner' && 'owner',
    status?.text && `${emojiIn(status)} ${status.text}`.trim(),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** An emoji of the workspace's own is a picture, which a line of text can't show. */
function emojiIn({ emoji }: MemberStatus): string {
  return emoji && !isCustom(emoji) ? emoji : '';
}

function useRemoval(person: Member, room: ConversationRecord) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const { busy, run } = useBusy();
  const first = firstName(person.displayName);

  // The api is taken when the removal runs, not when the row is drawn. The toast comes after the
  // await, so it isn't shown when the request fails.
  const remove = async () => {
    const { api, upsertConversation } = workspaceNow();
    await upsertConversation(api.removeRoomMember(room.id, person.id));
    toast.show(`Removed ${first} from #${room.name}`);
  };

  // Private rooms get another message because the way back differs. Cancel has no handler, so it
  // sends nothing.
  const ask = () =>
    askAlert({
      title: `Remove ${first} from #${room.name}?`,
      message: room.private
        ? 'Someone in it would have to add them back.'
        : 'They can join again from Browse rooms.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Remove', style: 'destructive', onPress: () => run(remove) },
      ],
    });

  return { ask, busy };
}

const useStyles = createStyles((c) => ({
  name: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 19.5, fontWeight: '500', color: c.textStrong },
  own: { fontWeight: '400', color: c.textFaint },
}));
