/*
 * Shows a waiting proposal as a card that can be tapped, and works out who stands behind it.
 * `useProposer` turns the ids in a proposal into a face and a name, and is exported so that other
 * views can name the same person. The card colours itself as a warning when the proposal needs
 * this member, and otherwise stays plain.
 */
import { Text, View } from 'react-native';
import type { Proposal } from '#/core/records/knowledge';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface Proposer {
  /** A person saved a message to knowledge; any other proposal comes from an agent. */
  fromMessage: boolean;
  kind: 'human' | 'agent';
  handle?: string;
  photo?: string | null;
  name: string;
}

/**
 * Whose id counts depends on the origin: with a source message it is the person in `requestedBy`,
 * without one the agent in `agentId`. In the second case `requestedBy` is the person whom the
 * agent worked for.
 */
export function useProposer({ sourceMessageId, requestedBy, agentId }: Proposal): Proposer {
  const fromMessage = Boolean(sourceMessageId);
  const member = useWorkspaceValue((workspace) => workspace.member(fromMessage ? requestedBy : agentId));
  // An agent that isn't among the members still gets a name. Its handle and photo are left out
  // even when the member is known.
  if (!fromMessage) return { fromMessage, kind: 'agent', name: member?.displayName ?? 'An agent' };
  // The empty object lets an unknown member be taken apart without an error: handle and photo
  // become undefined and the name falls back to "Someone".
  const { handle, photoUrl: photo, displayName: name = 'Someone' } = member ?? {};
  return { fromMessage, kind: 'human', handle, photo, name };
}

/** An edit or a new page that waits for somebody's decision. */
export function ProposalCard({ proposal, onOpen }: { proposal: Proposal; onOpen: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { pageId, title, summary, current, requestedBy, createdAt, stale, needsYou } = proposal;
  // `fromMessage` is split off because the rest is spread onto the avatar as its props.
  const { fromMessage, ...face } = useProposer(proposal);
  // Only for agents: for a saved message the person in `requestedBy` is already named as the
  // proposer. For an agent working for Ana it gives "For Ana · ", with the separator included so
  // that the day can follow directly.
  const forWhom = useWorkspaceValue(({ displayName }) =>
    requestedBy && !fromMessage ? `For ${displayName(requestedBy)} · ` : '',
  );
  const day = formatDay(createdAt, useToday());
  // The card names the page by its current title where there is one, so a proposed renaming
  // doesn't hide which page it is about. A missing `pageId` marks a proposal for a new page, and
  // its own title is used.
  return (
    <Pressable
      role="button"
      onPress={onOpen}
      style={({ pressed }) => [styles.card, needsYou && styles.waiting, pressed && styles.pressed]}
    >
      <Avatar {...face} size={30} />
      <View style={styles.words}>
        <Text style={styles.line}>
          <Strong>{face.name}</Strong> {pageId ? 'proposed an edit to' : 'proposed a new page,'}{' '}
          <Strong>{current?.title ?? title}</Strong>
        </Text>
        {summary ? (
          <Text numberOfLines={3} style={styles.summary}>
            {summary}
          </Text>
        ) : null}
        <Text style={styles.meta}>
          {forWhom}
          {day}
          {stale && ' · the page changed since'}
        </Text>
      </View>
      <Text style={[styles.open, needsYou && styles.review]}>{needsYou ? 'Review' : 'Open'}</Text>
      <Icon name="chevron-right" size={16} color={needsYou ? c.warningText : c.textMuted} />
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 12,
    paddingLeft: 14,
    paddingRight: 10,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  waiting: { borderColor: c.warningLine, backgroundColor: c.warningSoft },
  pressed: { opacity: 0.7 },
  words: { flex: 1, gap: 3 },
  line: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 20, color: c.textBody },
  summary: { ...type.small, color: c.textBody },
  meta: { ...type.meta, color: c.textMuted },
  open: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '600', color: c.textMuted },
  review: { color: c.warningText },
}));
