import { openDocuments } from '#/platform/documents';

type Documents = ReturnType<typeof openDocuments>;

let opened: Documents | null = null;

/** The first parts say whose document it is: "me" or the server, then the workspace. */
export function cacheKey(first: string, second: string, ...rest: string[]): string {
  return [first, second, ...rest].join('|');
}

export function readCache<T>(key: string): T | null {
  return attempt((documents) => {
    const json = documents.read(key);
    return json === null ? null : (JSON.parse(json) as T);
  });
}

/** The keys of the cached documents that begin with exactly `prefix`. */
export function cachedKeys(prefix: string): string[] {
  return attempt((documents) => documents.keys(prefix)) ?? [];
}

export function writeCache(key: string, value: unknown): void {
  attempt((documents) => documents.write(key, JSON.stringify(value), Date.now()));
}

/** Deletes every document whose key begins with exactly `prefix`. */
export function clearCache(prefix: string): void {
  attempt((documents) => documents.clear(prefix));
}

/** Keeps the message lists written last, of all servers and workspaces together. */
export function trimCache(keep = 80): void {
  attempt((documents) => documents.trim('|messages|', keep));
}

/** Losing the cache only costs the quick start, so no failure of it is anyone's business. */
function attempt<T>(action: (documents: Documents) => T): T | null {
  try {
    opened ??= openDocuments('wickloft-cache.db');
    return action(opened);
  } catch {
    return null;
  }
}
