import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import { useWorkspaceValue } from '#/core/workspace/context';
import { draftScope } from '#/core/written/draftScope';
import { useDraft } from '#/core/written/useDraft';
import { writtenAt } from '#/core/written/written';
import { useToast } from '#/ui/toast';

/** What somebody writes beside a file. It is kept when they leave the panel, until it was accepted. */
export function useUnsent(fileId: string, what: 'comment' | 'version') {
  const { draft } = writtenAt(useWorkspaceValue((workspace) => draftScope(workspace, `${what}:${fileId}`)));
  const { text } = useDraft(draft);
  return {
    text,
    write: draft.write,
    /** It was accepted as it stood. What was typed meanwhile stays. */
    accepted: () => draft.finish(text),
  };
}

const underWay = new Set<string>();
const changes = createBus();

/**
 * Like `useBusy`, for what goes on after its panel was left: whoever comes back finds it still busy, and can't
 * send the same once more.
 */
export function useUnderWay(fileId: string, what: 'comment' | 'version') {
  const toast = useToast();
  const key = `${what}:${fileId}`;
  const busy = useSyncExternalStore(changes.subscribe, () => underWay.has(key));

  const run = async (work: () => Promise<unknown>) => {
    if (underWay.has(key)) return;
    underWay.add(key);
    changes.emit();
    await work().catch(toast.fail);
    underWay.delete(key);
    changes.emit();
  };

  return { busy, run };
}
