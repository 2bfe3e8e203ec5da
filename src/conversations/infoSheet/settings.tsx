/*
 * Puts together the settings tab of a conversation, in one version for rooms and one for
 * everything else. Both begin with the notification level, then show the cards about agents if the
 * server has guidelines, then the scheduled messages. They end differently: a room with its
 * options and the day it was created, the others with options for the person who started the
 * group.
 */
import { Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { serverHas } from '#/core/server/features';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isAgentRoom } from '#/core/workspace/rules';
import { Icon } from '#/ui/icon';
import { SheetScroll } from '#/ui/sheetScroll';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { GuidelineCard } from '../guidelines/guidelineCard';
import { ResponderCard } from '../guidelines/responderCard';
import { startedGroupDm } from '../rules';
import { DmOptions } from './dmOptions';
import { NotifyLevel } from './notifyLevel';
import { RoomOptions } from './roomOptions';
import { Scheduled } from './scheduled';

interface SettingsProps {
  conversation: ConversationRecord;
}

/**
 * Each section gets the room itself and looks after its own state; only `Scheduled` makes do with
 * the id.
 */
export function RoomSettings({ conversation: room }: SettingsProps) {
  const today = useToday();
  const { c } = useTheme();
  const styles = useStyles();
  // The wrapper with the top margin is inside the condition too, so a server without guidelines
  // leaves no gap.
  const guided = useWorkspaceValue((workspace) => serverHas(workspace, 'guidelines'));
  return (
    <SheetScroll style={{ flex: 1 }} contentStyle={styles.content}>
      <NotifyLevel conversation={room} />
      {guided && (
        <View style={styles.agents}>
          <GuidelineCard conversation={room} />
          <ResponderCard room={room} />
        </View>
      )}
      <Scheduled roomId={room.id} />
      <RoomOptions room={room} />
      <View style={styles.foot}>
        <Icon name="info" size={14} color={c.textFaint} />
        <Text style={styles.created}>Created {formatDay(room.createdAt, today)}</Text>
      </View>
    </SheetScroll>
  );
}

/** Of direct messages, groups and agent chats. */
export function DmSettings({ conversation }: SettingsProps) {
  const styles = useStyles();
  // Needed but not enough here: an agent room goes without the card even where the server has
  // guidelines. There is no responder card in this version.
  const guided = useWorkspaceValue((workspace) => serverHas(workspace, 'guidelines'));
  // Two conditions in one: the server must know 'dm-archive', and the reader must have started the
  // group. If either fails, `DmOptions` isn't drawn.
  const own = useWorkspaceValue(
    (workspace) => serverHas(workspace, 'dm-archive') && startedGroupDm(conversation, workspace.me.id),
  );
  return (
    <SheetScroll style={{ flex: 1 }} contentStyle={styles.content}>
      <NotifyLevel conversation={conversation} />
      {guided && !isAgentRoom(conversation) && (
        <View style={styles.agents}>
          <GuidelineCard conversation={conversation} />
        </View>
      )}
      <Scheduled roomId={conversation.id} />
      {own && <DmOptions conversation={conversation} />}
    </SheetScroll>
  );
}

const useStyles = createStyles((c) => ({
  content: { paddingBottom: 12 },
  agents: { marginTop: 20 },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 20, marginHorizontal: 2 },
  created: { ...type.meta, color: c.textFaint },
}));
