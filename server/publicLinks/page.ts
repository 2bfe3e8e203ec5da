import type { ServerResponse } from 'node:http';
import type { SharedMessage } from '#/core/records/files';
import { formatBytes } from '#/core/text/format';
import { filesOf } from '../files/files';
import type { Space } from '../state/space';
import type { World } from '../state/world';
import { changed, linksOf, type ThreadLink, works } from './links';

/** Answers a GET of "/public/…": a thread for whoever has the address. */
export function servePublicPage(world: World, path: string, response: ServerResponse): void {
  const key = path.split('/')[2];
  for (const space of world.spaces.values()) {
    const link = [...linksOf(space).values()].find((one) => one.key === key);
    if (!link || !works(space, link)) continue;
    link.views += 1;
    changed(space, link);
    send(response, 200, link.snapshot.title, threadHtml(space, link));
    return;
  }
  send(response, 404, "This link doesn't work any more", '');
}

function threadHtml(space: Space, { snapshot, fileIds }: ThreadLink): string {
  const fileHtml = ({ id, name, size }: SharedMessage['files'][number]) => {
    const file = id && fileIds.includes(id) ? filesOf(space).get(id) : undefined;
    return file ? `<p><a href="${escaped(file.url)}">${escaped(name)}</a> · ${formatBytes(size)}</p>` : '';
  };
  return snapshot.messages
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
    'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'",
  });
  response.end(
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${escaped(title)}</title>
<style>body{max-width:40em;margin:2em auto;padding:0 1em;font:16px/1.5 sans-serif}h2{font-size:1em}
time{font-weight:400;color:#666}pre{font:inherit;white-space:pre-wrap}</style>
<h1>${escaped(title)}</h1>${content}`,
  );
}

function escaped(text: string): string {
  return text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}
