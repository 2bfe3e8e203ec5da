import { useEffect, useRef, useState } from 'react';
import { reasonOf } from '#/core/server/reason';
import { doubtAfter } from '#/core/workspace/buses';
import { useSheet } from './sheet';
import { useToast } from './toast';

export type Busy = ReturnType<typeof useBusy>;

/**
 * Does what a press asks for, one thing at a time, and says in a toast why it failed. Given `onProblem`, it says it
 * there instead, and takes it back when the next try begins. When the work closes the sheet around it, it stays
 * busy until that has gone: a second tap would start it again.
 */
export function useBusy(onProblem?: (problem: string | undefined) => void) {
  const toast = useToast();
  const { isClosing } = useSheet();
  const [busy, setBusy] = useState(false);
  // A second tap can come before the first has drawn anything.
  const working = useRef(false);
  const shown = useRef(true);
  useEffect(() => {
    shown.current = true;
    return () => {
      shown.current = false;
    };
  }, []);

  /** `failure` is what to say of an error without words of its own. */
  const run = async (work: () => Promise<unknown>, failure?: string) => {
    if (working.current) return;
    working.current = true;
    setBusy(true);
    onProblem?.(undefined);
    try {
      await work();
    } catch (error) {
      // A form that was left or a sheet that is closed can't say it any more.
      if (onProblem && shown.current && !isClosing()) {
        onProblem(reasonOf(error, failure));
        doubtAfter(error);
      } else {
        toast.fail(error, failure);
      }
    }
    working.current = isClosing();
    setBusy(working.current);
  };

  return { busy, run };
}
