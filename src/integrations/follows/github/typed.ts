const MOST_WORKFLOWS = 20;

/** "owner/name", with nothing that a repository's name can't have. */
export function isRepository(typed: string): boolean {
  return /^[\w.-]+\/[\w.-]+$/.test(typed.trim());
}

/** The names between the commas. */
export function namesIn(typed: string): string[] {
  return typed
    .split(',')
    .map((name) => name.trim())
    .filter(Boolean);
}

/** Each workflow once, as it was written first: capitals make no difference. */
export function workflowsIn(typed: string): string[] {
  const names = new Map<string, string>();
  for (const name of namesIn(typed)) {
    const key = name.toLowerCase();
    if (!names.has(key)) names.set(key, name);
  }
  return [...names.values()].slice(0, MOST_WORKFLOWS);
}
