/*
 * Composes the demo's pictures as strings of SVG shapes, without the outer svg element, which the
 * caller adds: 720 by 480 for PICTURES and 100 by 100 for SIGNS. Small helpers draw a part around
 * its own origin, and the pictures move, turn and stack these parts. Whatever comes later in a
 * string covers what came before, so a ground or a seaside stands first. Both tables are filled
 * while the module loads; only crossing is also called afterwards, once for each frame of the
 * film.
 */
import { person } from './people';
import { bicycle, ferry, gull, hills, phone, qr, quay, seaside, waves, words } from './scenery';

/**
 * Shared by the bar of the harbour view, the large button, the kiosk, the front page and the logo,
 * so a change here shows in all of them.
 */
const TEAL = '#184A58';
/**
 * This and MIST serve only as grounds behind phones and cards.
 */
const SAND = '#E9DFCB';
const MIST = '#DCE7E4';

/**
 * The callers hand this to seaside as its last argument instead of adding it themselves, so
 * seaside decides between which layers the sun appears.
 */
const sun = (x: number, y: number, r: number) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#FFEAC4"/>`;

/**
 * Covers the whole field, so it must come first in a picture: it would hide anything drawn
 * earlier. Without it or a seaside, the uncovered parts stay transparent, since the screenshot
 * leaves out the page's white.
 */
const ground = (colour: string) => `<rect width="720" height="480" fill="${colour}"/>`;

interface Boat {
  /**
   * Plain text, drawn as it is given and neither parsed nor sorted, so the boats have to be listed
   * in the order of their times.
   */
  time: string;
  /**
   * No "to" is put before it. The large boat's text brings the word along, as in "to Saltholm,
   * pier 2", while the rows below name just the place.
   */
  to: string;
  /**
   * When missing, the large boat says "Next boat" and a row leaves the place blank. An empty
   * string counts as given and stays blank in both.
   */
  note?: string;
  /**
   * Changes only the colour of the note. The words, such as "8 min late", must be in the note
   * itself.
   */
  late?: boolean;
}

/** The app's view of a harbour: the next boat large, the others below. */
function harbour(name: string, next: Boat, others: Boat[]): string {
  const rows = others.map(({ time, to, note = '', late }, i) => {
    const y = 262 + i * 56;
    // The place sits 8 above the baseline and the note 11 below it, so the two small lines
    // together stand level with the large time on their left.
    return `<path d="M18 ${y - 36} H258" stroke="#E3E2DA" stroke-width="1.5"/>${words(18, y, time, { size: 23, weight: 700 })}
      ${words(94, y - 8, to, { size: 17, weight: 500 })}${words(94, y + 11, note, { size: 13.5, fill: late ? '#B4472E' : '#6C7C7E' })}`;
  });
  // The measures are those of a screen 276 wide, with its origin at the top left: the card starts
  // at 12 and is 252 wide, which leaves 12 on the right as well. The caller passes the result to
  // phone, which puts it in place.
  return `<rect width="276" height="62" fill="${TEAL}"/>${words(18, 42, name, { size: 22, weight: 700, fill: '#fff' })}
    <rect x="12" y="74" width="252" height="138" rx="18" fill="#1F7A80"/>
    ${words(30, 104, next.note ?? 'Next boat', { size: 16, weight: 600, fill: next.late ? '#FFD98A' : '#CFEDEA' })}
    ${words(28, 162, next.time, { size: 58, weight: 800, fill: '#fff' })}${words(30, 194, next.to, { size: 19, fill: '#fff' })}${rows.join('')}`;
}

/**
 * Three colours are enough to turn the ticket from day to night: the night picture gives a dark
 * paper and light inks, and a call without arguments gets the white one.
 */
interface Ticket {
  paper?: string;
  ink?: string;
  /**
   * For the lesser text and, at half strength, for the dashed line where the ticket tears.
   */
  faint?: string;
}

