/*
 * Shows an agent's request to make a file public, from the open question to its outcome. The
 * message gives the link's id and status, and useRequest supplies the link itself and the function
 * that carries a decision. SharedFile tells what is asked and Outcome what came of it, while
 * ReviewSheet collects the terms before an approval is sent.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { StatusLine } from '#/activity/asks/statusLine';
import { createRequests, useRequest } from '#/conversations/systemEvents/requests';
import type { PublicLink } from '#/core/records/files';
import type { MessageRecord } from '#/core/records/messages';
import { formatBytes, plural } from '#/core/text/format';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { EventCard, EventHead } from '#/ui/controls/eventCard';
import { Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { useFileChanges } from './changes';
import { Address, CopyLink } from './links/address';
import { ReviewSheet } from './links/reviewSheet';
import { nameOrYou } from './names';
import { expiryLine } from './publicLinks';
import { createFileShareApi, useFileShareApi } from './shareApi';

/**
 * Made once for the module, so all cards work with the same requests. It gets the server, token
 * and workspace as arguments, because a hook such as useFileShareApi can't be called out here.
 */
const requests = createRequests(({ server, token, workspaceId }, linkId) =>
  createFileShareApi(server, token, workspaceId).link(linkId),
);

/** An agent asks to make a file public, and whoever shared the file decides here. */
export function PublicLinkCard({ message: { system, body } }: { message: MessageRecord }) {
  const styles = useStyles();
  const toast = useToast();
  const api = useFileShareApi();
  const [changes, setChanges] = useState(0);
  // Names the state that the loaded link belongs to. When the file's links change but the status
  // doesn't, "active 0" becomes "active 1", a difference that the status alone would not show.
  const asOf = `${system?.linkStatus} ${changes}`;
  const { request: link, deciding, decide } = useRequest(requests, system?.linkId ?? '', asOf);
  // Somebody may have given the link a new address in place of the one shown.
  useFileChanges(link?.url ? link.fileId : undefined, ['links'], () => setChanges((count) => count + 1));
  // Also covers the time before the link is there, when no agent's id is known.
  const agent = useWorkspaceValue(({ member }) => member(link?.requestedByAgent)?.displayName ?? 'An agent');
  const [reviewing, setReviewing] = useState(false);
  // Without a link, the message's own text stands in for the card. This return has to stay below
  // the hooks, since React needs them in the same order on every render.
  if (!link) return <Text style={styles.plain}>{body}</Text>;

  const { id, fileId, status, canDecide, createdAt, requestReason } = link;
  const pending = status === 'pending';
  // Decides who sees what: the buttons and the warning look are for a person who can decide on a
  // pending link, the waiting line is for everybody else. Approving also needs a fileId and goes
  // through the sheet first, while declining is sent at once and reports a failure as a toast.
  const mine = pending && canDecide;
  return (
    <EventCard label={`${agent} asks to share a file publicly`} look={mine ? 'warning' : undefined}>
      <EventHead icon="globe" look={mine ? 'waiting' : 'settled'} at={createdAt}>
        <Strong>{agent}</Strong> asks to share a file publicly
      </EventHead>
      <SharedFile link={link} />
      {requestReason ? <Text style={styles.reason}>“{requestReason}”</Text> : null}
      {mine && (
        <View style={styles.buttons}>
          <Button size="sm" icon="globe" disabled={deciding || !fileId} onPress={() => setReviewing(true)}>
            Review and approve
          </Button>
          <Button
            size="sm"
            variant="ghost"
            disabled={deciding}
            onPress={() => decide(() => api.decline(id)).catch(toast.fail)}
          >
            Decline
          </Button>
        </View>
      )}
      {pending && !canDecide && (
        <StatusLine icon="clock">
          Waiting for the person who shared the file to approve. Nothing is public yet.
        </StatusLine>
      )}
      <Outcome link={link} />
      {reviewing && (
        <ReviewSheet
          link={link}
          onApprove={(terms) => decide(() => api.approve(id, terms))}
          onClose={() => setReviewing(false)}
        />
      )}
    </EventCard>
  );
}

/** What would be public, and how. */
function SharedFile({ link }: { link: PublicLink }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { name, version, size, status, requestedDays, allowDownload } = link;
  // A request that names no number of days is shown as one for 7. These two facts are the agent's
  // wishes, so they go once the link is no longer pending.
  const asked = [`for ${plural(requestedDays ?? 7, 'day')}`, `downloads ${allowDownload ? 'on' : 'off'}`];
  // Only a size of null is left out; 0 bytes would still be shown.
  const facts = [
    `Version ${version}`,
    ...(size === null ? [] : [formatBytes(size)]),
    ...(status === 'pending' ? asked : []),
  ];
  return (
    <View style={styles.file}>
      <Icon name="file" size={17} color={c.textMuted} style={styles.fileIcon} />
      <View style={styles.fileWords}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.facts}>{facts.join(' · ')}</Text>
      </View>
    </View>
  );
}

/** What was decided, and where the link leads while it works. */
function Outcome({ link }: { link: PublicLink }) {
  const now = useNow();
  // The words are put together inside the selector because the names in them come from the
  // workspace's members.
  const words = useWorkspaceValue((workspace) => {
    const { status, paused, expiresAt } = link;
    const decider = nameOrYou(workspace, link.decidedBy);
    switch (status) {
      case 'active':
        // A paused link still has the status 'active': the pause takes the place of the expiry in
        // the words, but the address and the copy button below stay.
        return `Approved by ${decider} · ${paused ? 'paused: public links are off' : expiryLine(expiresAt, now)}`;
      case 'declined':
        // With no decider there is nobody to name, so the request is said to have lapsed.
        return link.decidedBy ? `Declined by ${decider}` : 'Nobody answered, so it lapsed';
      case 'revoked':
        return `Revoked by ${nameOrYou(workspace, link.revokedBy)}`;
      case 'expired':
        return 'The link expired';
      // A pending link ends up here, and the empty words make the whole part disappear.
      default:
        return '';
    }
  });
  if (!words) return null;
  const active = link.status === 'active';
  return (
    <>
      <StatusLine icon={active ? 'circle-check' : 'circle-slash'}>{words}</StatusLine>
      {active && link.url && (
        <>
          <Address url={link.url} />
          <CopyLink url={link.url} size="sm" label="Copy" />
        </>
      )}
    </>
  );
}

/**
 * In `fileWords`, minWidth 0 lets the column get narrower than its text, so a long name is cut to
 * one line and doesn't widen the row.
 */
const useStyles = createStyles((c) => ({
  plain: { ...type.small, textAlign: 'center', color: c.textMuted },
  reason: { ...type.body, color: c.textBody },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 2 },
  file: { flexDirection: 'row', gap: 9 },
  fileIcon: { marginTop: 1.5 },
  fileWords: { flex: 1, minWidth: 0, gap: 1 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  facts: { ...type.small, color: c.textMuted },
}));
