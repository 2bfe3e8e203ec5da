/**
 * Which page a web view shows. The phone's web view calls every change of its address the start of a load, also those
 * within a page ("#more"), and of a message it tells only the origin.
 */
export function createPageVisits(first: string) {
  /** Where the page was loaded from. Its script may since have changed to any other address of its server. */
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
      // The web view doesn't ask before it loads a page anew, or goes back to an earlier one.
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
    /** The address of the page that sent a message. For the page on show, `told` has only the origin. */
    senderOf: (told: string) => (originOf(told) === originOf(address) ? address : told),
  };
}

function originOf(address: string): string | undefined {
  return /^https?:\/\/[^/?#]+/i.exec(address)?.[0];
}