/** A ticket 252 wide and 330 high. */
function ticket({ paper = '#FFFFFF', ink = '#17323A', faint = '#6C7C7E' }: Ticket = {}): string {
  // The outline runs clockwise from the top left. The two arcs from 118 to 142 are half circles of
  // radius 12 that bend inwards, because their sweep flag is 0, and so cut the notches through
  // which the ground shows. Their middle is at 130, the height of the dashed line, so these
  // numbers move together. The code below it is centred: 53 + 146 + 53 makes the width of 252.
  return `<path d="M18 0 H234 Q252 0 252 18 V118 a12 12 0 0 0 0 24 V312 Q252 330 234 330 H18 Q0 330 0 312 V142 a12 12 0 0 0 0 -24 V18 Q0 0 18 0Z" fill="${paper}"/>
    ${words(20, 32, 'Norvik Quay → Saltholm', { size: 16, weight: 600, fill: ink })}${words(19, 86, '7:10', { size: 52, weight: 800, fill: ink })}
    ${words(232, 84, '1 grown-up', { size: 14, fill: faint, anchor: 'end' })}
    <path d="M18 130 H234" stroke="${faint}" stroke-opacity=".5" stroke-width="2" stroke-dasharray="5 6"/>${qr(53, 160, 146, ink)}`;
}

/**
 * SVG applies these from right to left: the drawing is scaled, then turned about its own origin,
 * then moved, so x and y are not scaled. The origin of a ticket is its top left corner, not its
 * middle. With at(420, 56, ticket(), 7) that corner stays at 420, 56 while the right end, 252
 * away, sinks by about 31.
 */
const at = (x: number, y: number, drawing: string, turn = 0, scale = 1) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${drawing}</g>`;

/**
 * The caller gives the value that reaches the full height of 210. It must be above zero and no
 * smaller than the largest value, or bars grow up into the title.
 */
function bars(values: [label: string, value: number][], most: number): string {
  // The room for one bar together with the gap of 18 after it. Seven days get 80 each, so a bar is
  // 62 wide. Beyond 31 values nothing would be left for the bar itself.
  const wide = 560 / values.length;
  return values
    .map(([label, value], i) => {
      // With 3420 as the most, Saturday's 3420 gets 210 and Monday's 2110 about 129.6.
      const high = (value / most) * 210;
      const x = 90 + i * wide;
      // Measured against the values themselves and not against the scale, so the highlight stays
      // right if the caller leaves room above the highest bar. Equal highest values are all
      // highlighted.
      const best = value === Math.max(...values.map(([, one]) => one));
      // SVG counts downwards, so a bar that stands on 400 begins at 400 less its height:
      // Saturday's at 190, with its number at 180. The fixed locale makes that number "3,420" on
      // every machine, whatever its language.
      return `<rect x="${x}" y="${400 - high}" width="${wide - 18}" height="${high}" rx="6" fill="${best ? '#E2703A' : '#2F7F88'}"/>
        ${words(x + (wide - 18) / 2, 390 - high, value.toLocaleString('en-US'), { size: 16, weight: 600, anchor: 'middle' })}
        ${words(x + (wide - 18) / 2, 428, label, { size: 17, fill: '#5C6C6E', anchor: 'middle' })}`;
    })
    .join('');
}

/**
 * The line at 400 is the zero that bars and storm both reckon from, so moving it means changing
 * the 400 in each of them. It runs from 48 to 672, which leaves the same margin on both sides of
 * the 720.
 */
const chart = (title: string, line: string, drawing: string) =>
  `${ground('#FBFAF5')}${words(48, 68, title, { size: 32, weight: 700 })}${words(48, 102, line, { size: 19, fill: '#5C6C6E' })}
   <path d="M48 400 H672" stroke="#C9CFC9" stroke-width="2"/>${drawing}`;

/** How long each notice of the storm weekend took, by the minute. */
const DELAYS = [6, 8, 11, 19, 31, 48, 41, 27, 16, 9, 7];

/**
 * The dot at 361, 169.6, its label "48 s" and the corner at 646 are written out by hand for the
 * present DELAYS. Other values, or another number of them, need these changed as well.
 */
function storm(): string {
  // A minute is 57 wide and a second 4.8 high. The sixth value, 48 s, lands at 76 + 5 × 57 = 361
  // and 400 - 48 × 4.8 = 169.6, and the eleventh ends at 646. On the same scale the two grid
  // lines, at 160 and 280, stand for 50 and 25 seconds.
  const points = DELAYS.map((seconds, minute) => [76 + minute * 57, 400 - seconds * 4.8]);
  // Gives "76 371.2 L133 361.6 L…" without the leading M, which both paths below add themselves.
  const line = points.map(([x, y]) => `${x} ${y}`).join(' L');
  // The same points are used twice: once closed down to the baseline as a pale area, and once open
  // as the stroke. A stroke on the closed shape would also run down the sides and along the
  // bottom.
  return `<path d="M48 160 H672 M48 280 H672" stroke="#E3E5DF" stroke-width="2"/>${words(672, 153, '50 s', { size: 15, fill: '#7C8A8A', anchor: 'end' })}
    <path d="M${line} L646 400 L76 400Z" fill="#2F7F88" fill-opacity=".16"/><path d="M${line}" fill="none" stroke="#2F7F88" stroke-width="6" stroke-linejoin="round" stroke-linecap="round"/>
    <circle cx="361" cy="169.6" r="10" fill="#E2703A"/>${words(382, 176, 'slowest: 48 s', { size: 19, weight: 700, fill: '#B4502A' })}
    ${words(76, 430, 'first minute', { size: 16, fill: '#5C6C6E' })}${words(646, 430, 'tenth', { size: 16, fill: '#5C6C6E', anchor: 'end' })}`;
}

/** Everybody on the quay for the newspaper; the back row stands on a crate. */
const BACK = ['jonas', 'kemi', 'ben', 'mira', 'hugo', 'luca'];
/**
 * Painted after the back row and larger, 1.5 against 1.25, so it hides the others' jackets but not
 * their faces: those end near 270, and the highest hair here, Emi's, begins near 275. The steps of
 * 118 fit six people, whose jackets then reach from 10 to 714 of the 720. Each handle must exist
 * in LOOKS, or person throws.
 */
const FRONT = ['cleo', 'greta', 'farid', 'ana', 'emi', 'ines'];

/**
 * The origin is the tip at the left end, and the body rises from there into negative y. Since the
 * size is applied before the move, that tip stays at x and y whatever the size, and the length is
 * 92 times the size: the one at 380 with 0.8 ends near 454.
 */
const dolphin = (x: number, y: number, size: number) =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0 0 C10 -34 52 -42 78 -10 L92 -12 L84 2 C70 0 62 -6 52 -8 C34 -14 14 -10 0 0Z M38 -29 L34 -46 L54 -28Z" fill="#4B6678"/>`;

