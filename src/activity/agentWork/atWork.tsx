/*
 * Lists the unfinished runs that concern the person, newest first and at most MOST of them, as
 * rows with dividers between them.
 */
import { useState } from 'react';
import { memoized } from '#/core/memoized';
import type { Run } from '#/core/records/runs';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { isUnfinished, newest, ownRuns } from './ownRuns';
import { RunRow } from './runRow';

const MOST = 12;

/** What the person's agents are doing, and what they couldn't finish. */
export function AgentsAtWork() {
  // Kept in state so that one memoized function lasts across renders; a new one each time would
  // have nothing remembered.
  const [atWork] = useState(() => memoized(runsAtWork));
  const runs = useWorkspaceValue(({ state, member, me }) => atWork(state.runs, member, me));
  return runs.map((run, index) => <RunRow key={run.id} run={run} divider={index > 0} />);
}

function runsAtWork(
  runs: ReadonlyMap<string, Run>,
  member: WorkspaceContext['member'],
  me: WorkspaceContext['me'],
): Run[] {
  const unfinished = ownRuns(runs, { member, me }).filter(isUnfinished);
  // A queued run may not have started, so its creation time stands in.
  return newest(unfinished, ({ startedAt, createdAt }) => startedAt ?? createdAt, MOST);
}
