import { useState } from 'react';
import type { Me } from '#/core/records/workspace';
import { createApi } from '#/core/server/api';
import { useSession } from '#/core/session/context';
import { createFormOnce } from '#/core/workspace/once';

/** Makes a workspace, and no second one when the answer about the first got lost: nobody could delete it. */
export function useCreateWorkspace(): (name: string) => Promise<Me> {
  const { api, me } = useSession();
  const [once] = useState(createFormOnce);
  return (name) =>
    once({
      asked: name,
      named: name,
      known: me?.workspaces,
      look: async () => {
        const namesakes = (await api.workspaces()).filter((workspace) => workspace.name === name);
        const records = await Promise.all(
          namesakes.map(({ id }) => createApi(api.server, api.token, id).me()),
        );
        // A colleague's workspace of that name may have been joined meanwhile.
        const own = records.filter((record) => record?.member?.role === 'owner');
        return own.flatMap((record) => (record?.workspace ? { ...record, id: record.workspace.id } : []));
      },
      make: () => api.createWorkspace(name),
    });
}
