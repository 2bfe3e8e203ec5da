/*
 * Wraps the quick question form in a dark sheet; the inner colour provider gives the form dark
 * colours too.
 */
import { Sheet } from '#/ui/sheet';
import { DarkColours } from '#/ui/theme';
import { QuickAsk } from './quickAsk/quickAsk';

export function QuickAskSheet({ onClose }: { onClose: () => void }) {
  return (
    <Sheet dark title="Ask an agent" sub="Private. Only you see the chat." onClose={onClose}>
      <DarkColours>
        <QuickAsk />
      </DarkColours>
    </Sheet>
  );
}
