import type { IconName } from '#/ui/icon';

/** How each glyph is drawn, and its colour unless the app names another. */
const GLYPHS = {
  dashboard: ['layout-dashboard', 'slate'],
  checklist: ['list-checks', 'pine'],
  chart: ['chart-column', 'slate'],
  table: ['table', 'stone'],
  calendar: ['calendar', 'plum'],
  kanban: ['kanban', 'heather'],
  form: ['clipboard-list', 'ochre'],
  map: ['map', 'olive'],
  money: ['banknote', 'pine'],
  people: ['users', 'clay'],
  docs: ['file-text', 'stone'],
  rocket: ['rocket', 'clay'],
  bug: ['bug', 'plum'],
  inbox: ['inbox', 'slate'],
  clock: ['clock', 'ochre'],
  sparkle: ['sparkle', 'heather'],
} as const satisfies Record<string, [IconName, string]>;

/** The same in light and dark. */
const TONES = {
  slate: '#3F5D86',
  pine: '#2E6A5C',
  plum: '#86405B',
  heather: '#76598F',
  clay: '#A9502C',
  ochre: '#8A6815',
  olive: '#4F6A2D',
  stone: '#5D5852',
} as const;

type Glyph = keyof typeof GLYPHS;
type Tone = keyof typeof TONES;

/**
 * Some emoji end with an invisible character that asks for their coloured form. An emoji that stands here
 * without that character is found with and without it.
 */
const EMOJI: Partial<Record<Glyph, string>> = {
  chart: '📊 📈 📉',
  checklist: '✅ ☑️ ✔️ 📋 🗒️ 🗒',
  calendar: '📅 📆 🗓️ 🗓',
  money: '💰 💵 💸 💳 🏦 🪙',
  people: '👥 👤 🧑‍🤝‍🧑 🙋 🤝',
  docs: '📄 📝 📃 📑 📚 📖 📓 📒',
  rocket: '🚀 🛫',
  bug: '🐛 🐞 🪲',
  inbox: '📥 📬 📨 📩 ✉️ 📧',
  clock: '⏰ ⏱️ ⏱ ⏲️ 🕒 🕐 ⌛ ⏳',
  sparkle: '✨ ⭐ 🌟 💡 🎉',
  map: '🗺️ 🗺 🧭 📍 🌍 🌎 🌏',
  table: '🗂️ 🗂 📇 🧾 🗃️ 🗃',
  kanban: '🧩 🪧',
  form: '📮 ✍️ 🖊️ 🖊',
};
const EMOJI_GLYPHS: ReadonlyMap<string, Glyph> = new Map(
  Object.entries(EMOJI).flatMap(([glyph, list]) => list.split(' ').map((emoji) => [emoji, glyph as Glyph])),
);

/** Reads "glyph", "glyph:tone" or an emoji. Whatever is none of these is a dashboard. */
export function readAppIcon(icon: string | null | undefined): { glyph: Glyph; tone: Tone } {
  const text = (icon ?? '').trim();
  const [name = '', tone = ''] = text.toLowerCase().split(':');
  if (Object.hasOwn(GLYPHS, name)) {
    const glyph = name as Glyph;
    return { glyph, tone: Object.hasOwn(TONES, tone) ? (tone as Tone) : GLYPHS[glyph][1] };
  }
  const glyph = EMOJI_GLYPHS.get(text) ?? EMOJI_GLYPHS.get(text.replaceAll('\uFE0F', '')) ?? 'dashboard';
  return { glyph, tone: GLYPHS[glyph][1] };
}

export function drawnIcon(icon: string | null | undefined): { line: IconName; colour: string } {
  const { glyph, tone } = readAppIcon(icon);
  return { line: GLYPHS[glyph][0], colour: TONES[tone] };
}
