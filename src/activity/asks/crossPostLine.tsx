/*
 * Turns the cross-post record on a message into either a card with a choice or a single line of
 * status. The card appears only for the requester, and only while the post is pending; everybody
 * else, and any later status, gets the line. Answering calls the API and shows a toast, but the
 * card itself is left alone: it goes when the message arrives with a new status. Card and line
 * share crossPostOutcome for their wording.
 */
import { Text, View } from 'react-native';
import type { CrossPost } from '#/core/records/inbox';
import type { MessageRecord } from '#/core/records/messages';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { EventCard, EventHead, LargeText } from '#/ui/controls/eventCard';
import { Strong } from '#/ui/controls/text';
import { Icon, type IconName } from '#/ui/icon';
import { openMessage } from '#/ui/navigation';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { useOwnerAsks } from '../ownerAsks';
import { ConfirmButtons } from './confirmButtons';
import { StatusLine } from './statusLine';

/** An agent's offer to post something in another conversation. It changes as the message does. */
export function CrossPostLine({ message }: { message: MessageRecord }) {
  const post = message.system?.crossPost;
  // Asked before the null return because hooks must run in the same order on each render; hence
  // the `?.` on a post that may be missing.
  const mine = useWorkspaceValue(({ me }) => me.id === post?.requesterId);
  if (!post) return null;
  return mine && post.status === 'pending_confirm' ? (
    <Confirm post={post} at={message.createdAt} />
  ) : (
    <Standing post={post} />
  );
}

/**
 * A kind that isn't listed falls back to the `send` icon in Confirm.
 */
const ICONS = new Map<string, IconName>([
  ['file', 'file-text'],
  ['forward', 'forward'],
]);

function Confirm({ post, at }: { post: CrossPost; at: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const { api } = useOwnerAsks();
  const agent = useWorkspaceValue(({ displayName }) => displayName(post.agentId));
  const { id, kind, what, targetLabel, preview, audience, bringIn } = post;
  return (
    <EventCard label={`${agent} wants to post ${what} in ${targetLabel}`} look="waiting">
      <EventHead icon={ICONS.get(kind) ?? 'send'} look="waiting" at={at}>
        Post <Strong>{what}</Strong> in <Strong>{targetLabel}</Strong> as {agent}?
      </EventHead>
      {preview && <LargeText>{preview}</LargeText>}
      {(audience || bringIn) && (
        <View style={styles.audience}>
          <Icon name="users" size={14} color={c.textMuted} style={styles.audienceIcon} />
          <Text style={styles.audienceText}>
            {audience}
            {bringIn && ` Posting brings ${agent} in, seeing messages from now on.`}
          </Text>
        </View>
      )}
      <ConfirmButtons
        no="Cancel"
        yes="Post"
        onAnswer={async (yes) => {
          // A post that didn't succeed can come back as an ordinary answer with status `failed`,
          // not just as a rejection, so the status is looked at before success is announced. The
          // texts use the returned record, which carries the reason, and not the `post` from
          // before the call.
          const answer = await api.confirmCrossPost(id, yes);
          if (answer.status === 'failed') toast.fail(crossPostOutcome(answer));
          else toast.show(yes ? `Posted in ${answer.targetLabel}` : 'Not posted');
        }}
      />
    </EventCard>
  );
}

function Standing({ post }: { post: CrossPost }) {
  const requester = useWorkspaceValue(({ displayName }) => firstName(displayName(post.requesterId)));
  const { status, what, targetLabel, targetRoomId, postedMessageId, postedParentId } = post;
  // Has to come before the icon is chosen below: a pending post isn't `posted` and would otherwise
  // get the crossed circle of a refusal.
  if (status === 'pending_confirm') {
    return (
      <StatusLine icon="clock">{`Waiting for ${requester} to post ${what} in ${targetLabel}`}</StatusLine>
    );
  }
  // The View action is offered only when there is a message id, and the check here repeats that
  // for the type. The parent id goes along for a message posted under another.
  const view = () => postedMessageId && openMessage(targetRoomId, postedMessageId, postedParentId);
  const posted = status === 'posted';
  return (
    <StatusLine
      icon={posted ? 'circle-check' : 'circle-slash'}
      action={posted && postedMessageId ? { label: 'View', onPress: view } : undefined}
    >
      {crossPostOutcome(post)}
    </StatusLine>
  );
}

/** How it stands, in words. */
export function crossPostOutcome({ status, what, targetLabel, reason }: CrossPost): string {
  // The reason is added only if there is one: `what` as "the report" and a reason "no access" give
  // "Couldn't post the report: no access". A pending status, or one not listed here, ends in the
  // default.
  switch (status) {
    case 'posted':
      return `Posted ${what} in ${targetLabel}`;
    case 'cancelled':
      return `Not posted: ${what} stays here`;
    case 'expired':
      return 'Not posted: nobody answered in a day';
    case 'failed':
      return `Couldn't post ${what}${reason ? `: ${reason}` : ''}`;
    default:
      return `Waiting to post ${what} in ${targetLabel}`;
  }
}

const useStyles = createStyles((c) => ({
  audience: { flexDirection: 'row', gap: 7 },
  audienceIcon: { marginTop: 1.5 },
  audienceText: { ...type.small, flex: 1, color: c.textMuted },
}));
