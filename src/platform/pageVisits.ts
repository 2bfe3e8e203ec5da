/**
 * Which page a web view shows. The phone's web view calls every change of its address the start of a load, also those
 * within a page ("#more"), and of a message it tells only the origin.
 */
export function createPageVisits(first: string) {
  /** Where the page was loaded from. For places within it, a page may write any address of its server. */
  let address = first;
  /** The address that was allowed last and hasn't come yet. */
  let awaited: string | undefined = first;
  let complete = true;
  return {
    allow(url: string): void {
      awaited = url;
    },
    /** Takes in a new address and tells whether it is that of another page. */
    begin(url: string, loading: boolean): boolean {
      // A page that is loaded anew, or that was left and is come back to, isn't asked for.
      const another = url === awaited || (complete && loading);
      if (!another) return false;
      address = url;
      awaited = undefined;
      complete = false;
      return true;
    },
    end(): void {
      complete = true;
    },
    /** The address of the page that a message came from, as far as `told` speaks of the one on show. */
    senderOf: (told: string) => (originOf(told) === originOf(address) ? address : told),
  };
}

function originOf(address: string): string | undefined {
  return /^https?:\/\/[^/?#]+/i.exec(address)?.[0];
}
