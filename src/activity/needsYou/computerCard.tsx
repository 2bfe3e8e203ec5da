/*
 * Draws the card for an offline computer: its name, when it was last seen and how many requests
 * wait for it. The card and its button share one handler, so a press on either opens the screen
 * with the computers.
 */
import type { Gateway } from '#/core/records/workspace';
import { formatLastSeen, plural } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Button } from '#/ui/controls/button';
import { Strong } from '#/ui/controls/text';
import { openScreen } from '#/ui/navigation';
import { NeedCard } from '../decisions/needCard';

/** A computer of the person is offline while agents should work there. */
export function ComputerCard({ computer, waiting }: { computer: Gateway; waiting: number }) {
  const today = useToday();
  const open = () => openScreen('/computers');
  return (
    <NeedCard
      icon="plug-zap"
      kicker="Computer offline"
      onPress={open}
      actions={
        <Button variant="secondary" size="sm" onPress={open}>
          How to reconnect
        </Button>
      }
    >
      <Strong>{computer.name}</Strong> went offline {formatLastSeen(computer.lastSeenAt, today)}.{' '}
      {plural(waiting, 'request')} waiting.
    </NeedCard>
  );
}
