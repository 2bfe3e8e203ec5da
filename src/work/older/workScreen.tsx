/*
 * Shows the tasks of agents and projects in three sections: what needs the member, what is open,
 * and what is done. The filters travel with the request, and the sections are split here from the
 * rows that come back. Approvals come from the workspace state instead and join the first section.
 * News about projects or tasks, a changed number of approvals, a return to the screen, a pull and
 * a decision each cause a reload.
 */
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { Approval } from '#/core/records/runs';
import type { Project, WorkRow as WorkRecord } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isSame } from '#/core/workspace/reuse';
import { LongList } from '#/platform/longList';
import { SectionHead } from '#/ui/controls/lists';
import { ErrorLine } from '#/ui/controls/text';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { PickSheet } from '#/ui/pickSheet';
import { usePull } from '#/ui/pull';
import { Nothing, NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { withAlpha } from '#/ui/tokens';
import { useProjectNews, useProjects } from '../projects/projectLists';
import { ApprovalRow } from '../rows/approvalRow';
import { RunDecision } from '../rows/decide';
import { StandStill } from '../rows/standStill';
import { looseApprovals } from '../rules/needs';
import { useTaskNews } from '../taskNews';
import { WorkRow } from './workRow';

/** What agents and the member's projects are at, on servers without the newer work screens. */
export function WorkScreen() {
  // `Work` is a component of its own so that its hooks, and with them the loading, run only where
  // the server has this view.
  const supported = useWorkspaceValue((workspace) => serverHas(workspace, 'work-view'));
  return supported ? <Work /> : <NeedsNewerServer feature="work-view" icon="list-checks" />;
}

interface Filter {
  /**
   * Leaves only the tasks of the member, by sending their id with the request.
   */
  mine: boolean;
  /** "" stands for every one of them. */
  projectId: string;
  agentId: string;
}

const NO_FILTER: Filter = { mine: false, projectId: '', agentId: '' };

function Work() {
  const styles = useStyles();
  const { api, myId, approvals, agents, hasProjects } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    myId: workspace.me.id,
    approvals: workspace.state.approvals,
    agents: workspace.agents,
    hasProjects: serverHas(workspace, 'projects'),
  }));
  // Only projects in which the member has a role are offered. Until the projects are loaded this
  // is empty.
  const projects = (useProjects(hasProjects).value ?? []).filter(({ myRole }) => myRole);
  // Holds the choice as it was made, while the two ids below are what is in force. They can
  // differ: if the chosen project isn't in the list at the moment, '' is sent, and the choice
  // takes hold again when the project is back.
  const [filter, setFilter] = useState(NO_FILTER);
  const { mine } = filter;
  // A project that the member has left, or an agent that has gone, filters nothing.
  const projectId = projects.find(({ id }) => id === filter.projectId)?.id ?? '';
  const agentId = agents.find(({ id }) => id === filter.agentId)?.id ?? '';
  // The rows in `value` may still belong to an earlier filter; `current` tells whether they answer
  // this one.
  const { value, current, error, reload, reloadAfter } = useLoaded(
    { projectId, agentId, personId: mine ? myId : null },
    api.work,
    { keep: true },
  );
  useProjectNews(null, reload);
  useTaskNews(reloadAfter);
  // Wrapped so that the new length isn't handed to `reload` as an argument.
  useOnChange(approvals.length, () => reload());
  // Tasks may have been changed on their own screens.
  useOnChange(useIsFocused(), (focused) => focused && reload());
  // While the rows answer the filter, a failed load isn't mentioned.
  const problem = current ? undefined : error;
  const pull = usePull(reload);

  // The chips don't reach these directly: what is left out depends only on the approvals and the
  // loaded rows.
  const loose = looseApprovals(approvals, value);
  // A need outweighs the status, so an open task that needs the member isn't counted as in
  // progress. With five rows, of which two need the member, two are open and one is done, and one
  // loose approval, the bar says "3 need you · 2 in progress".
  const needs = value?.filter(({ needsYou }) => needsYou) ?? [];
  const others = value?.filter(({ needsYou }) => !needsYou) ?? [];
  const open = others.filter(({ task }) => task.status === 'open');
  const done = others.filter(({ task }) => task.status === 'done');
  const entries: Entry[] = value
    ? [
        ...section('Needs you', [...loose.map(approvalEntry), ...needs.map(taskEntry)]),
        ...section('In progress', open.map(taskEntry)),
        ...section('Done lately', done.map(taskEntry)),
      ]
    : [];

  // The order given to `StandStill` names only the lines that need the member, so changes further
  // down don't alter it. A problem is told once: above the rows if there are any, and otherwise in
  // place of the list. The chips get the ids in force, but their changes are merged into the
  // stored choice, so pressing "Mine" doesn't lose a project that can't be found just now.
  return (
    <View style={styles.screen}>
      <NavBar
        title="Work"
        sub={value && `${needs.length + loose.length} need you · ${open.length} in progress`}
        onBack={goBack}
      />
      <Filters
        filter={{ mine, projectId, agentId }}
        projects={projects}
        agents={agents}
        onChange={(changes) => setFilter({ ...filter, ...changes })}
      />
      {entries.length > 0 && problem ? <ErrorLine style={styles.error}>{problem}</ErrorLine> : null}
      <StandStill order={[...loose.map(({ run }) => run.id), ...needs.map(({ task }) => task.id)].join()}>
        <LongList
          data={entries}
          keyExtractor={({ key }) => key}
          getItemType={({ kind }) => kind}
          itemsAreEqual={isSame}
          estimatedItemSize={72}
          renderItem={({ item }) => <Line entry={item} onDecided={reload} />}
          ListEmptyComponent={
            current ? (
              <Nothing
                icon="list-checks"
                text="Nothing here yet. Tasks you hand to agents, and tasks shown to your projects, appear here."
              />
            ) : (
              <NotLoaded error={problem} />
            )
          }
          refreshControl={pull}
          style={{ flex: 1 }}
          contentContainerStyle={{ paddingBottom: 48 }}
        />
      </StandStill>
    </View>
  );
}

