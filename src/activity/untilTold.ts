/** How long the server's event about a decision may take to arrive. */
const PATIENCE = 2000;

/**
 * Keeps a card busy after the person's decision, until the server's event takes it away: a second tap would
 * be refused, as if the first had failed.
 */
export function untilTold(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, PATIENCE));
}
