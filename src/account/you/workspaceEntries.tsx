/*
 * Lists links to the parts of the workspace that the server offers, each shown only if serverHas
 * finds its feature in the capabilities. Plain links are written out in WorkspaceEntries, while
 * rows with a count load their data in components of their own. Those turn the count into the line
 * under the name and into the Waiting mark at the end. Being an owner changes the wording of some
 * rows and can reveal the relays.
 */
import { type Feature, serverHas } from '#/core/server/features';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useApps, waitsForYou } from '#/integrations/apps/apps';
import { needsAttention } from '#/integrations/automations/attention';
import { useAutomations } from '#/integrations/automations/automations';
import { useKnowledge } from '#/knowledge/knowledge';
import { Waiting } from '#/ui/waiting';
import { WorkEntry } from '#/work/workEntry';
import { LinkRow } from './section';

/**
 * The ways to what this server has beyond conversations. A row that counts is a component of its own: what it counts
 * is loaded only where the row stands.
 */
export function WorkspaceEntries() {
  const capabilities = useWorkspaceValue((now) => now.capabilities);
  const owner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const has = (feature: Feature) => serverHas({ capabilities }, feature);
  // A server with 'work-one' gets the single WorkEntry in place of both the older work row and the
  // projects link, so the two generations never stand side by side. Relays need 'bots' and, for
  // anyone but an owner, 'relay-dms' as well.
  return (
    <>
      {has('work-one') ? (
        <WorkEntry />
      ) : (
        <>
          {has('work-view') && <OlderWorkRow />}
          {has('projects') && (
            <LinkRow
              icon="kanban"
              name="Projects"
              sub="People, repositories, rooms and agents"
              to="/projects"
            />
          )}
        </>
      )}
      {has('knowledge') && <KnowledgeRow />}
      {has('apps') && <AppsRow />}
      {has('automations') && <AutomationsRow />}
      {has('connections') && (
        <LinkRow
          icon="plug-zap"
          name="Connections"
          sub={owner ? 'MCP servers and APIs, granted to agents' : 'What your agents have'}
          to="/connections"
        />
      )}
      {has('github') && (
        <LinkRow icon="git-branch" name="GitHub" sub="The workspace's app, and your login" to="/github" />
      )}
      {has('feeds') && (
        <LinkRow
          icon="kanban"
          name="Services"
          sub="Linear, Sentry, PagerDuty, Vercel, Jira and Stripe, followed in rooms"
          to="/feeds"
        />
      )}
      {has('bots') && (owner || has('relay-dms')) && (
        <LinkRow icon="bot" name="Relays" sub="Posters for CI, alerts and services" to="/bots" />
      )}
      {has('audit') && (
        <LinkRow
          icon="shield-check"
          name="Audit and pause"
          sub={owner ? 'Who approved or shared what; pause new starts' : "What you did, and your agents'"}
          to="/audit"
        />
      )}
      {has('usage') && (
        <LinkRow
          icon="chart-column"
          name="Usage"
          sub={owner ? 'What agents used and cost, and budgets' : 'What your requests used'}
          to="/usage"
        />
      )}
    </>
  );
}

function OlderWorkRow() {
  // Only the length is selected, as the row needs the number of approvals and nothing about them.
  const approvals = useWorkspaceValue(({ state }) => state.approvals.length);
  return (
    <LinkRow
      icon="list-checks"
      name="Work"
      sub={
        approvals > 0 ? `${approvals} waiting for your approval` : 'Tasks with agents, across your projects'
      }
      trail={<Waiting count={approvals} label="Waiting for your approval" />}
      to="/work"
    />
  );
}

function KnowledgeRow() {
  const { overview } = useKnowledge();
  // Without an overview both counts are 0, so the row shows its plain description and doesn't
  // claim that something waits.
  const { needsYou = 0, dueForYou = 0 } = overview ?? {};
  // Counts of zero leave false in the array, and the filter drops it before joining. With 2 edits
  // and no facts only the edit part remains, without a stray dot; with both, the dot stands
  // between them. The joined text is also the label of the Waiting mark.
  const waiting = [
    needsYou > 0 && `${plural(needsYou, 'edit')} waiting for you`,
    dueForYou > 0 && `${plural(dueForYou, 'fact')} due for review`,
  ]
    .filter(Boolean)
    .join(' · ');
  return (
    <LinkRow
      icon="book-open"
      name="Knowledge"
      sub={waiting || 'What the team knows, kept checked'}
      trail={<Waiting count={needsYou + dueForYou} label={waiting} />}
      to="/knowledge"
    />
  );
}

function AppsRow() {
  const { apps } = useApps();
  // While apps is undefined this is 0, the same as when nothing waits. The text below tells the
  // two apart by looking at apps itself.
  const waiting = apps?.filter(waitsForYou).length ?? 0;
  let sub = 'Dashboards and trackers agents build';
  // What waits comes before the total. Of 5 apps with 2 waiting the row says "2 new versions
  // waiting for you", with none waiting "5 you can open", and before the list is there the
  // description above stays. An empty list counts as loaded and gives "0 you can open".
  if (waiting > 0) sub = `${waiting} new ${waiting === 1 ? 'version' : 'versions'} waiting for you`;
  else if (apps) sub = `${apps.length} you can open`;
  return (
    <LinkRow
      icon="app-window"
      name="Apps"
      sub={sub}
      trail={<Waiting count={waiting} label={sub} />}
      to="/apps"
    />
  );
}

function AutomationsRow() {
  const { automations } = useAutomations();
  const troubled = automations?.filter(needsAttention).length ?? 0;
  let sub = 'Scheduled and webhook work agents run';
  // The verb follows the number: 1 gives "1 needs a look" and 3 gives "3 need a look". As with the
  // apps, trouble hides the total.
  if (troubled > 0) sub = `${troubled} ${troubled === 1 ? 'needs' : 'need'} a look`;
  else if (automations) sub = `${automations.length} you can see`;
  return (
    <LinkRow
      icon="zap"
      name="Automations"
      sub={sub}
      trail={<Waiting count={troubled} label={sub} />}
      to="/automations"
    />
  );
}
