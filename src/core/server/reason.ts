/**
 * What a failure says for itself, or the given sentence when it says nothing. Errors of the phone's own services have a
 * code, and words for developers: "Call to function 'ExpoAudio.stop' has been rejected."
 */
export function reasonOf(failure: unknown, otherwise = "That didn't work."): string {
  const coded = typeof (failure as { code?: unknown } | null)?.code === 'string';
  return (failure instanceof Error && !coded && failure.message) || otherwise;
}
