import { useRef, useState } from 'react';
import { reasonOf } from '#/core/server/reason';
import { doubtAfter } from '#/core/workspace/buses';
import { useSheet } from './sheet';
import { useStillOpen } from './stillOpen';
import { useToast } from './toast';

export type Busy = ReturnType<typeof useBusy>;

/**
 * Says in a toast why something failed. Given `onProblem`, it says it there instead, unless the form or the sheet around
 * it can't say it any more.
 */
export function useReport(onProblem?: (problem: string | undefined) => void) {
  const toast = useToast();
  const { isClosing } = useSheet();
  const stillOpen = useStillOpen();
  /** `failure` is what to say of an error without words of its own. */
  return (error: unknown, failure?: string) => {
    if (onProblem && stillOpen() && !isClosing()) {
      onProblem(reasonOf(error, failure));
      doubtAfter(error);
    } else {
      toast.fail(error, failure);
    }
  };
}

/**
 * Does what a press asks for, one thing at a time, and says in a toast why it failed. Given `onProblem`, it says it
 * there instead, and takes it back when the next try begins. When the work closes the sheet around it, it stays
 * busy until that has gone: a second tap would start it again.
 */
export function useBusy(onProblem?: (problem: string | undefined) => void) {
  const report = useReport(onProblem);
  const { isClosing } = useSheet();
  const [busy, setBusy] = useState(false);
  // A second tap can come before the first has drawn anything.
  const working = useRef(false);

  /** `failure` is what to say of an error without words of its own. */
  const run = async (work: () => Promise<unknown>, failure?: string) => {
    if (working.current) return;
    working.current = true;
    setBusy(true);
    onProblem?.(undefined);
    try {
      await work();
    } catch (error) {
      report(error, failure);
    }
    working.current = isClosing();
    setBusy(working.current);
  };

  return { busy, run };
}
