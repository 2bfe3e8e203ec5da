import { appendFile, type PhoneFile } from '#/platform/files';
import { keepScreenOn } from '#/platform/screen';
import { unfinishedUntil } from '#/platform/unfinished';
import { type Abort, ApiError, accessHeaders, type Method, readAnswer, unreachable } from './request';

/** What the recorder says of a voice or video clip. */
export interface ClipMeta {
  kind: 'audio_clip' | 'video_clip';
  durationMs: number;
  waveform?: number[];
  transcript?: string | null;
}

export interface UploadProgress {
  /** Called with the fraction sent, 0 to 1. */
  onProgress?: (fraction: number) => void;
  abort?: Abort;
}

interface Sending extends UploadProgress {
  /** False: if the server refuses the token, nobody is signed out. */
  signsOut?: boolean;
}

export interface UploadOptions extends UploadProgress {
  body?: string;
  parentId?: string | null;
  /** Files that the workspace has already, shared again. */
  fileIds?: string[];
  /** The person agreed that more people will see a shared file. */
  confirmWider?: boolean;
  clip?: { meta: ClipMeta; poster?: { uri: string } | null };
}

/** The parts of a multipart body, in the order in which they are sent. */
export type Part = [name: string, value: string | PhoneFile];

/** For how long an upload may stand still: a dead connection never says so. */
const STANDSTILL = 120_000;

export function upload(
  server: string,
  token: string | null,
  workspaceId: string | null,
  method: Method,
  path: string,
  parts: Part[],
  { onProgress, abort, signsOut = true }: Sending = {},
): Promise<unknown> {
  let patience: ReturnType<typeof setTimeout> | undefined;
  const letScreenGo = keepScreenOn();
  const sending = new Promise((resolve, reject) => {
    const exchange = new XMLHttpRequest();
    let cancelled = false;
    const goesOn = () => {
      clearTimeout(patience);
      patience = setTimeout(() => {
        reject(unreachable(server));
        exchange.abort();
      }, STANDSTILL);
    };
    const cancel = () => {
      cancelled = true;
      reject(new ApiError('Upload cancelled.', 0));
    };

    exchange.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      goesOn();
      // All of it sent isn't done yet: the server may still refuse it.
      if (lengthComputable && loaded < total) onProgress?.(loaded / total);
    };
    exchange.onload = () => {
      const { status, responseText } = exchange;
      const refusal = status === 413 ? "That's bigger than this server accepts." : undefined;
      try {
        const answer = readAnswer(server, signsOut ? token : null, status, responseText, refusal);
        onProgress?.(1);
        resolve(answer);
      } catch (error) {
        reject(error);
      }
    };
    exchange.onerror = () => reject(unreachable(server));
    exchange.onabort = cancel;
    if (abort) {
      // This also works while the files are still being read: an exchange that isn't open reports no abort.
      abort.cancel = () => {
        cancel();
        exchange.abort();
      };
    }

    const send = (form: FormData) => {
      if (cancelled) return;
      try {
        exchange.open(method, server + path);
      } catch {
        throw unreachable(server);
      }
      for (const [name, value] of Object.entries(accessHeaders(token, workspaceId))) {
        exchange.setRequestHeader(name, value);
      }
      exchange.send(form);
      goesOn();
    };
    formOf(parts).then(send).catch(reject);
  });
  return unfinishedUntil(sending).finally(() => {
    clearTimeout(patience);
    letScreenGo();
  });
}

/** The path and parts of a message with files or a clip. */
export function messageUpload(
  roomId: string,
  files: PhoneFile[],
  { body, parentId, fileIds, confirmWider, clip }: UploadOptions,
): { path: string; parts: Part[] } {
  const parts: Part[] = [];
  if (body?.trim()) parts.push(['body', body]);
  if (parentId) parts.push(['parentId', parentId]);
  if (fileIds?.length) parts.push(['fileIds', fileIds.join(',')]);
  if (confirmWider) parts.push(['confirmWider', '1']);
  if (clip) parts.push(['clip', JSON.stringify(clip.meta)]);
  for (const file of files) parts.push(['file', file]);
  if (clip?.poster) {
    parts.push(['poster', { uri: clip.poster.uri, name: 'poster.jpg', type: 'image/jpeg' }]);
  }
  return { path: `/api/rooms/${roomId}/${clip ? 'clips' : 'files'}`, parts };
}

async function formOf(parts: Part[]): Promise<FormData> {
  const form = new FormData();
  // One after the other: the server reads them in this order.
  for (const [name, value] of parts) {
    if (typeof value === 'string') form.append(name, value);
    else await appendFile(form, name, value);
  }
  return form;
}
