import { accounts, activeAccount } from '#/core/session/accounts';
import { untilInFront } from '#/platform/appState';
import { type CachedFile, cachedFile, download } from '#/platform/files';
import { shareFile } from '#/platform/share';
import { openAfter } from '#/ui/goingOn';

interface StoredFile {
  id: string;
  name: string;
  url: string;
  /** The file's version and size by now, which a copy must have. Attachments of messages name no version. */
  version?: number;
  size?: number;
}

/** Downloads under way: whoever asks for the same file meanwhile waits for the same copy. */
const coming = new Map<string, Promise<CachedFile>>();

/** Another server may have a file with the same id. */
const serverNow = () => activeAccount(accounts.snapshot)?.server ?? '';

/** The file on this phone. Its copy is used again for as long as the system keeps it. */
export async function downloadToCache(file: StoredFile, server = serverNow()): Promise<CachedFile> {
  const { id, name, url, version, size } = file;
  // Without its number, only the address tells one version from the next.
  const origin = version ? `${server} v${version}` : url;
  const place = ['wickloft-files', id, ...foldersFor(origin), name];
  const copy = cachedFile(place);
  if (copy && copy.size > 0 && copy.size === (size ?? copy.size)) return copy;

  const key = JSON.stringify(place);
  const load = coming.get(key) ?? fresh(url, place).finally(() => coming.delete(key));
  coming.set(key, load);
  return load;
}

/** An address may be longer than the name of one folder. */
function foldersFor(address: string): string[] {
  return address.match(/.{1,100}/gs) ?? [];
}

async function fresh(url: string, place: string[]): Promise<CachedFile> {
  const file = await download(url, place).done;
  if (!file) throw new Error("Couldn't download the file.");
  return file;
}

/**
 * Hands a copy of the file to another app. Ends when the share sheet is done, and answers whether the sheet
 * came: it doesn't open over what the person has turned to while the copy was on its way.
 */
export function shareOut(
  file: Promise<StoredFile & { contentType: string }> | (StoredFile & { contentType: string }),
): Promise<boolean> {
  const server = serverNow();
  const copied = async () => {
    const { name, contentType, ...place } = await file;
    const { uri } = await downloadToCache({ ...place, name }, server);
    await untilInFront();
    return { uri, about: { type: contentType || undefined, title: name } };
  };
  return openAfter(copied(), ({ uri, about }) => shareFile(uri, about));
}
