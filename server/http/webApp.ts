import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.otf': 'font/otf',
  '.woff2': 'font/woff2',
  '.wav': 'audio/wav',
  '.wasm': 'application/wasm',
};

/** Sends a file of the built app. Its screens have addresses of their own, which all lead to index.html. */
export async function serveWebApp(folder: string, path: string, response: ServerResponse): Promise<void> {
  const asked = fileIn(folder, path);
  const isFile = asked !== null && (await stat(asked).catch(() => null))?.isFile() === true;
  if (!isFile && extname(path)) {
    response.writeHead(404, { 'Content-Type': 'text/plain' }).end('There is no such file.');
    return;
  }
  const file = isFile && asked ? asked : join(folder, 'index.html');
  // Built files carry a fingerprint in their names; the page that names them must stay fresh.
  const lasting = path.startsWith('/_expo/') || path.startsWith('/assets/');
  const stream = createReadStream(file);
  stream.on('open', () => {
    response.writeHead(200, {
      'Content-Type': TYPES[extname(file)] ?? 'application/octet-stream',
      'Cache-Control': lasting ? 'public, max-age=31536000, immutable' : 'no-cache',
    });
    stream.pipe(response);
  });
  stream.on('error', () => {
    response.writeHead(404, { 'Content-Type': 'text/plain' }).end('The app is not built yet.');
  });
}

/** The file that a path names, or null when the path leads out of the folder. */
function fileIn(folder: string, path: string): string | null {
  let decoded: string;
  try {
    decoded = decodeURIComponent(path);
  } catch {
    return null;
  }
  const file = normalize(join(folder, decoded));
  return !decoded.includes('\0') && file.startsWith(normalize(folder) + sep) ? file : null;
}
