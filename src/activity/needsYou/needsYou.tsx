/*
 * Draws the row of cards for what waits on the person: permissions, approvals, fresh answers of
 * agents and offline computers with queued work. Each group comes from the workspace through a
 * selector of its own. When all four are empty, nothing is drawn, not even the heading.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { orderOf } from '#/content/runs/wish';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ScrollView } from '#/platform/scrollView';
import { SectionHead } from '#/ui/controls/lists';
import { Steady } from '#/ui/steady';
import { ApprovalCard, PermissionCard } from '../decisions/decisionCards';
import { NEED_WIDTH } from '../decisions/needCard';
import { undecidedPermissions } from '../undecided';
import { ComputerCard } from './computerCard';
import { freshReplies, waitedFor } from './needs';
import { ReplyCard } from './replyCard';

/**
 * Used both between the cards and in the snap interval. The two must agree, or the row would stop
 * a little further off the card's edge with each card.
 */
const GAP = 10;

/** What waits for the person, side by side at the top of the home screen. */
export function NeedsYou() {
  const permissions = useWorkspaceValue(({ state }) => undecidedPermissions(state));
  const approvals = useWorkspaceValue(({ state }) => state.approvals);
  // Kept in state so that the finder, with the grouping inside it, lasts from render to render.
  // Calling freshReplies in the render would build a new grouping every time.
  const [findReplies] = useState(freshReplies);
  const now = useNow();
  const replies = useWorkspaceValue((workspace) => findReplies(workspace, now));
  const computers = useWorkspaceValue(({ state, me }) => waitedFor(state.gateways, state.runs, me.id));

  // Must stay below the hooks: React needs the same hooks in each render, whether or not there is
  // something to show.
  if (permissions.length + approvals.length + replies.length + computers.length === 0) return null;
  return (
    <View>
      <SectionHead title="Needs you" />
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        snapToInterval={NEED_WIDTH + GAP}
        decelerationRate="fast"
        contentContainerStyle={{ paddingHorizontal: 16, paddingBottom: 6 }}
      >
        <Steady
          // A request that changes shows in full. All cards get as high as that, and their buttons move down.
          order={orderOf([permissions, approvals, replies, computers])}
          style={{ flexDirection: 'row', gap: GAP }}
        >
          {permissions.map((request) => (
            <PermissionCard key={request.id} request={request} />
          ))}
          {approvals.map((request) => (
            <ApprovalCard key={request.run.id} request={request} />
          ))}
          {replies.map((run) => (
            <ReplyCard key={run.id} run={run} />
          ))}
          {computers.map(({ computer, runs }) => (
            <ComputerCard key={computer.id} computer={computer} waiting={runs} />
          ))}
        </Steady>
      </ScrollView>
    </View>
  );
}
