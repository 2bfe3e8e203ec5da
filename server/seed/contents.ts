import { readFileSync } from 'node:fs';
import { extname, join } from 'node:path';
import type { Clip } from '#/core/records/messages';
import type { Upload } from '../http/body';
import clips from './files/clips.json';

type Content = Pick<Upload, 'name' | 'contentType' | 'bytes'>;

const TYPES: Record<string, string> = {
  '.png': 'image/png',
  '.mp3': 'audio/mpeg',
  '.webm': 'video/webm',
  '.pdf': 'application/pdf',
  '.csv': 'text/csv',
  '.html': 'text/html',
  '.md': 'text/markdown',
  '.log': 'text/plain',
  '.zip': 'application/zip',
};

/** Read once per process: a reset shares them. */
const known = new Map<string, Content>();

/** A file that the team shares, by its name. */
export function contentOf(name: string): Content {
  const content = known.get(name) ?? {
    name,
    contentType: TYPES[extname(name)] ?? 'application/octet-stream',
    bytes: readFileSync(join(__dirname, 'files', name)),
  };
  known.set(name, content);
  return content;
}

/** What was recorded in a voice clip. */
export function voiceOf(name: string): Clip {
  const recorded = (clips as Record<string, Omit<Clip, 'kind'>>)[name];
  if (!recorded) throw new Error(`Nobody recorded ${name}.`);
  return { kind: 'audio_clip', ...recorded };
}
