/*
 * Offers two rows of filter chips, one for the member's own tasks and one for the team's. Neither
 * row keeps the filter: a change goes up as a whole new filter, and the chips are drawn from the
 * one that comes back down. The state held here is just whether a sheet is open, and which. A menu
 * chip opens a sheet, shows the current pick as its label and counts as on when that pick narrows
 * anything.
 */
import { useState } from 'react';
import type { Project } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { PickOption } from '#/ui/choices';
import { ChipRow, FilterChip } from '#/ui/filterChip';
import { PickSheet } from '#/ui/pickSheet';
import type { Filter } from '../rules/filter';
import type { Who } from '../rules/scope';
import type { TeamFilter } from './scopeTasks';

/**
 * The option for all has to stay first, because labelOf falls back on the first one.
 */
const PRIORITIES: PickOption<Filter['priority']>[] = [
  { value: 'all', label: 'Any priority' },
  { value: 'high', label: 'High' },
  { value: 'normal', label: 'Normal' },
  { value: 'low', label: 'Low' },
];

interface YourFiltersProps {
  filter: Filter;
  onChange: (filter: Filter) => void;
}

export function YourFilters({ filter, onChange }: YourFiltersProps) {
  const { mine, byMe, agents, priority } = filter;
  const [picking, setPicking] = useState(false);
  // Lays the changes over the current filter, so a new priority leaves the other three fields as
  // they were.
  const change = (changes: Partial<Filter>) => onChange({ ...filter, ...changes });
  return (
    <>
      <ChipRow style={{ marginTop: 10, marginBottom: 6 }}>
        <FilterChip label="Assigned to me" on={mine} onPress={() => change({ mine: !mine })} />
        <FilterChip label="Assigned by me" on={byMe} onPress={() => change({ byMe: !byMe })} />
        <FilterChip label="With agents" on={agents} onPress={() => change({ agents: !agents })} />
        <FilterChip
          menu
          label={labelOf(PRIORITIES, priority)}
          on={priority !== 'all'}
          onPress={() => setPicking(true)}
        />
      </ChipRow>
      {picking && (
        <PickSheet
          title="Priority"
          value={priority}
          options={PRIORITIES}
          onPick={(picked) => change({ priority: picked })}
          onClose={() => setPicking(false)}
        />
      )}
    </>
  );
}

interface TeamFiltersProps {
  filter: TeamFilter;
  /** Those that the member is in. */
  projects: readonly Project[];
  onChange: (filter: TeamFilter) => void;
}

export function TeamFilters({ filter, projects, onChange }: TeamFiltersProps) {
  const { needsMe, projectId, who } = filter;
  // One state for both sheets, so that they can't be open together. Undefined means that neither
  // is.
  const [picking, setPicking] = useState<'project' | 'who'>();
  // Null while nobody is picked, and the chip then reads "Anyone".
  const whoName = useWorkspaceValue(({ displayName }) => who && displayName(who.id));
  const change = (changes: Partial<TeamFilter>) => onChange({ ...filter, ...changes });
  const close = () => setPicking(undefined);
  // The empty value means every project, as it does in TeamFilter. It stands first so that labelOf
  // can fall back on it.
  const options = [
    { value: '', label: 'Every project' },
    ...projects.map(({ id, name }) => ({ value: id, label: name })),
  ];
  return (
    <>
      <ChipRow style={{ marginTop: 10, marginBottom: 6 }}>
        <FilterChip label="Needs me" on={needsMe} onPress={() => change({ needsMe: !needsMe })} />
        <FilterChip
          menu
          label={labelOf(options, projectId)}
          on={projectId !== ''}
          onPress={() => setPicking('project')}
        />
        <FilterChip menu label={whoName ?? 'Anyone'} on={who !== null} onPress={() => setPicking('who')} />
      </ChipRow>
      {picking === 'project' && (
        <PickSheet
          title="Project"
          value={projectId}
          options={options}
          onPick={(picked) => change({ projectId: picked })}
          onClose={close}
        />
      )}
      {picking === 'who' && (
        <WhoSheet who={who} onPick={(picked) => change({ who: picked })} onClose={close} />
      )}
    </>
  );
}

interface WhoSheetProps {
  who: Who | null;
  onPick: (who: Who | null) => void;
  onClose: () => void;
}

/**
 * Mounted only while its sheet is open, so the people and agents are read from the workspace just
 * for that time. Its options work with strings, which are turned back into a kind and an id when
 * one is picked.
 */
function WhoSheet({ who, onPick, onClose }: WhoSheetProps) {
  const people = useWorkspaceValue((workspace) => workspace.people);
  const agents = useWorkspaceValue((workspace) => workspace.agents);
  const all: (Who & { label: string })[] = [
    ...people.map(({ id, displayName }) => ({ kind: 'person' as const, id, label: displayName })),
    ...agents.map(({ id, displayName }) => ({ kind: 'agent' as const, id, label: `${displayName} · agent` })),
  ];
  // The kind is part of the key, so a person and an agent with the same id stay apart: "person:7"
  // and "agent:7".
  const keyOf = ({ kind, id }: Who) => `${kind}:${id}`;
  return (
    <PickSheet
      title="Who"
      value={who ? keyOf(who) : ''}
      options={[
        { value: '', label: 'Anyone' },
        ...all.map((each) => ({ value: keyOf(each), label: each.label })),
      ]}
      onPick={(value) => {
        // The empty value of "Anyone" matches no key, as each has a colon in it. Nothing is found
        // then, and null goes up.
        const picked = all.find((each) => keyOf(each) === value);
        // The label served the sheet alone and doesn't go into the filter.
        onPick(picked ? { kind: picked.kind, id: picked.id } : null);
      }}
      onClose={onClose}
    />
  );
}

/** The label of the picked option. If that has gone since, the first option counts, which stands for all. */
function labelOf<Value extends string>(options: readonly PickOption<Value>[], value: Value): string {
  // Among the priorities "low" gives "Low", and a value that isn't listed gives "Any priority". An
  // empty list gives an empty label.
  return (options.find((option) => option.value === value) ?? options[0])?.label ?? '';
}
