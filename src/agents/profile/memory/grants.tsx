/*
 * Loads an agent's permissions and keeps the list in step with what is added, edited or removed.
 * The server is changed first and the list after it, so a failed call leaves the list as it was.
 * `editing` says whether the sheet is open and for what: undefined is closed, 'new' adds, and a
 * permission is edited.
 */
import { useState } from 'react';
import { useLoaded } from '#/core/loaded';
import type { OwnerGrant } from '#/core/records/agents';
import { Button } from '#/ui/controls/button';
import { ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { Steady } from '#/ui/steady';
import type { SectionProps } from '../section';
import { Group, NotYet } from '../sectionKit';
import { useToolsApi } from '../tools/api';
import { Grant } from './grant';
import { GrantSheet } from './grantSheet';

/** Permissions in people's own words. The agent reads them; nothing enforces them. */
export function Grants({ agent, canEdit }: Pick<SectionProps, 'agent' | 'canEdit'>) {
  const api = useToolsApi();
  const { value: grants, error, reload, change } = useLoaded(agent.id, api.grants);
  const [editing, setEditing] = useState<OwnerGrant | 'new'>();

  const edit = (grant: OwnerGrant) => {
    setEditing(grant);
    // No event tells the phone when somebody else changes a permission.
    reload();
  };
  // When the request fails, the filter isn't reached and the row stays; the error goes on to the
  // `run` in the row that asked.
  const remove = async (id: string) => {
    await api.removeGrant(agent.id, id);
    change((list) => list.filter((grant) => grant.id !== id));
  };
  // Serves new, edited and freshly fetched permissions alike. It replaces by id and appends only
  // an unknown id, so showing the same record twice doesn't list it twice.
  const show = (saved: OwnerGrant) =>
    change((list) =>
      list.some(({ id }) => id === saved.id)
        ? list.map((grant) => (grant.id === saved.id ? saved : grant))
        : [...list, saved],
    );
  // The open sheet gets its permission from the current list, so it follows a reload. If the
  // permission has left the list, the copy from the moment of opening stands in; without it the
  // sheet would turn into one that adds.
  return (
    <Group
      title="Permissions you've granted"
      sub={`What ${agent.displayName} may do, in your words: it reads these as its owner's word, and can't change them. This tells it what it may do; to let it run a command, also allow the command in What it can do.`}
    >
      {!grants && <NotYet error={error} />}
      {grants?.length === 0 && <Hint>None yet.</Hint>}
      <Steady order={grants?.map(({ id }) => id).join()}>
        <ActionList>
          {grants?.map((grant) => (
            <Grant
              key={grant.id}
              grant={grant}
              changing={canEdit && { edit: () => edit(grant), remove: () => remove(grant.id) }}
            />
          ))}
        </ActionList>
      </Steady>
      {grants && canEdit && (
        <Button
          size="sm"
          variant="secondary"
          icon="plus"
          onPress={() => setEditing('new')}
          style={{ marginTop: 10 }}
        >
          Add a permission
        </Button>
      )}
      {grants && editing && (
        <GrantSheet
          agentId={agent.id}
          grants={grants}
          grant={editing === 'new' ? undefined : (grants.find(({ id }) => id === editing.id) ?? editing)}
          onSaved={show}
          onClose={() => setEditing(undefined)}
        />
      )}
    </Group>
  );
}
