/** How long the server's word of a decision may take. */
const PATIENCE = 2000;

/**
 * The last step of a decision about a card that goes once the server has told of it. Until then the card stays busy:
 * a second tap would be refused, as if the first had failed.
 */
export function untilTold(): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, PATIENCE));
}
