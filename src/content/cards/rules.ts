import type { BotCardRecord } from '#/core/records/blocks';
import type { Todo } from '#/core/records/work';

/** Whether the card has any part that only the compact layout shows. */
export function isCompactCard(card: BotCardRecord): boolean {
  return Boolean(
    card.eyebrow || card.state || card.meta?.length || card.body || card.items?.length || card.code,
  );
}

/** What a toast about a new task adds when others see the task too. */
export function seenBy(task: Pick<Todo, 'visibility'>): string {
  return task.visibility === 'project' ? ' Everyone in its project can see it.' : '';
}
