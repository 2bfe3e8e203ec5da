/*
 * Keeps downloaded files in the page's memory as blobs behind object URLs, and reads such URLs
 * back with fetch to upload or hash them. A finished download enters a map under the path made
 * from its names, and lookup and deletion build the same path, so they need the same names.
 */
import { cachePath } from './cachePath';
import { hexadecimal } from './hexadecimal';
import { md5 } from './md5';
import type { CachedFile, Download, DownloadProgress, HashAlgorithm, PhoneFile } from './types';

export { fileName } from './cachePath';
export type { CachedFile, Download, DownloadProgress, HashAlgorithm, PhoneFile } from './types';

export async function appendFile(form: FormData, field: string, file: PhoneFile): Promise<void> {
  form.append(field, new File([await contentOf(file.uri)], file.name, { type: file.type }));
}

/** The cache folder: it lasts as long as the page. */
const cache = new Map<string, CachedFile>();

export function cachedFile(names: readonly string[]): CachedFile | null {
  return cache.get(cachePath(names)) ?? null;
}

export function deleteCachedFile(names: readonly string[]): void {
  const file = cachedFile(names);
  // An object URL holds its blob in memory until it is revoked; dropping the map entry alone would
  // not free it.
  if (file) URL.revokeObjectURL(file.uri);
  cache.delete(cachePath(names));
}

/** What is left of a page goes with it. */
export function deleteLeftovers(): void {}

export function download(url: string, names: readonly string[], onProgress?: DownloadProgress): Download {
  const stop = new AbortController();
  const load = async () => {
    try {
      const content = await loadContent(url, stop.signal, onProgress);
      const file = { uri: URL.createObjectURL(content), size: content.size };
      cache.set(cachePath(names), file);
      return file;
    } catch (error) {
      // A cancelled download ends with null, and only a real failure rejects.
      if (stop.signal.aborted) return null;
      throw new Error("Couldn't download the file.", { cause: error });
    }
  };
  return { done: load(), cancel: () => stop.abort() };
}

async function loadContent(url: string, signal: AbortSignal, onProgress?: DownloadProgress): Promise<Blob> {
  const answer = await fetch(url, { signal });
  if (!answer.ok) throw new Error(`The server answered ${answer.status}.`);
  // A missing length reads as 0 and becomes null: the total is unknown.
  const total = Number(answer.headers.get('content-length')) || null;
  const parts: Uint8Array<ArrayBuffer>[] = [];
  let written = 0;
  const reader = answer.body?.getReader();
  // At the end of the stream, or without a body, there is no value and the loop ends.
  for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
    parts.push(part.value);
    written += part.value.length;
    onProgress?.(written, total);
  }
  return new Blob(parts, { type: answer.headers.get('content-type') ?? '' });
}

export async function hashFile(uri: string, algorithm: HashAlgorithm): Promise<string> {
  const content = await (await contentOf(uri)).arrayBuffer();
  // The browser's own digest doesn't offer MD5.
  if (algorithm === 'MD5') return md5(new Uint8Array(content));
  return hexadecimal(new Uint8Array(await crypto.subtle.digest(algorithm, content)));
}

async function contentOf(uri: string): Promise<Blob> {
  return (await fetch(uri)).blob();
}
