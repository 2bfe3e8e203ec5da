import { type CachedFile, cachedFile, download } from '#/platform/files';
import { shareFile } from '#/platform/share';

interface StoredFile {
  id: string;
  name: string;
  url: string;
  /** Those that the file has now: an older copy doesn't stand for it. */
  version?: number;
  size?: number;
}

/** Downloads under way: whoever asks for the same file meanwhile waits for the same copy. */
const coming = new Map<string, Promise<CachedFile>>();

/** The file on this phone. Its copy is used again for as long as the system keeps it. */
export async function downloadToCache(file: StoredFile): Promise<CachedFile> {
  const { id, name, url, version, size } = file;
  const place = ['wickloft-files', version ? `${id}-v${version}` : id, name];
  const copy = cachedFile(place);
  if (copy && copy.size > 0 && copy.size === (size ?? copy.size)) return copy;

  const key = JSON.stringify(place);
  const load = coming.get(key) ?? fresh(url, place).finally(() => coming.delete(key));
  coming.set(key, load);
  return load;
}

async function fresh(url: string, place: string[]): Promise<CachedFile> {
  const file = await download(url, place).done;
  if (!file) throw new Error("Couldn't download the file.");
  return file;
}

/** Hands a copy of the file to another app. Ends when the share sheet is done. */
export async function shareOut(file: StoredFile & { contentType: string }): Promise<void> {
  const { uri } = await downloadToCache(file);
  await shareFile(uri, { type: file.contentType || undefined, title: file.name });
}
