import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { deflateSync } from 'node:zlib';
import type { Upload } from '../http/body';

type Content = Pick<Upload, 'name' | 'contentType' | 'bytes'>;
type Colour = [number, number, number];

/** Made once per process: a reset shares them. */
const made = new Map<string, Content>();

/** A small file made by code, after its name. */
export function contentOf(name: string): Content {
  const known = made.get(name);
  if (known) return known;
  const content = make(name);
  made.set(name, content);
  return content;
}

function make(name: string): Content {
  const text = TEXTS[name];
  if (text !== undefined) return { name, contentType: typeOf(name), bytes: Buffer.from(`${text.trim()}\n`) };
  if (name.endsWith('.pdf'))
    return { name, contentType: 'application/pdf', bytes: pdf(name.replace('.pdf', '')) };
  if (name.endsWith('.wav')) return { name, contentType: 'audio/wav', bytes: hum(6) };
  if (name.endsWith('.webm'))
    return { name, contentType: 'video/webm', bytes: readFileSync(join(__dirname, name)) };
  const [width, height] = name.startsWith('emoji') || name.startsWith('logo') ? [96, 96] : [720, 480];
  return { name, contentType: 'image/png', bytes: png(width, height, pictureFor(name)) };
}

function typeOf(name: string): string {
  if (name.endsWith('.csv')) return 'text/csv';
  if (name.endsWith('.html')) return 'text/html';
  return name.endsWith('.md') ? 'text/markdown' : 'text/plain';
}

const mix = (a: Colour, b: Colour, t: number) => a.map((v, i) => v + ((b[i] ?? 0) - v) * t) as Colour;
const inside = (v: number, from: number, to: number) => v >= from && v < to;

/** A picture as a colour for each place; both run from 0 to 1. */
type Picture = (x: number, y: number) => Colour;

function pictureFor(name: string): Picture {
  if (/chart|sales|load/.test(name)) return chart;
  if (/screen|ticket|timetable|settings|banner/.test(name)) return screen;
  return /logo|gull/.test(name) ? mark : harbour;
}

/** Evening over the water, with a ferry. */
const harbour: Picture = (x, y) => {
  const sun = Math.hypot((x - 0.68) * 1.5, y - 0.42);
  if (y < 0.58) {
    const sky = mix([58, 78, 128], [250, 178, 120], y / 0.58);
    const hull = inside(x, 0.18, 0.42) && inside(y, 0.5, 0.58) && x - 0.18 > (y - 0.5) * 0.5;
    const deck = inside(x, 0.23, 0.36) && inside(y, 0.43, 0.5);
    if (hull) return [236, 240, 238];
    if (deck) return [214, 84, 66];
    return sun < 0.09 ? [255, 240, 205] : sky;
  }
  const wave = Math.sin(y * 160 + Math.sin(x * 24) * 2) * 0.5 + 0.5;
  const glow = Math.max(0, 1 - Math.abs(x - 0.68) * 6) * wave;
  return mix(mix([42, 82, 112], [22, 46, 72], (y - 0.58) / 0.42), [255, 200, 140], glow * 0.6);
};

/** An app's screen: a bar, a card and rows. */
const screen: Picture = (x, y) => {
  if (!inside(x, 0.3, 0.7)) return mix([226, 232, 230], [206, 216, 214], y);
  if (y < 0.14) return [24, 74, 88];
  if (inside(x, 0.33, 0.67) && inside(y, 0.19, 0.42)) {
    const line = inside(y, 0.25, 0.28) && x < 0.55;
    return line ? [250, 250, 246] : [38, 128, 132];
  }
  const row = (y - 0.47) % 0.12;
  const text =
    y > 0.47 && inside(row, 0.03, 0.05) && inside(x, 0.4, 0.6 - (Math.floor((y - 0.47) / 0.12) % 2) * 0.06);
  const dot = y > 0.47 && Math.hypot(x - 0.355, (row - 0.04) * 0.67) < 0.013;
  if (dot) return [228, 150, 62];
  return text ? [120, 132, 132] : [252, 252, 249];
};

const BARS = [0.32, 0.41, 0.38, 0.52, 0.49, 0.61, 0.72, 0.68, 0.8];

const chart: Picture = (x, y) => {
  const bar = Math.floor((x - 0.08) / 0.095);
  const within = inside(x, 0.08, 0.935) && (x - 0.08) % 0.095 < 0.068;
  if (within && inside(y, 0.92 - (BARS[bar] ?? 0) * 0.9, 0.92))
    return bar === 8 ? [226, 112, 58] : [52, 118, 128];
  return Math.abs((y * 10) % 1) < 0.02 ? [222, 226, 222] : [250, 250, 247];
};

const mark: Picture = (x, y) => {
  const wave = 0.55 + Math.sin(x * 12) * 0.07;
  if (y > wave) return [24, 92, 108];
  return Math.hypot(x - 0.5, y - 0.42) < 0.22 ? [240, 176, 70] : [226, 240, 238];
};

/** Many names share a picture, and drawing one takes longer than all the rest of the seed. */
const drawn = new Map<string, Buffer>();

function png(width: number, height: number, picture: Picture): Buffer {
  const key = `${picture.name} ${width}`;
  const known = drawn.get(key) ?? drawPng(width, height, picture);
  drawn.set(key, known);
  return known;
}

