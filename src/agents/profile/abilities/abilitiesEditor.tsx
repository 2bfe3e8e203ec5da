/*
 * Edits what an agent may do, in the profile's draft. A change of access, command groups or web
 * use passes through change, which looks up the matching template again, while picking a template
 * goes the other way and has applyTemplate fill in the draft. Most of the form follows the draft,
 * but sharing, ownership and whether the rules are listed follow the saved settings. The rules
 * themselves are kept by PermissionRules and aren't part of the draft.
 */
import type { AgentRuntime, CapabilityCatalog, CommandGroup } from '#/core/records/agents';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Note } from '#/ui/controls/card';
import { toggled } from '#/ui/controls/choice';
import { accessChoices, permissionOptions } from '../../vocabulary/access';
import { applyTemplate, matchTemplate } from '../../vocabulary/templates';
import type { AgentDraft } from '../draft';
import { useOwnerName } from '../owner';
import type { SectionProps } from '../section';
import { CheckRows, Group, RadioList, SwitchRow } from '../sectionKit';
import { PermissionRules } from './permissionRules';

/**
 * The catalog has to be loaded already: AbilitiesSection waits for it before it draws the editor.
 */
interface AbilitiesEditorProps extends Pick<SectionProps, 'agent' | 'draft'> {
  catalog: CapabilityCatalog;
}

export function AbilitiesEditor({ agent, draft, catalog }: AbilitiesEditorProps) {
  // No name means that the agent is the person's own: the warning then says 'as you', and the
  // switch for their coding sessions is shown.
  const owner = useOwnerName(agent);
  // The fallback fits into the sentences below, which then read 'on its computer'.
  const computer = useWorkspaceValue(({ agentGateway }) => agentGateway(agent.id)?.name ?? 'its computer');
  const { values, set } = draft;
  // The draft's present choices, over which change lays the new one before it looks for a
  // template. Turning the web off, for example, looks for the template with this access and these
  // groups but no web.
  const { runtime, accessLevel, commandGroups, web } = values;
  const saved = agent.agent;

  /** Each choice may make the abilities match another template, or none. */
  const change = (fields: Partial<Pick<AgentDraft, 'accessLevel' | 'commandGroups' | 'web'>>) =>
    set({ ...fields, template: matchTemplate(catalog, { accessLevel, commandGroups, web, ...fields }) });

  return (
    <>
      {saved.shareMode !== 'private' && accessLevel !== 'read_only' && (
        <Group>
          <Note tone="warn" icon="shield-alert">
            People who can use {agent.displayName} get this too: its commands run{' '}
            {saved.ownership !== 'workspace' && `as ${owner ?? 'you'}, `}on {computer}.
          </Note>
        </Group>
      )}
      <Group title="Starts from">
        <RadioList
          options={catalog.templates.map((template) => ({
            id: template.id,
            label: template.label,
            detail: template.description,
            warning:
              template.accessLevel === 'full'
                ? "It runs any command as you. Keep it to agents you'd hand your terminal."
                : undefined,
          }))}
          value={values.template}
          onChange={(id) => set(applyTemplate(catalog, values, id))}
        />
      </Group>
      <Group title="Files">
        <RadioList
          options={accessChoices(runtime)}
          value={accessLevel}
          onChange={(level) => change({ accessLevel: level })}
        />
      </Group>
      {accessLevel !== 'full' && (
        <Group title="Commands it may run without asking" sub={aboutCommands(runtime, accessLevel)}>
          <CheckRows
            rows={catalog.groups.map((group) => ({
              id: group.id,
              label: group.label,
              detail: runtime === 'codex' ? withNeeds(group) : group.description,
              checked: commandGroups.includes(group.id),
              // The order is put right before change gets the list, so the template lookup and the
              // draft both see the catalog's order.
              onChange: () => change({ commandGroups: inOrder(catalog, toggled(commandGroups, group.id)) }),
            }))}
          />
        </Group>
      )}
      <Group title="The web">
        <SwitchRow
          label="Search the web and read pages"
          detail={web ? 'On: it can look things up.' : 'Off: no web search and no fetching pages.'}
          checked={web}
          onChange={(on) => change({ web: on })}
        />
      </Group>
      <Group
        title="When it needs permission"
        sub="For something its access doesn't allow on its own, like a command it hasn't run before."
      >
        <RadioList
          options={permissionOptions(runtime, accessLevel)}
          value={values.permissionMode}
          onChange={(permissionMode) => set({ permissionMode })}
        />
      </Group>
      {/* The server applies the rules, so they follow the saved settings and not unsaved changes. */}
      {(saved.runtime !== 'codex' || saved.permissionMode === 'ask') && (
        <Group
          title="Always allowed"
          sub={
            saved.runtime === 'codex'
              ? 'What Codex asks for that matches one of these is allowed without asking you: typed in here, or saved from its requests.'
              : 'Beyond its access, without asking: from its command groups, typed in here, or saved from its requests.'
          }
        >
          <PermissionRules agent={agent} />
        </Group>
      )}
      {!owner && (
        <Group title="Your coding sessions">
          <SwitchRow
            label="Let it check on my sessions"
            detail={`It can list the Claude Code and Codex sessions on ${computer}, read what they're doing, and message them when you ask it to. Only for your own requests.`}
            checked={values.sessionAccess}
            onChange={(sessionAccess) => set({ sessionAccess })}
          />
        </Group>
      )}
    </>
  );
}

/**
 * Tells what the command groups mean for this runtime. For one other than Codex the access level
 * makes no difference. The editor hides this group at full access, so the last text is the one for
 * edit.
 */
function aboutCommands(runtime: AgentRuntime, accessLevel: AgentDraft['accessLevel']): string {
  if (runtime !== 'codex') return 'Each group is a set of Claude Code rules, like Bash(git log:*).';
  return accessLevel === 'read_only'
    ? "Codex runs commands in its sandbox. Read only can't change files or reach the network, so groups that do need Can edit files."
    : 'Codex runs commands in its sandbox, in its folder. The network is on only when a group needs it.';
}

/** The description with what the group needs of a sandbox. */
function withNeeds({ description, writes, network }: CommandGroup): string {
  // A flag that isn't set leaves a false value here, which the filter drops. A group with both
  // flags ends in '(changes files, network)', and one with neither keeps its plain description
  // without empty brackets.
  const needs = [writes && 'changes files', network && 'network'].filter(Boolean);
  return needs.length > 0 ? `${description} (${needs.join(', ')})` : description;
}

/** In the server's order, so that a group taken away and given back is no change. */
function inOrder({ groups }: CapabilityCatalog, chosen: string[]): string[] {
  // With groups a, b and c in the catalog, the chosen [c, a] have places 2 and 0 and become [a,
  // c]. An id that the catalog lacks has place -1 and goes to the front.
  const place = (id: string) => groups.findIndex((group) => group.id === id);
  // Sorting works in place, so it is done on a copy to leave the caller's array as it was.
  return [...chosen].sort((a, b) => place(a) - place(b));
}
