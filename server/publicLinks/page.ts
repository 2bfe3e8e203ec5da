import type { IncomingMessage, ServerResponse } from 'node:http';
import type { SharedMessage } from '#/core/records/files';
import { formatBytes } from '#/core/text/format';
import { filesOf, type StoredVersion } from '../files/files';
import { bytesAt, serveContent } from '../files/store';
import type { Space } from '../state/space';
import type { World } from '../state/world';
import { type FileLink, linksOf, type StoredLink, type ThreadLink, works } from './store';
import { tell } from './view';

/**
 * Answers a GET of "/public/<key>" with a page for whoever has the address, and of "/public/<key>/<file id>"
 * with the file itself: the content's own address would outlive the link.
 */
export function servePublicPage(
  world: World,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): void {
  const [, , key, fileId] = path.split('/');
  for (const space of world.spaces.values()) {
    const link = [...linksOf(space).values()].find((one) => one.key === key);
    if (!link || !works(space, link)) continue;
    if (fileId) {
      const content = sharedBy(space, link, fileId);
      if (!content) continue;
      serveContent(world, request, response, content.url);
      return;
    }
    link.views += 1;
    tell(space, link);
    if ('rootId' in link) send(response, 200, link.snapshot.title, threadHtml(space, link));
    else sendFile(space, response, link);
    return;
  }
  send(response, 404, "This link doesn't work any more", '');
}

/** What a link shows of a file, if it does. */
function sharedBy(space: Space, link: StoredLink, fileId: string): StoredVersion | undefined {
  const file = filesOf(space).get(fileId);
  if (!file) return undefined;
  if ('fileId' in link) {
    return link.fileId === fileId ? file.versions.find(({ number }) => number === link.version) : undefined;
  }
  // The thread is shown as it was, and so are its files.
  const isOld = ({ createdAt }: StoredVersion) => createdAt <= link.createdAt;
  return link.fileIds.includes(fileId) ? file.versions.findLast(isOld) : undefined;
}

function sendFile(space: Space, response: ServerResponse, link: FileLink): void {
  const version = sharedBy(space, link, link.fileId);
  if (!version) {
    send(response, 404, 'That file is gone', '');
    return;
  }
  const address = `/public/${link.key}/${link.fileId}`;
  const saving = link.allowDownload ? `<p><a href="${address}?download=1">Download</a></p>` : '';
  const size = `<p><small>${formatBytes(version.size)}</small></p>`;
  send(response, 200, version.name, contentHtml(space, version, address) + size + saving);
}

function contentHtml(space: Space, { contentType, url }: StoredVersion, address: string): string {
  const [kind] = contentType.split('/');
  if (kind === 'image') return `<img src="${address}" alt="">`;
  if (kind === 'video' || kind === 'audio') return `<${kind} src="${address}" controls></${kind}>`;
  if (kind !== 'text') return '<p>This kind of file has no preview.</p>';
  return `<pre>${escaped(bytesAt(space.world, url)?.toString('utf8') ?? '')}</pre>`;
}

function threadHtml(space: Space, link: ThreadLink): string {
  const fileHtml = ({ id = '', name, size }: SharedMessage['files'][number]) =>
    sharedBy(space, link, id)
      ? `<p><a href="/public/${link.key}/${id}">${escaped(name)}</a> · ${formatBytes(size)}</p>`
      : '';
  return link.snapshot.messages
    .map(({ at, author, body, poll = [], files }) => {
      const lines = [body, ...poll.map((option) => `• ${option}`)].filter(Boolean).join('\n');
      const head = `<h2>${escaped(author)} <time>${escaped(at.slice(0, 10))}</time></h2>`;
      return `<article>${head}<pre>${escaped(lines)}</pre>${files.map(fileHtml).join('')}</article>`;
    })
    .join('');
}

function send(response: ServerResponse, status: number, title: string, content: string): void {
  response.writeHead(status, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
    'Content-Security-Policy':
      "default-src 'none'; style-src 'unsafe-inline'; img-src 'self'; media-src 'self'",
  });
  response.end(
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${escaped(title)}</title>
<style>body{max-width:40em;margin:2em auto;padding:0 1em;font:16px/1.5 sans-serif}h2{font-size:1em}
time,small{font-weight:400;color:#666}pre{font:inherit;white-space:pre-wrap}img,video{max-width:100%}</style>
<h1>${escaped(title)}</h1>${content}`,
  );
}

function escaped(text: string): string {
  return text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}
