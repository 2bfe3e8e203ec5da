/**
 * Ties what a page says to its first greeting since it began to load. A page that has taken its place doesn't know
 * the session, and an answer meant for the one before it finds another session open, or none.
 */
export function createHandshake(newSession: () => string) {
  let session: string | undefined;
  return {
    reset(): void {
      session = undefined;
    },
    /** The new session, or nothing when the page has greeted before. */
    hello(): string | undefined {
      if (session) return undefined;
      session = newSession();
      return session;
    },
    accepts: (given: string | undefined): given is string => session !== undefined && given === session,
    get active(): boolean {
      return session !== undefined;
    },
  };
}
