import type { IncomingMessage } from 'node:http';
import { Fields } from './fields';
import { badRequest, tooBig } from './refusal';

export interface Upload {
  field: string;
  name: string;
  contentType: string;
  bytes: Buffer;
}

export interface Body {
  fields: Fields;
  uploads: Upload[];
  /** What was sent, for the record of calls that tests read. */
  raw: unknown;
}

const JSON_LIMIT = 2 * 1024 * 1024;

/** Reads a call's body, a JSON object or a multipart form, and gives both the same shape. */
export async function readBody(request: IncomingMessage, uploadLimit: number): Promise<Body> {
  const type = request.headers['content-type'] ?? '';
  if (type.startsWith('multipart/form-data')) {
    return readForm(await readBytes(request, uploadLimit), type);
  }
  const text = (await readBytes(request, JSON_LIMIT)).toString('utf8');
  if (!text.trim()) return { fields: new Fields({}), uploads: [], raw: undefined };
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    throw badRequest('That body is not JSON.');
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) {
    throw badRequest('The body has to be a JSON object.');
  }
  return { fields: new Fields(value as Record<string, unknown>), uploads: [], raw: value };
}

async function readBytes(request: IncomingMessage, limit: number): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    // What is over the limit is still read, without keeping it: a client that is cut off mid-way
    // would see a lost connection in place of the refusal.
    if (size <= limit) chunks.push(chunk);
    else chunks.length = 0;
  }
  if (size > limit) throw tooBig();
  return Buffer.concat(chunks);
}

function readForm(bytes: Buffer, type: string): Body {
  const boundary = /boundary="?([^";]+)"?/i.exec(type)?.[1];
  if (!boundary) throw badRequest('That form has no boundary.');
  const values: Record<string, unknown> = {};
  const uploads: Upload[] = [];
  const delimiter = Buffer.from(`\r\n--${boundary}`);
  // The first delimiter has no line break of its own; giving it one makes all parts alike.
  const data = Buffer.concat([Buffer.from('\r\n'), bytes]);
  let start = data.indexOf(delimiter);
  if (start < 0) throw badRequest('That form could not be read.');
  for (;;) {
    const partStart = start + delimiter.length;
    if (data.subarray(partStart, partStart + 2).toString() === '--') break;
    const end = data.indexOf(delimiter, partStart);
    const headEnd = data.indexOf('\r\n\r\n', partStart);
    if (end < 0 || headEnd < 0 || headEnd > end) throw badRequest('That form ends too early.');
    const head = data.subarray(partStart, headEnd).toString('utf8');
    const content = data.subarray(headEnd + 4, end);
    const field = /\bname="([^"]*)"/i.exec(head)?.[1];
    if (!field) throw badRequest('A part of that form has no name.');
    const fileName = partFileName(head);
    if (fileName === null) {
      values[field] = content.toString('utf8');
    } else {
      const contentType = /^content-type:\s*(.+)$/im.exec(head)?.[1]?.trim() ?? 'application/octet-stream';
      uploads.push({ field, name: fileName, contentType, bytes: Buffer.from(content) });
    }
    start = end;
  }
  const described = uploads.map(({ field, name, contentType, bytes: { length } }) => ({
    field,
    name,
    contentType,
    size: length,
  }));
  return { fields: new Fields(values), uploads, raw: { ...values, files: described } };
}

/** The file's own name without any folder, or null for a plain field. */
function partFileName(head: string): string | null {
  const encoded = /filename\*=UTF-8''([^;\r\n]+)/i.exec(head)?.[1];
  const plain = /\bfilename="([^"]*)"/i.exec(head)?.[1];
  if (encoded === undefined && plain === undefined) return null;
  let name = plain ?? '';
  try {
    name = decodeURIComponent(encoded ?? name.replace(/%(?!22|0D|0A)/gi, '%25'));
  } catch {
    // The plain name serves.
  }
  return name.split(/[\\/]/).pop()?.trim() || 'file';
}
