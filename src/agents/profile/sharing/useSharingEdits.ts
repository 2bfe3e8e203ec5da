/*
 * Keeps only the fields a person has changed and lays them over the saved sharing, so untouched
 * fields follow the record. A change in the record drops the edits, unless a save is running; the
 * save then removes what it sent.
 */
import { useState } from 'react';
import type { AgentInfo } from '#/core/records/agents';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';
import { changeCount, type SharingChoices, savedSharing, sharingBody } from './choices';

type Edits = Partial<SharingChoices>;

/** An agent's sharing while the person changes it. Unsaved choices are dropped when somebody saves others. */
export function useSharingEdits({ id, agent }: Agent) {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const [edits, setEdits] = useState<Edits>({});
  const [seen, setSeen] = useState(() => recordOf(agent));
  const record = recordOf(agent);
  // Setting state while rendering makes React render again at once, so old edits are not painted
  // over the new record.
  if (seen !== record) {
    setSeen(record);
    // During a save the new record most likely comes from that save: keep what was chosen since.
    if (!busy) setEdits({});
  }
  const saved = savedSharing(agent);
  const chosen: SharingChoices = { ...saved, ...edits };

  const save = async () => {
    const { api, upsertMember } = workspaceNow();
    await upsertMember(api.shareAgent(id, sharingBody(chosen)));
    setEdits((now) => madeSince(now, edits));
    toast.show('Sharing saved');
  };
  return {
    saved,
    chosen,
    change: (choice: Edits) => setEdits((now) => ({ ...now, ...choice })),
    count: changeCount(chosen, saved),
    saving: busy,
    save: () => run(save, "Couldn't save sharing."),
    cancel: () => setEdits({}),
  };
}

function recordOf({ shareMode, shares = [], requireApproval = false }: AgentInfo): string {
  return JSON.stringify([shareMode, shares, requireApproval]);
}

/**
 * Sent `{ mode: 'everyone' }`, now with `approval: 'auto'` added: only the approval remains.
 * Shares compare by reference, so a new map counts as a later choice even with equal entries.
 */
function madeSince(now: Edits, sent: Edits): Edits {
  const fields = Object.keys(now) as (keyof Edits)[];
  return Object.fromEntries(fields.filter((f) => now[f] !== sent[f]).map((f) => [f, now[f]]));
}