function drawPng(width: number, height: number, picture: Picture): Buffer {
  const rows = Buffer.alloc((width * 3 + 1) * height);
  for (let y = 0, at = 0; y < height; y++) {
    at += 1;
    for (let x = 0; x < width; x++)
      for (const value of picture(x / width, y / height)) rows[at++] = Math.round(value);
  }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width, 0);
  head.writeUInt32BE(height, 4);
  // 8 bits each of red, green and blue.
  head.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([
    signature,
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(kind: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(kind), data]);
  const out = Buffer.alloc(body.length + 8);
  out.writeUInt32BE(data.length, 0);
  body.copy(out, 4);
  out.writeUInt32BE(crc(body), body.length + 4);
  return out;
}

function crc(data: Buffer): number {
  let value = 0xffffffff;
  for (const byte of data) {
    value ^= byte;
    for (let bit = 0; bit < 8; bit++) value = value & 1 ? (value >>> 1) ^ 0xedb88320 : value >>> 1;
  }
  return (value ^ 0xffffffff) >>> 0;
}

/** A quiet tone that swells like speech. */
function hum(seconds: number): Buffer {
  const rate = 8000;
  const samples = Buffer.alloc(seconds * rate * 2);
  for (let i = 0; i < seconds * rate; i++) {
    const t = i / rate;
    const voice = Math.sin(t * 2 * Math.PI * (150 + 30 * Math.sin(t * 5))) * Math.abs(Math.sin(t * 7));
    samples.writeInt16LE(Math.round(voice * 6000), i * 2);
  }
  const head = Buffer.alloc(44);
  head.write('RIFF', 0);
  head.writeUInt32LE(36 + samples.length, 4);
  head.write('WAVEfmt ', 8);
  head.writeUInt32LE(16, 16);
  head.writeUInt16LE(1, 20);
  head.writeUInt16LE(1, 22);
  head.writeUInt32LE(rate, 24);
  head.writeUInt32LE(rate * 2, 28);
  head.writeUInt16LE(2, 32);
  head.writeUInt16LE(16, 34);
  head.write('data', 36);
  head.writeUInt32LE(samples.length, 40);
  return Buffer.concat([head, samples]);
}

/** One page with a title. */
function pdf(title: string): Buffer {
  const words = title.replace(/[-_]/g, ' ');
  const page = `BT /F1 28 Tf 72 720 Td (${words}) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${page.length} >>\nstream\n${page}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let out = '%PDF-1.4\n';
  const offsets = objects.map((object, i) => {
    const offset = out.length;
    out += `${i + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const table = out.length;
  out += `xref\n0 6\n0000000000 65535 f \n${offsets.join('')}`;
  out += `trailer\n<< /Size 6 /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`;
  return Buffer.from(out, 'latin1');
}

const TEXTS: Record<string, string> = {
  'release-notes-3.0.md': `
# Tidetable 3.0

**Tickets work offline.** Open them once ashore, and they stay on the phone for the whole trip.

## New
- Delay notices within a minute of the captain's call
- One timetable for all lines of a harbour
- Larger text everywhere, and a dark look for night crossings

## Mended
- Return tickets no longer vanish after midnight
- The QR code stays bright when the phone saves power`,
  'norvik-stops.csv': `
stop,harbour,minutes,step_free
Norvik Quay,Norvik,0,yes
Lighthouse Point,Norvik,12,no
Saltholm,Saltholm,31,yes
Old Cannery,Saltholm,38,yes
Gull Rock,Outer Isles,64,no`,
  'payment-webhook.log': `
08:41:07 webhook payments received id=evt_1 status=200 in 84ms
08:41:09 webhook payments received id=evt_2 status=200 in 91ms
08:42:30 webhook payments TIMEOUT after 10000ms id=evt_3
08:42:41 webhook payments TIMEOUT after 10000ms id=evt_4
08:44:02 pool exhausted: 20 of 20 connections in use
08:51:15 pool raised to 60, queue draining
08:53:48 webhook payments received id=evt_3 status=200 in 102ms (retry)`,
  'interview-notes.md': `
# Five passengers, one rainy morning

1. Nobody looks for *their line*. They look for *their harbour*.
2. "Is it late?" comes before "when does it leave?"
3. Three of five took a picture of the ticket, to be safe.

> I don't trust an app on the water. Paper doesn't need bars. — commuter, 61`,
  // As pages come that people share: with a script, a picture from elsewhere and a link.
  'ticket-mail.html': `
<!doctype html>
<html lang="en">
<head>
<title>Your ticket</title>
<style>
  body { margin: 0; font: 22px/1.5 system-ui; color: #17323a; background: #eef3f1 }
  header { padding: 36px 48px; color: #fff; background: #184a58 }
  h1 { margin: 0; font-size: 46px }
  main { max-width: 820px; margin: 32px auto; padding: 32px 40px; background: #fff; border-radius: 18px }
  .time { font-size: 64px; font-weight: 700 }
  a { color: #1b5f6d }
</style>
</head>
<body>
<header><h1 id="greeting">Your boat leaves at 7:10</h1></header>
<main>
  <p class="time">7:10 → 7:41</p>
  <p>Norvik Quay to Saltholm. One grown-up, one bicycle, no hurry.</p>
  <p><a href="https://tidetable.example/tickets/7310">Show the ticket</a></p>
  <img src="https://tidetable.example/opened.png?mail=7310" alt="">
</main>
<script>document.getElementById('greeting').textContent = 'This page runs scripts';</script>
</body>
</html>`,
};
