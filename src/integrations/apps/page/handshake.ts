/**
 * Gives each page that loads a session when it first greets the client. A page that has taken its place
 * doesn't know that session, and an answer meant for the earlier page finds another session open, or none.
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
