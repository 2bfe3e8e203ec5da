/** What a failure says for itself, or the given sentence when it says nothing. */
export function reasonOf(failure: unknown, otherwise = "That didn't work."): string {
  return (failure instanceof Error && failure.message) || otherwise;
}
