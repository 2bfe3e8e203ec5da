import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import { useToast } from '#/ui/toast';

const underWay = new Set<string>();
const changes = createBus();

/**
 * Like `useBusy`, for what goes on with a file's versions after their panel was left: whoever comes back finds it still
 * busy, and can't do the same once more.
 */
export function useUnderWay(fileId: string) {
  const toast = useToast();
  const busy = useSyncExternalStore(changes.subscribe, () => underWay.has(fileId));

  const run = async (work: () => Promise<unknown>) => {
    if (underWay.has(fileId)) return;
    underWay.add(fileId);
    changes.emit();
    await work().catch(toast.fail);
    underWay.delete(fileId);
    changes.emit();
  };

  return { busy, run };
}