/** One line of the list. Two that are the same by value look the same. */
type Entry =
  | { kind: 'head'; key: string }
  | { kind: 'approval'; key: string; request: Approval }
  | { kind: 'task'; key: string; item: WorkRecord };

/**
 * A section without entries gets no head either. The title is also the head's key, so no two
 * sections may share one.
 */
function section(title: string, entries: Entry[]): Entry[] {
  return entries.length > 0 ? [{ kind: 'head', key: title }, ...entries] : [];
}

/**
 * The prefix keeps a run's key apart from the task keys, which are bare ids in the same list.
 */
const approvalEntry = (request: Approval): Entry => ({
  kind: 'approval',
  key: `run:${request.run.id}`,
  request,
});

const taskEntry = (item: WorkRecord): Entry => ({ kind: 'task', key: item.task.id, item });

/**
 * `onDecided` is the screen's `reload`, so after a decision the line moves or goes by way of fresh
 * rows and isn't changed here.
 */
function Line({ entry, onDecided }: { entry: Entry; onDecided: () => void }) {
  const styles = useStyles();
  if (entry.kind === 'head') return <SectionHead title={entry.key} style={styles.head} />;
  if (entry.kind === 'approval') {
    return (
      <View style={styles.needing}>
        <ApprovalRow request={entry.request} onChanged={onDecided} />
      </View>
    );
  }
  const { item } = entry;
  // Set only if the need is an approval and the task's agent has a run; otherwise it is falsy and
  // no buttons are drawn.
  const run = item.needsYou === 'approve' && item.task.agent?.run;
  // The decision is keyed by the run, so when a task gets another run it starts afresh and carries
  // no state over from the last one.
  return (
    <View style={item.needsYou && styles.needing}>
      <WorkRow item={item} />
      {run && (
        <View style={styles.decision}>
          <RunDecision key={run.id} runId={run.id} onChanged={onDecided} />
        </View>
      )}
    </View>
  );
}

interface FiltersProps {
  filter: Filter;
  /** Those that the member is in. */
  projects: readonly Project[];
  agents: readonly Member[];
  /**
   * Gets only the fields that change, and the screen keeps the rest.
   */
  onChange: (changes: Partial<Filter>) => void;
}

/**
 * The chips for projects and agents show only if there is something to choose from. Each is
 * labelled with the chosen name, and picking the first option sends '', which turns the chip off
 * and brings back "Every project" or "Every agent".
 */
function Filters({ filter: { mine, projectId, agentId }, projects, agents, onChange }: FiltersProps) {
  const styles = useStyles();
  // Undefined means that no sheet is open. As one value stands for both sheets, they can't be open
  // together.
  const [picking, setPicking] = useState<'project' | 'agent'>();
  const close = () => setPicking(undefined);
  return (
    <>
      <ChipRow style={styles.filters}>
        <FilterChip label="Mine" on={mine} onPress={() => onChange({ mine: !mine })} />
        {projects.length > 0 && (
          <FilterChip
            menu
            label={projects.find(({ id }) => id === projectId)?.name ?? 'Every project'}
            on={projectId !== ''}
            onPress={() => setPicking('project')}
          />
        )}
        {agents.length > 0 && (
          <FilterChip
            menu
            label={agents.find(({ id }) => id === agentId)?.displayName ?? 'Every agent'}
            on={agentId !== ''}
            onPress={() => setPicking('agent')}
          />
        )}
      </ChipRow>
      {picking === 'project' && (
        <PickSheet
          title="Project"
          value={projectId}
          options={[
            { value: '', label: 'Every project' },
            ...projects.map(({ id, name }) => ({ value: id, label: name })),
          ]}
          onPick={(picked) => onChange({ projectId: picked })}
          onClose={close}
        />
      )}
      {picking === 'agent' && (
        <PickSheet
          title="Agent"
          value={agentId}
          options={[
            { value: '', label: 'Every agent' },
            ...agents.map(({ id, displayName }) => ({ value: id, label: displayName })),
          ]}
          onPick={(picked) => onChange({ agentId: picked })}
          onClose={close}
        />
      )}
    </>
  );
}

/**
 * `needing` is shared by approvals and tasks, and its bottom margin of 1 leaves a thin line
 * between neighbours. `row` in the task's own file has no background, so the tint shows through
 * it.
 */
const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  filters: { marginVertical: 10 },
  error: { marginHorizontal: 18, marginBottom: 8 },
  head: { paddingTop: 18 },
  // Paler than the badges on it, which have the same colour.
  needing: { marginBottom: 1, backgroundColor: withAlpha(c.warningSoft, 0.45) },
  // The buttons begin where the title does: it has no face or icon before it here.
  decision: { marginLeft: -36 },
}));
