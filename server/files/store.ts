import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Upload } from '../http/body';
import { badRequest } from '../http/refusal';
import { newId, randomText } from '../state/ids';
import type { World } from '../state/world';

/** The bytes behind one address. Whoever knows the address may fetch it, as no header comes with it. */
interface Blob {
  id: string;
  name: string;
  contentType: string;
  bytes: Buffer;
}

const blobs = new WeakMap<World, Map<string, Blob>>();

function blobsOf(world: World): Map<string, Blob> {
  const known = blobs.get(world) ?? new Map<string, Blob>();
  blobs.set(world, known);
  return known;
}

/** Keeps bytes and gives the address that they are found under. */
export function storeBytes(
  world: World,
  file: Omit<Blob, 'id'>,
  id = `${newId('blob')}${randomText(12)}`,
): string {
  blobsOf(world).set(id, { id, ...file });
  return `${world.origin()}/content/${id}/${encodeURIComponent(file.name)}`;
}

/** Keeps a picture of a person, a workspace or an emoji. */
export function storePicture(world: World, { name, contentType, bytes }: Upload): string {
  if (!/^image\/(png|jpe?g|gif|webp|avif|heic)$/i.test(contentType)) throw badRequest('That is no picture.');
  return storeBytes(world, { name, contentType, bytes });
}

export function removeBytes(world: World, url: string): void {
  blobsOf(world).delete(idIn(url));
}

export function bytesAt(world: World, url: string): Buffer | undefined {
  return blobsOf(world).get(idIn(url))?.bytes;
}

function idIn(url: string): string {
  return /\/content\/([^/?]+)/.exec(url)?.[1] ?? '';
}

/**
 * Sends what is kept under a "/content/…" address, with the byte ranges that players ask for. The request
 * says whether it is for saving.
 */
export function serveContent(
  world: World,
  request: IncomingMessage,
  response: ServerResponse,
  address = request.url ?? '',
): void {
  const blob = blobsOf(world).get(idIn(address));
  if (!blob) {
    response.writeHead(404, { 'Content-Type': 'text/plain' }).end('That file is gone.');
    return;
  }
  const { bytes, contentType } = blob;
  const headers: Record<string, string | number> = {
    'Content-Type': contentType || 'application/octet-stream',
    'Cache-Control': 'private, max-age=31536000, immutable',
    'Accept-Ranges': 'bytes',
    // Uploads stand on the app's own address: a page among them must not reach the app's storage.
    'Content-Security-Policy': "sandbox; default-src 'none'; img-src data:; style-src 'unsafe-inline'",
    'X-Content-Type-Options': 'nosniff',
  };
  if (new URL(request.url ?? '', world.origin()).searchParams.has('download')) {
    headers['Content-Disposition'] = `attachment; filename*=UTF-8''${encodeURIComponent(blob.name)}`;
  }
  const range = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '');
  if (range && (range[1] || range[2])) {
    const start = range[1] ? Number(range[1]) : Math.max(0, bytes.length - Number(range[2]));
    const end = range[1] && range[2] ? Math.min(Number(range[2]), bytes.length - 1) : bytes.length - 1;
    if (start > end) {
      response.writeHead(416, { 'Content-Range': `bytes */${bytes.length}` }).end();
      return;
    }
    headers['Content-Range'] = `bytes ${start}-${end}/${bytes.length}`;
    headers['Content-Length'] = end - start + 1;
    response.writeHead(206, headers).end(bytes.subarray(start, end + 1));
    return;
  }
  headers['Content-Length'] = bytes.length;
  response.writeHead(200, headers).end(request.method === 'HEAD' ? undefined : bytes);
}
