/*
 * Builds the workspace's section of links, under the workspace's name. One selection from the
 * workspace context decides which rows stand and what the agents line says; the rows for to-dos,
 * computers and switching read their own data. Lines whose data hasn't arrived show UNKNOWN, so
 * rows don't jump or show a false zero.
 */
import { serverHas } from '#/core/server/features';
import { useSession } from '#/core/session/context';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { WorkspaceTile } from '#/ui/controls/avatar';
import { useTodosValue } from '#/work/todos';
import { LinkRow, Section } from './section';
import { WorkspaceEntries } from './workspaceEntries';

/** Stands for a line that isn't known yet, and keeps its height. */
const UNKNOWN = '\u00a0';

/** What the workspace has, and how to run it. */
export function WorkspaceSection() {
  // Huddles need both the server feature and the capability that switches them on. The agent count
  // waits for ready, because an empty list before then would read as "0 in this workspace".
  const { workspace, agents, huddles, oneWork, owner } = useWorkspaceValue((now) => ({
    workspace: now.state.workspace,
    agents: now.state.ready ? `${now.agents.length} in this workspace` : UNKNOWN,
    huddles: serverHas(now, 'scheduled-huddles') && now.capabilities.huddles,
    oneWork: serverHas(now, 'work-one'),
    owner: now.me.role === 'owner',
  }));
  return (
    <Section title={workspace.name}>
      <LinkRow
        first
        icon="folder"
        name="Files"
        sub="Everything shared in conversations you're in"
        to="/files"
      />
      <WorkspaceEntries />
      {huddles && (
        <LinkRow icon="headphones" name="Huddles" sub="Coming up, scheduling and history" to="/meetings" />
      )}
      {!oneWork && <TodosRow />}
      <LinkRow icon="ticket" name="Invite people" sub={`Code ${workspace.inviteCode ?? ''}`} to="/invite" />
      <ComputersRow />
      <LinkRow icon="agent" name="Agents" sub={agents} to="/agents" />
      {owner && (
        <LinkRow
          icon="settings-2"
          name="Workspace settings"
          sub="Profile, people, storage, email, transcription"
          to="/workspace-settings"
        />
      )}
      <SwitchWorkspaceRow />
    </Section>
  );
}

function TodosRow() {
  // This row stands only on servers without 'work-one', so the to-dos are read only there.
  const { answered, list, dueCount } = useTodosValue(({ answered, list, dueCount }) => ({
    answered,
    list,
    dueCount,
  }));
  // The list also holds to-dos in other states, so the open ones are counted here, while dueCount
  // comes as it is. With 3 open and 1 due the line reads "3 open · 1 due today", and the second
  // part goes when nothing is due.
  const open = list.filter(({ status }) => status === 'open').length;
  return (
    <LinkRow
      icon="list-todo"
      name="To-dos"
      sub={answered ? `${open} open${dueCount > 0 ? ` · ${dueCount} due today` : ''}` : UNKNOWN}
      to="/todos"
    />
  );
}

function ComputersRow() {
  const { gateways, ready } = useWorkspaceValue(({ state: { gateways, ready } }) => ({ gateways, ready }));
  // The gateways are a map, so its values are copied into an array to be filtered. With 2 of 3
  // online the dot is on and the line says "2 of 3 online"; with none the dot is off, and until
  // ready there is no dot.
  const online = Array.from(gateways.values()).filter((computer) => computer.online).length;
  return (
    <LinkRow
      icon="monitor"
      name="Computers"
      dot={ready ? (online > 0 ? 'on' : 'off') : undefined}
      sub={ready ? `${online} of ${gateways.size} online` : UNKNOWN}
      to="/computers"
    />
  );
}

function SwitchWorkspaceRow() {
  const { name, logoUrl } = useWorkspaceValue(({ state }) => state.workspace);
  const { accounts, directory } = useSession();
  // Adds up the workspaces of all directory entries: entries with 2 and 1 make 3. Servers are
  // counted from the accounts instead, so the two numbers are independent.
  const workspaces = directory.reduce((total, entry) => total + entry.workspaces.length, 0);
  return (
    <LinkRow
      lead={<WorkspaceTile name={name} logoUrl={logoUrl} size={24} />}
      name="Switch workspace"
      // Until the servers have told, there is at least this one.
      sub={`${plural(workspaces || 1, 'workspace')} · ${plural(accounts.length || 1, 'server')}`}
      to="/home?workspaces=1"
    />
  );
}
