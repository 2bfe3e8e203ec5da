/** Things that stand in several pictures. */

/** A sky that gets lighter towards the water, which begins at `shore`; with a sun, it stands low. */
export function seaside(sky: [string, string], sea: [string, string], shore = 290, sun = ''): string {
  // The sun comes between the two rectangles, so the sea hides whatever part of it hangs below the
  // shore. The ids `sky` and `sea` are fixed, so a second seaside in one document would clash with
  // the first.
  return `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${sky[0]}"/><stop offset="1" stop-color="${sky[1]}"/></linearGradient>
      <linearGradient id="sea" x2="0" y2="1"><stop stop-color="${sea[0]}"/><stop offset="1" stop-color="${sea[1]}"/></linearGradient></defs>
    <rect width="720" height="${shore}" fill="url(#sky)"/>${sun}<rect y="${shore}" width="720" height="${480 - shore}" fill="url(#sea)"/>`;
}

/**
 * Scatters by remainders instead of chance, so a picture comes out the same at each run. With the
 * default count, wave 3 starts at x 633, 31 below `from`, and is 43 long.
 */
export function waves(from: number, colour = '#fff', count = 16): string {
  const lines = Array.from({ length: count }, (_, i) => {
    const y = from + ((i * 67) % 170);
    const x = (i * 211) % 700;
    const long = 24 + ((i * 37) % 46);
    return `<path d="M${x} ${y} q${long / 4} -5 ${long / 2} 0 t${long / 2} 0"/>`;
  });
  return `<g fill="none" stroke="${colour}" stroke-opacity=".35" stroke-width="3" stroke-linecap="round">${lines.join('')}</g>`;
}

export function hills(y: number, colour: string): string {
  // `y` is the foot. Each `T` takes its bend from the curve before it, so moving the first control
  // point, 70 across, reshapes the whole ridge.
  return `<path d="M0 ${y} V${y - 42} Q70 ${y - 84} 150 ${y - 48} T330 ${y - 30} T520 ${y - 62} T720 ${y - 26} V${y}Z" fill="${colour}"/>`;
}

/** A ferry 200 wide that swims on the line y = 0. */
export function ferry(x: number, y: number, scale = 1, funnel = '#D9542F'): string {
  const windows = Array.from(
    { length: 7 },
    (_, i) => `<rect x="${40 + i * 17}" y="-58" width="10" height="9" rx="2"/>`,
  );
  // Later shapes cover earlier ones: the bridge hides the funnel's base and the hull the cabin's
  // lower edge. Scaling happens around the waterline, so a smaller ferry still floats at `y`.
  return `<g transform="translate(${x} ${y}) scale(${scale})">
    <rect x="112" y="-104" width="22" height="26" rx="2" fill="${funnel}"/><rect x="112" y="-97" width="22" height="6" fill="#fff"/>
    <path d="M52 -66 V-84 H150 L158 -66Z" fill="#F7F3E9"/><path d="M140 -80 H149 L154 -70 H140Z" fill="#20404C"/>
    <path d="M26 -38 V-66 H168 L178 -38Z" fill="#FFFDF7"/><g fill="#2E6A7C">${windows.join('')}</g>
    <path d="M0 -40 H200 L182 4 H18Z" fill="#1D5566"/><path d="M3 -32 H197 L194 -25 H6Z" fill="#F2B63D"/>
    <path d="M14 -3 H185 L182 6 H18Z" fill="#B8412A"/></g>`;
}

export function gull(x: number, y: number, size = 18, colour = '#fff'): string {
  return `<path d="M${x - size} ${y - size * 0.3} Q${x - size * 0.4} ${y - size * 0.7} ${x} ${y} Q${x + size * 0.4} ${y - size * 0.7} ${x + size} ${y - size * 0.3}" fill="none" stroke="${colour}" stroke-width="${size / 5}" stroke-linecap="round"/>`;
}

