/*
 * Writes the time zones that people can choose from, as the phone's engine has no list of them:
 * npx tsx tools/timeZones.ts
 */
import { writeFileSync } from 'node:fs';

/** Cities that engines still list by the name they had when the zone was made. */
const TODAY: Record<string, string> = {
  'Africa/Asmera': 'Africa/Asmara',
  'America/Buenos_Aires': 'America/Argentina/Buenos_Aires',
  'America/Catamarca': 'America/Argentina/Catamarca',
  'America/Coral_Harbour': 'America/Atikokan',
  'America/Cordoba': 'America/Argentina/Cordoba',
  'America/Godthab': 'America/Nuuk',
  'America/Indianapolis': 'America/Indiana/Indianapolis',
  'America/Jujuy': 'America/Argentina/Jujuy',
  'America/Louisville': 'America/Kentucky/Louisville',
  'America/Mendoza': 'America/Argentina/Mendoza',
  'Asia/Calcutta': 'Asia/Kolkata',
  'Asia/Katmandu': 'Asia/Kathmandu',
  'Asia/Rangoon': 'Asia/Yangon',
  'Asia/Saigon': 'Asia/Ho_Chi_Minh',
  'Atlantic/Faeroe': 'Atlantic/Faroe',
  'Europe/Kiev': 'Europe/Kyiv',
  'Pacific/Enderbury': 'Pacific/Kanton',
  'Pacific/Ponape': 'Pacific/Pohnpei',
  'Pacific/Truk': 'Pacific/Chuuk',
};

const regions = new Map<string, string[]>();
// biome-ignore lint/plugin: it runs where the list is
for (const zone of Intl.supportedValuesOf('timeZone')
  .map((name) => TODAY[name] ?? name)
  .sort()) {
  const [region = '', ...city] = zone.split('/');
  if (city.length > 0) regions.set(region, [...(regions.get(region) ?? []), city.join('/')]);
}

const table = [...regions].map(([region, cities]) => `  ${region}: \`\n${wrapped(cities)}\`,`);
writeFileSync(
  'src/meetings/times/cities.ts',
  `/** The cities that time zones are named after, by region. Written by tools/timeZones.ts. */
export const CITIES = {
${table.join('\n')}
};
`,
);

function wrapped(words: string[]): string {
  const lines: string[] = [];
  let line = '   ';
  for (const word of words) {
    if (line.length + word.length > 104) {
      lines.push(line);
      line = '   ';
    }
    line += ` ${word}`;
  }
  return [...lines, line].join('\n');
}
