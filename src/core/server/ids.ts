/**
 * An id that came from outside (a link, a route, a notification), or null when it can't be the id of
 * anything. Ids stand in paths as they are: one that could change the path would turn a crafted link
 * into a call with the person's token.
 */
export function safeId(id: unknown): string | null {
  return isName(id) && !/[/\\?#%\s]/.test(id) ? id : null;
}

/** The same for an id that its calls encode: only the dots that name a folder can change a path then. */
export function safeEncodedId(id: unknown): string | null {
  return isName(id) ? id : null;
}

function isName(id: unknown): id is string {
  return typeof id === 'string' && id !== '' && id !== '.' && id !== '..';
}