/**
 * The origin lies between the feet, with the body above it, so y is the ground somebody stands on
 * and a smaller size doesn't lift them off it. In the queue each next walker is 8 higher and 0.07
 * smaller, which makes the line recede: the first stands at 440 with 1.5, the eighth at 384 with
 * 1.01.
 */
const walker = (x: number, y: number, size: number, coat: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><circle cx="0" cy="-62" r="9" fill="#7A4F38"/><path d="M-12 -50 Q0 -56 12 -50 L14 -16 H-14Z" fill="${coat}"/><path d="M-8 -16 V0 M8 -16 V0" stroke="#2A3438" stroke-width="8" stroke-linecap="round"/></g>`;

/**
 * The number of coats is the length of the queue, one walker for each. The evening picture takes
 * the first six and pairs them by position with its own lists of places, so the order decides who
 * stands where.
 */
const COATS = ['#C5432F', '#2F7F88', '#E3A32B', '#6B3F7D', '#4F6A2D', '#2C3B4C', '#E2703A', '#3F5D86'];

/** The crossing as the camera sees it, from 0 to 1. */
export function crossing(done: number): string {
  // Everything depends on done alone, so a frame can be drawn by itself and comes out the same
  // each time. The ferry moves evenly from -120, outside the field, to about 254 in the film's
  // last frame; the still picture, at 0.55, has it at 89. The gulls fly the other way. The sines
  // add the swaying, and their differing factors, 9, 14, 12 and 16, keep water, boat and birds
  // from moving in step.
  return `${seaside(['#35507C', '#F5B07A'], ['#3E6E86', '#17354C'], 290, sun(520, 236, 44))}${hills(290, '#4B4F72')}
    <g transform="translate(${Math.sin(done * 9) * 8} ${Math.sin(done * 14) * 3})">${waves(306, '#FFD9A8')}</g>
    ${ferry(-120 + done * 380, 338 + Math.sin(done * 12) * 3, 1.5)}${gull(470 - done * 120, 120 + Math.sin(done * 16) * 12, 20)}${gull(540 - done * 130, 92 + Math.cos(done * 15) * 10, 14)}`;
}

/** What the pictures of the demo show, by the names of their files. */
export const PICTURES: Record<string, string> = {
  'sales-last-week': chart(
    '18,400 tickets last week',
    '2 % refunds · 91 % opened theirs without help',
    bars(
      [
        ['Mon', 2110],
        ['Tue', 1980],
        ['Wed', 2240],
        ['Thu', 2390],
        ['Fri', 3270],
        ['Sat', 3420],
        ['Sun', 2990],
      ],
      3420,
    ),
  ),
  'load-chart': chart('Storm weekend, replayed', 'Delay notices to 7,200 phones · none lost', storm()),

  'quay-photo': `${seaside(['#8FC3DA', '#E6F1EC'], ['#4E93A6', '#2D6C80'], 230)}${hills(230, '#8DB0A4')}${ferry(400, 262, 1.35)}${gull(120, 60)}${gull(190, 92, 13)}${waves(240)}
    ${BACK.map((handle, i) => at(14 + i * 114, 176, person(handle), 0, 1.25)).join('')}
    ${FRONT.map((handle, i) => at(-8 + i * 118, 268, person(handle), 0, 1.5)).join('')}${quay(436)}`,

  'harbour-screen': `${ground(SAND)}${phone(
    210,
    30,
    harbour('Norvik Quay', { time: '7:18', to: 'to Saltholm, pier 2', note: '8 min late', late: true }, [
      { time: '7:40', to: 'Gull Rock', note: 'on time' },
      { time: '8:10', to: 'Saltholm', note: 'on time' },
      { time: '8:25', to: 'Old Cannery', note: 'on time' },
    ]),
  )}`,
  'timetable-twice': `${ground(MIST)}${phone(
    210,
    30,
    harbour('Norvik Quay', { time: '13:05', to: 'to Saltholm, pier 2', note: 'Next boat' }, [
      { time: '13:05', to: 'Saltholm', note: 'pier 4' },
      { time: '13:35', to: 'Gull Rock', note: 'on time' },
      { time: '14:10', to: 'Saltholm', note: 'on time' },
    ]),
  )}<path d="M128 262 C128 290 170 300 224 297" fill="none" stroke="#C5432F" stroke-width="7" stroke-linecap="round"/>
    <ellipse cx="270" cy="296" rx="43" ry="24" fill="none" stroke="#C5432F" stroke-width="7"/>${words(76, 250, 'twice?', { size: 32, weight: 700, fill: '#C5432F' })}`,
  'night-ticket': `${ground('#131C2B')}<circle cx="600" cy="90" r="34" fill="#F4E7C1"/><circle cx="586" cy="82" r="32" fill="#131C2B"/>
    <g fill="#F4E7C1"><circle cx="90" cy="80" r="2.5"/><circle cx="150" cy="190" r="2"/><circle cx="60" cy="310" r="2"/><circle cx="630" cy="240" r="2"/><circle cx="560" cy="350" r="2.5"/></g>
    ${phone(210, 30, `${words(18, 40, 'Your ticket', { size: 22, weight: 700, fill: '#E8ECEB' })}${at(12, 62, ticket({ paper: '#22303A', ink: '#F1EBDD', faint: '#9DB0B5' }))}`, '#0E151C')}`,
  'large-text-ticket': `${ground(SAND)}${phone(
    210,
    30,
    `${words(18, 56, 'Saltholm', { size: 44, weight: 800 })}${words(18, 104, '€ 8.40', { size: 40, weight: 500, fill: '#1F7A80' })}
     <path d="M18 130 H258" stroke="#D5D3C8" stroke-width="2"/>${words(16, 218, '7:10', { size: 92, weight: 800 })}${words(18, 270, 'Pier 2', { size: 42, weight: 600 })}
     <rect x="18" y="300" width="240" height="78" rx="20" fill="${TEAL}"/>${words(138, 352, 'Show it', { size: 38, weight: 700, fill: '#fff', anchor: 'middle' })}`,
  )}`,
  'crooked-ticket': `${ground('#D8C9B2')}${at(70, 74, ticket())}${at(420, 56, ticket(), 7)}
    ${words(196, 448, 'straight', { size: 22, fill: '#6A5B45', anchor: 'middle' })}${words(510, 452, 'a little crooked', { size: 22, weight: 700, fill: '#6A5B45', anchor: 'middle' })}`,
  'tomorrow-moon': `${ground(MIST)}<rect x="90" y="90" width="540" height="300" rx="34" fill="#fff"/>${words(130, 152, 'When do you travel?', { size: 30, weight: 700 })}
    <rect x="130" y="190" width="220" height="150" rx="24" fill="#FFF0C9"/><circle cx="240" cy="240" r="24" fill="#F2A93B"/>${words(240, 312, 'Today', { size: 28, weight: 700, anchor: 'middle' })}
    <rect x="370" y="190" width="220" height="150" rx="24" fill="#26375A"/><circle cx="480" cy="240" r="24" fill="#F4E7C1"/><circle cx="470" cy="235" r="23" fill="#26375A"/>${words(480, 312, 'Tomorrow', { size: 28, weight: 700, fill: '#fff', anchor: 'middle' })}`,
  'bicycle-marks': `${ground('#F4F1E6')}<rect x="60" y="90" width="280" height="260" rx="40" fill="#fff"/><rect x="380" y="90" width="280" height="260" rx="40" fill="#fff"/>
    ${bicycle(92, 280, 1.8, '#17323A')}${bicycle(408, 280, 1.8, '#1F7A80', true)}
    ${words(200, 400, 'the serious one', { size: 25, fill: '#5C6C6E', anchor: 'middle' })}${words(520, 400, 'the friendly one', { size: 25, fill: '#5C6C6E', anchor: 'middle' })}`,

  'dolphins-maybe': `${seaside(['#F4C79B', '#FBE8CF'], ['#6FA3AE', '#2F6474'], 200)}${hills(200, '#C79F8E')}${waves(222)}
    ${dolphin(250, 300, 1)}${dolphin(380, 276, 0.8)}${dolphin(150, 262, 0.7)}<path d="M0 430 H720 V480 H0Z" fill="#F7F3E9"/><path d="M0 404 H720" stroke="#F7F3E9" stroke-width="12"/><path d="M80 404 V480 M330 404 V480 M580 404 V480" stroke="#F7F3E9" stroke-width="10"/>`,
  'quay-at-six': `${seaside(['#F08A5D', '#FCD9A0'], ['#B8675A', '#5B3F5C'], 250, sun(360, 228, 54))}${hills(250, '#7D4C5E')}${waves(262, '#FFE0B0')}${quay(370)}
    <g fill="#43303A"><rect x="130" y="322" width="34" height="56" rx="8"/><rect x="122" y="318" width="50" height="14" rx="7"/><rect x="540" y="322" width="34" height="56" rx="8"/><rect x="532" y="318" width="50" height="14" rx="7"/></g>
    <path d="M150 340 Q350 430 556 340" fill="none" stroke="#43303A" stroke-width="7"/>${gull(470, 110, 22, '#5B3F5C')}${gull(250, 80, 15, '#5B3F5C')}`,
  kiosk: `${seaside(['#BFE0E6', '#EAF4EE'], ['#5FA0AD', '#3C7B8C'], 260)}${quay(350)}
    <rect x="210" y="150" width="300" height="230" fill="#F7F0DC"/><rect x="240" y="206" width="240" height="92" fill="#294B55"/><rect x="228" y="296" width="264" height="14" fill="#B98D62"/>${at(310, 204, person('greta'), 0, 0.95)}<rect x="228" y="296" width="264" height="84" fill="#E4D7B6"/>
    <g>${Array.from({ length: 8 }, (_, i) => `<path d="M${190 + i * 42.5} 130 h42.5 v46 a21.25 18 0 0 1 -42.5 0Z" fill="${i % 2 ? '#fff' : '#D9542F'}"/>`).join('')}</g>
    ${words(360, 350, 'TICKETS', { size: 34, weight: 800, fill: TEAL, anchor: 'middle' })}`,
  gull: `${seaside(['#7FB7D6', '#DCEEF2'], ['#3F7F98', '#2A6078'], 330)}<rect x="250" y="380" width="220" height="100" rx="18" fill="#8A623E"/>
    <path d="M318 380 V330 M392 380 V330" stroke="#E8963A" stroke-width="11"/><path d="M196 290 C250 200 400 190 440 250 C470 300 420 350 340 346 C280 344 240 320 196 290Z" fill="#F8F8F4"/>
    <path d="M200 288 C270 250 360 250 400 292 C340 320 260 312 200 288Z" fill="#A9B7BF"/><path d="M392 270 C380 200 400 140 452 136 C500 134 512 186 480 214 C462 232 456 260 440 290Z" fill="#F8F8F4"/>
    <path d="M498 166 L556 178 L498 192Z" fill="#F0A52E"/><circle cx="470" cy="164" r="7" fill="#20282C"/>`,
  queue: `${seaside(['#C9DDE2', '#F1EFE3'], ['#6A9AA6', '#44788A'], 250)}${ferry(390, 300, 1.7)}${quay(330)}
    ${COATS.map((coat, i) => walker(50 + i * 62, 440 - i * 8, 1.5 - i * 0.07, coat)).join('')}`,
  'home-again': `${seaside(['#28365C', '#E08A6A'], ['#4E4E72', '#1E2A48'], 270)}<path d="M0 270 V180 H60 V150 L100 120 L140 150 V190 H210 V160 L250 130 L290 160 V270Z" fill="#1E2742"/>
    <g fill="#FFD98A"><rect x="82" y="164" width="14" height="18"/><rect x="106" y="164" width="14" height="18"/><rect x="232" y="176" width="14" height="18"/><rect x="20" y="204" width="14" height="18"/><rect x="160" y="212" width="14" height="18"/></g>
    ${waves(292, '#FFC79A')}${ferry(420, 350, 1.2)}<path d="M0 480 V440 Q180 420 330 450 T720 446 V480Z" fill="#141B30"/>`,
  'saltholm-evening': `${seaside(['#56417A', '#F7A98B'], ['#7A5A86', '#2D2C54'], 280, sun(180, 240, 40))}${hills(280, '#4C3A66')}
    <path d="M420 330 V214 L520 150 L620 214 V330Z" fill="#A8402F"/><path d="M404 220 L520 142 L636 220" fill="none" stroke="#F7F0E4" stroke-width="12"/><g fill="#FFD98A"><rect x="452" y="236" width="42" height="42"/><rect x="546" y="236" width="42" height="42"/></g>
    <path d="M0 480 V360 Q240 310 720 326 V480Z" fill="#2C3B34"/><path d="M250 420 l20 -46 l20 46Z" fill="#FFB13B"/><path d="M260 420 l10 -26 l10 26Z" fill="#FFE9A8"/><path d="M236 424 H304" stroke="#5B3A28" stroke-width="10" stroke-linecap="round"/>
    ${COATS.slice(0, 6)
      .map((coat, i) =>
        walker([110, 165, 215, 330, 385, 440][i] ?? 0, [430, 412, 400, 402, 414, 432][i] ?? 0, 1, coat),
      )
      .join('')}`,

  'poster-3.0': `${ground('#C5D0D0')}<g><path d="M0 300 Q180 270 360 300 T720 296 V480 H0Z" fill="#A9B9BA"/></g><g opacity=".35">${ferry(440, 352, 1.1, '#8A5A4A')}</g>
    <path d="M0 250 Q200 220 420 262 T720 244 V320 Q420 340 0 314Z" fill="#D6DEDD" fill-opacity=".8"/><rect y="392" width="720" height="88" fill="#6E7C7C"/>
    ${at(70, 136, `<rect width="150" height="290" rx="22" fill="#16201F"/><rect x="8" y="8" width="134" height="274" rx="16" fill="#FFF9E8"/>${words(75, 70, '7:10', { size: 42, weight: 800, anchor: 'middle' })}${qr(28, 100, 94)}`, -6)}
    ${words(280, 110, 'Your ticket doesn’t need', { size: 34, weight: 700 })}${words(280, 152, 'the internet.', { size: 34, weight: 700 })}${words(280, 204, 'Neither does the boat.', { size: 34, weight: 400 })}
    ${words(680, 450, 'Tidetable 3.0', { size: 24, weight: 700, fill: '#fff', anchor: 'end' })}`,
  'front-page': `${ground('#E4E6E1')}<rect x="30" y="30" width="660" height="420" rx="14" fill="#fff"/><g fill="#D3D6CF"><circle cx="54" cy="52" r="6"/><circle cx="74" cy="52" r="6"/><circle cx="94" cy="52" r="6"/></g>
    <rect x="120" y="42" width="440" height="20" rx="10" fill="#EEF0EB"/><svg x="30" y="74" width="660" height="220" viewBox="0 130 720 240" preserveAspectRatio="xMidYMid slice">${seaside(['#8FC3DA', '#FBE3C0'], ['#3F8797', '#1F5D6E'])}${hills(290, '#87AFA5')}${ferry(450, 330, 1.1)}${waves(310)}</svg>
    ${words(62, 132, 'Is the boat late?', { size: 36, weight: 800, fill: TEAL })}${words(62, 164, 'You’ll know before the captain sits down.', { size: 17, fill: TEAL })}
    <rect x="62" y="318" width="180" height="50" rx="25" fill="#D9542F"/>${words(152, 350, 'Find my harbour', { size: 18, weight: 600, fill: '#fff', anchor: 'middle' })}
    <g fill="#EEF0EB"><rect x="270" y="318" width="120" height="100" rx="12"/><rect x="406" y="318" width="120" height="100" rx="12"/><rect x="542" y="318" width="120" height="100" rx="12"/></g>
    ${['Norvik', 'Saltholm', 'Gull Rock'].map((name, i) => `${words(330 + i * 136, 356, name, { size: 17, weight: 600, anchor: 'middle' })}${words(330 + i * 136, 392, ['7:10', '7:41', '8:14'][i] ?? '', { size: 24, weight: 800, fill: '#1F7A80', anchor: 'middle' })}`).join('')}`,
  crossing: crossing(0.55),
};

/** Square signs, on a field of 100 by 100. */
export const SIGNS: Record<string, string> = {
  logo: `<rect width="100" height="100" fill="#F4E9D2"/><circle cx="50" cy="44" r="22" fill="#E2703A"/><path d="M0 56 Q12.5 46 25 56 T50 56 T75 56 T100 56 V100 H0Z" fill="#1F7A80"/><path d="M0 74 Q12.5 64 25 74 T50 74 T75 74 T100 74 V100 H0Z" fill="${TEAL}"/>`,
  'emoji-ferry': ferry(4, 84, 0.46),
  'emoji-gull-rock': `<circle cx="50" cy="48" r="44" fill="#6DB3D6"/><path d="M8 92 Q16 58 40 60 Q58 50 72 66 Q90 70 94 92Z" fill="#6E7F86"/><path d="M22 50 C34 32 58 34 66 44 C66 56 50 62 40 58 C32 57 26 54 22 50Z" fill="#F8F8F4"/><path d="M24 50 C34 42 50 42 58 50 C46 58 32 56 24 50Z" fill="#A9B7BF"/><path d="M56 46 C54 28 62 18 72 20 C84 22 80 38 72 44Z" fill="#F8F8F4"/><path d="M80 26 L94 29 L80 33Z" fill="#F0A52E"/><circle cx="74" cy="27" r="2.2" fill="#20282C"/><path d="M42 58 V66 M50 58 V66" stroke="#F0A52E" stroke-width="3"/>`,
};
