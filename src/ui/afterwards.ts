import { useSheet } from './sheet';
import { useToast } from './toast';

/**
 * Makes what a press does: the sheet closes, then comes the work, then a toast that says how it went:
 * `done`, or why it failed.
 */
export function useAfterwards() {
  const { close } = useSheet();
  const toast = useToast();
  return (work: () => Promise<unknown>, done?: string) => () =>
    close(async () => {
      try {
        await work();
        if (done) toast.show(done);
      } catch (error) {
        toast.fail(error);
      }
    });
}