/** Planks and bollards along the lower edge. */
export function quay(y: number): string {
  // Fans the seams out towards the viewer: the first runs from 0 to -70, the middle one from 360
  // to 362, the last from 720 to 794.
  const planks = Array.from({ length: 13 }, (_, i) => `<path d="M${i * 60} ${y} L${i * 72 - 70} 480"/>`);
  return `<rect y="${y}" width="720" height="${480 - y}" fill="#B98D62"/><g stroke="#936B45" stroke-width="3">${planks.join('')}</g>
    <rect y="${y}" width="720" height="10" fill="#8A623E"/>`;
}

export interface Words {
  size?: number;
  weight?: number;
  fill?: string;
  anchor?: 'start' | 'middle' | 'end';
}

/**
 * `y` is the baseline. The text goes in as markup, so an ampersand must arrive as an entity.
 */
export function words(x: number, y: number, text: string, more: Words = {}): string {
  const { size = 18, weight = 400, fill = '#17323A', anchor = 'start' } = more;
  return `<text x="${x}" y="${y}" font-size="${size}" font-weight="${weight}" fill="${fill}" text-anchor="${anchor}">${text}</text>`;
}

/** A phone 300 wide whose lower end lies outside the picture. Its screen begins at 0,0 and is 276 wide. */
export function phone(x: number, y: number, screen: string, ground = '#FBFAF5'): string {
  // The clip moves along with the group it cuts, so it starts at 0,0 like the screen's own
  // contents.
  return `<g transform="translate(${x} ${y})"><rect x="-4" y="6" width="308" height="600" rx="42" fill="#000" fill-opacity=".14"/>
    <rect width="300" height="600" rx="40" fill="#16201F"/><rect x="12" y="12" width="276" height="576" rx="30" fill="${ground}"/>
    <clipPath id="screen"><rect width="276" height="576" rx="30"/></clipPath><g transform="translate(12 12)" clip-path="url(#screen)">${screen}</g></g>`;
}

/** A code that looks like one, of 21 by 21 fields. */
export function qr(x: number, y: number, side: number, ink = '#17323A'): string {
  const field = side / 21;
  // Even-odd filling turns three nested squares into a dark ring, a light ring and a dark core.
  const corner = (cx: number, cy: number) =>
    `<path fill-rule="evenodd" d="M${cx} ${cy}h7v7h-7z M${cx + 1} ${cy + 1}v5h5v-5z M${cx + 2} ${cy + 2}h3v3h-3z"/>`;
  let dots = '';
  for (let row = 0; row < 21; row++) {
    for (let column = 0; column < 21; column++) {
      // Keeps one light field around each corner: the right-hand one begins at 14, so column 13
      // stays empty too.
      const inCorner = (row < 8 && (column < 8 || column > 12)) || (row > 12 && column < 8);
      // A fixed rule in place of chance: in row 0, column 8 gives 136, remainder 1, a dot; column
      // 9 gives 153, remainder 3, none.
      if (!inCorner && (row * 31 + column * 17 + row * column * 7) % 5 < 2)
        dots += `M${column} ${row}h1.02v1.02h-1.02z`;
    }
  }
  return `<g transform="translate(${x} ${y}) scale(${field})" fill="${ink}">${corner(0, 0)}${corner(14, 0)}${corner(0, 14)}<path d="${dots}"/></g>`;
}

/** Wheels, frame and handlebar, 120 wide on the line y = 0. */
export function bicycle(x: number, y: number, scale: number, colour: string, basket = false): string {
  // Wheel radius 21 plus half the stroke, 3, reaches from the hub at -24 down to exactly 0.
  return `<g transform="translate(${x} ${y}) scale(${scale})" fill="none" stroke="${colour}" stroke-width="6" stroke-linecap="round" stroke-linejoin="round">
    <circle cx="24" cy="-24" r="21"/><circle cx="98" cy="-24" r="21"/>
    <path d="M24 -24 L42 -58 L84 -58 L56 -24Z M56 -24 L38 -66 M98 -24 L82 -70 L92 -74"/><path d="M30 -67 H46" stroke-width="8"/>
    ${basket ? '<path d="M88 -66 H116 L111 -46 H92Z" fill="#F2B63D" stroke-width="4"/><path d="M97 -66 L99 -46 M107 -66 L105 -46" stroke-width="2.5"/>' : ''}</g>`;
}
