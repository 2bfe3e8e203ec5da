import { useRef, useState } from 'react';
import { useToast } from './toast';

/**
 * `useBusy` for a list whose rows each do one thing at a time. It belongs to the list: a row that scrolls out of view
 * and back is still at work.
 */
export function useBusyRows() {
  const toast = useToast();
  const [busy, setBusy] = useState<ReadonlySet<string>>(new Set());
  // A second tap can come before the first has drawn anything.
  const working = useRef(new Set<string>());

  const run = async (id: string, work: () => Promise<unknown>) => {
    if (working.current.has(id)) return;
    working.current.add(id);
    setBusy(new Set(working.current));
    try {
      await work();
    } catch (error) {
      toast.fail(error);
    }
    working.current.delete(id);
    setBusy(new Set(working.current));
  };

  return { busy, run };
}
