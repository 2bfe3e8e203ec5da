import { CryptoDigestAlgorithm, digest } from 'expo-crypto';
import { Directory, File, FileMode, Paths } from 'expo-file-system';
import { deleteAsync } from 'expo-file-system/legacy';
import { cachePath } from './cachePath';
import { hexadecimal } from './hexadecimal';
import { keepScreenOn } from './screen';
import type { CachedFile, Download, DownloadProgress, HashAlgorithm, PhoneFile } from './types';

export { fileName } from './cachePath';
export type { CachedFile, Download, DownloadProgress, HashAlgorithm, PhoneFile } from './types';

/** Adds a file on this phone to a form, with its name and type. */
export async function appendFile(
  form: FormData,
  field: string,
  { uri, name, type }: PhoneFile,
): Promise<void> {
  // Given a name, the phone's form would write it like an address, and "My plan.pdf" be "My%20plan.pdf" for everybody.
  const named = `${field}"; filename="${name.replace(/["\r\n]/g, encodeURIComponent)}`;
  form.append(named, { uri, type } as unknown as Blob);
}

/** The file kept in the cache folder under these names (folders first), or null. */
export function cachedFile(names: readonly string[]): CachedFile | null {
  const file = fileAt(names);
  return file.exists ? { uri: file.uri, size: file.size } : null;
}

/** Removes the file from the cache folder. It is no failure when it isn't there. */
export function deleteCachedFile(names: readonly string[]): void {
  const file = fileAt(names);
  if (file.exists) file.delete();
}

/** Where the phone's pickers, camera and recorder leave their files, and what a download began. */
const LEFTOVER = /^(ImagePicker|Camera|Audio|VideoThumbnails|picked-.*|download-.*)$/;

/**
 * Deletes what was picked, taken, recorded or half loaded before this start of the scripts, none of which knows
 * of it any more. Called before anything else can write there.
 */
export function deleteLeftovers(): void {
  try {
    for (const { name, uri } of Paths.cache.list()) {
      // In the background, unlike the newer `delete`: thousands of pictures would hold up the start. Pickers and
      // downloads use the same names again, but wait for this: Expo does what they ask for one after the other.
      if (LEFTOVER.test(name)) deleteAsync(uri, { idempotent: true }).catch(() => {});
    }
  } catch {}
}

let downloads = 0;

/**
 * Loads an address into the cache folder. The file appears under its name only once it is whole, in place of
 * an older one.
 */
export function download(url: string, names: readonly string[], onProgress?: DownloadProgress): Download {
  downloads += 1;
  const partUri = `${cacheUri()}download-${downloads}.part`;
  let cancelled = false;
  const task = File.createDownloadTask(url, new File(partUri), {
    onProgress: ({ bytesWritten, totalBytes }) => {
      if (!cancelled) onProgress?.(bytesWritten, totalBytes > 0 ? totalBytes : null);
    },
  });

  const load = async () => {
    const letScreenGo = keepScreenOn();
    try {
      const whole = await task.downloadAsync();
      if (!whole || cancelled) return null;
      // A folder named after an address may have a bracket in its name: `parentDirectory` can't be made then.
      const folder = new Directory(cacheUri() + cachePath(names.slice(0, -1)));
      folder.create({ intermediates: true, idempotent: true });
      await whole.move(fileAt(names), { overwrite: true });
      return cachedFile(names);
    } catch (error) {
      if (cancelled) return null;
      // The system's own words are no sentence for people.
      throw new Error("Couldn't download the file.", { cause: error });
    } finally {
      letScreenGo();
      const rest = new File(partUri);
      if (rest.exists) rest.delete();
    }
  };

  return {
    done: load(),
    cancel() {
      cancelled = true;
      // The promise of a cancelled task may never settle; that of a paused one does.
      if (task.state === 'active') task.pause();
    },
  };
}

const CHUNK = 1 << 20;

/** The file's hash in lower-case hexadecimal digits. */
export async function hashFile(uri: string, algorithm: HashAlgorithm): Promise<string> {
  const file = new File(uri);
  if (algorithm === 'MD5') {
    const md5 = file.md5;
    if (!md5) throw new Error("The file can't be read.");
    return md5;
  }
  // In pieces: the phone's runtime can't hand over a large file at once.
  const bytes = new Uint8Array(file.size);
  const handle = file.open(FileMode.ReadOnly);
  try {
    for (let at = 0; at < bytes.length; ) {
      const chunk = handle.readBytes(Math.min(CHUNK, bytes.length - at));
      if (chunk.length === 0) throw new Error('The file ended early.');
      bytes.set(chunk, at);
      at += chunk.length;
    }
  } finally {
    handle.close();
  }
  return hexadecimal(new Uint8Array(await digest(CryptoDigestAlgorithm.SHA256, bytes)));
}

function cacheUri(): string {
  return Paths.cache.uri.replace(/\/*$/, '/');
}

function fileAt(names: readonly string[]): File {
  return new File(cacheUri() + cachePath(names));
}
