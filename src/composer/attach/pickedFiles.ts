import type { WorkspaceFile } from '#/core/records/files';
import { formatBytes, timeStamp } from '#/core/text/format';
import type { PickedFile } from '#/core/written/types';
import type { PickedItem } from '#/platform/pickers';

/** How many files go with one message. */
export const MOST_FILES = 10;

let files = 0;

function nextKey(): string {
  files += 1;
  return `pick-${files}`;
}

/** A photo or a video, from the library or fresh from the camera. */
export function fromAsset({ uri, name, type, size, video }: PickedItem): PickedFile {
  const [kind, extension, mediaType] = video ? ['video', 'mp4', 'video/mp4'] : ['photo', 'jpg', 'image/jpeg'];
  return {
    key: nextKey(),
    kind: 'local',
    file: { uri, name: name ?? `${kind}-${timeStamp()}.${extension}`, type: type ?? mediaType, size },
    preview: video ? null : uri,
  };
}

export function fromDocument({ uri, name, type, size }: PickedItem): PickedFile {
  return {
    key: nextKey(),
    kind: 'local',
    file: { uri, name: name ?? 'file', type: type ?? 'application/octet-stream', size },
    preview: type?.startsWith('image/') ? uri : null,
  };
}

export function fromWorkspace({ id, name, contentType, size, thumbnailUrl }: WorkspaceFile): PickedFile {
  return { key: nextKey(), kind: 'shared', id, name, contentType, size, preview: thumbnailUrl };
}

interface Limits {
  /** Bytes; null or 0 for no limit. */
  maxBytes: number | null;
  /** How many more files the message takes. */
  left: number;
}

/** What of the picked files can go with the message, and what to say about the rest. */
export function keepFitting(picked: PickedFile[], { maxBytes, left }: Limits) {
  const passed = picked.filter(
    (file) => file.kind === 'shared' || !maxBytes || !file.file.size || file.file.size <= maxBytes,
  );
  const tooLarge = picked.length - passed.length;
  const remark = () => {
    if (passed.length > left) return `Up to ${MOST_FILES} files go with one message.`;
    if (!tooLarge || !maxBytes) return null;
    return `${tooLarge === 1 ? 'One file is' : 'Some files are'} over the ${formatBytes(maxBytes)} limit.`;
  };
  return { anyPassed: passed.length > 0, files: passed.slice(0, Math.max(0, left)), remark: remark() };
}
