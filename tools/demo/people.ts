/** The people of the demo team, drawn on a field of 100 by 100: a head, hair behind and before it, a jacket. */

interface Looks {
  /**
   * Only portrait paints this. In a group picture the person stands straight before the scenery.
   */
  ground: string;
  skin: string;
  /**
   * Set on the groups around the hair behind and before the head, so shapes in there inherit it
   * unless they bring a fill of their own, as Ben's teeth and Cleo's headphones do.
   */
  hair: string;
  top: string;
  /** Drawn behind the head, and before it. */
  behind?: string;
  /**
   * Painted last, over the finished face. That is why beards, glasses and hats belong here as well
   * as the hair.
   */
  before: string;
  /**
   * Lies over the jacket and neck but under the head. No group lends it a colour, so each shape
   * needs its own fill or it comes out black.
   */
  collar?: string;
}

/**
 * The lenses are centred on the eyes that person draws, at 41.5 and 58.5 across and 50 down. With
 * a radius of 6.2 their inner edges are at 47.7 and 52.3, just where the bridge starts and ends.
 * Moving the eyes means moving these too. It has to stand above LOOKS, which reads it while the
 * module loads.
 */
const GLASSES = `<g fill="none" stroke="#2b2b2b" stroke-width="1.7">
  <circle cx="41.5" cy="50" r="6.2" fill="#ffffff" fill-opacity=".18"/>
  <circle cx="58.5" cy="50" r="6.2" fill="#ffffff" fill-opacity=".18"/>
  <path d="M47.7 49 Q50 47.6 52.3 49"/></g>`;

/**
 * The keys are the handles that person and portrait take, and they become the names of the face
 * files. Everybody shares one head, from 29 to 71 across and 24 to 75 down, so hair has to be
 * shaped around those numbers. A new entry gets a photo too, unless its handle is left out in
 * WITH_PHOTO below.
 */
const LOOKS: Record<string, Looks> = {
  ana: {
    ground: '#F2C9A1',
    skin: '#E2A87F',
    hair: '#5A3422',
    top: '#B4472E',
    behind: '<path d="M27 48 C24 18 76 18 73 48 C73 62 79 70 75 82 C66 88 34 88 25 82 C21 70 27 62 27 48Z"/>',
    before: '<path d="M29 48 C29 26 44 20 55 22 C68 24 72 35 71 48 C67 42 62 38 55 32 C48 40 37 42 29 48Z"/>',
  },
  ben: {
    ground: '#A9CFC4',
    skin: '#7A4B32',
    hair: '#1F1714',
    top: '#E8E2D4',
    before: `<path d="M29 45 C27 24 40 19 50 19 C60 19 73 24 71 45 C69 37 66 33 62 31 C54 29 46 29 38 31 C34 33 31 37 29 45Z"/>
      <path d="M29 52 C30 78 42 80 50 80 C58 80 70 78 71 52 C68 60 63 61.5 57 60.5 C52 59 48 59 43 60.5 C37 61.5 32 60 29 52Z"/>
      <path d="M44 66.5 Q50 71.5 56 66.5 Q50 68 44 66.500Z" fill="#F7EDE4"/>${GLASSES}`,
  },
  cleo: {
    ground: '#CBBCE6',
    skin: '#F3CDB3',
    hair: '#C4552A',
    top: '#2F3F56',
    behind: '<path d="M24 46 C22 14 78 14 76 46 L77 66 C72 71 66 70 64 66 L36 66 C34 70 28 71 23 66Z"/>',
    before: `<path d="M28 47 C27 25 39 19 50 19 C61 19 73 25 72 47 C66 42 60 41 50 41 C40 41 34 42 28 47Z"/>
      <path d="M25 50 C22 12 78 12 75 50" fill="none" stroke="#F4F1EA" stroke-width="4"/>
      <rect x="20" y="45" width="9" height="16" rx="4.5" fill="#F4F1EA"/><rect x="71" y="45" width="9" height="16" rx="4.5" fill="#F4F1EA"/>`,
  },
  emi: {
    ground: '#F4DE8C',
    skin: '#F0C7A0',
    hair: '#1E1B22',
    top: '#3C7C74',
    behind:
      '<circle cx="50" cy="15" r="10"/><path d="M27 50 C24 20 76 20 73 50 C73 58 71 62 69 64 L31 64 C29 62 27 58 27 50Z"/>',
    before: `<path d="M28.5 48 C28 27 40 20 50 20 C60 20 72 27 71.5 48 C70 41 66 36 61 33 C54 37 41 38 35 36 C31 39 29.5 43 28.5 48Z"/>${GLASSES}`,
  },
  greta: {
    ground: '#A8C7E8',
    skin: '#F6D3BC',
    hair: '#E7BE62',
    top: '#C8403F',
    behind:
      '<path d="M27 50 C24 19 76 19 73 50 L72 60 L28 60Z"/><path d="M70 54 C80 60 79 72 76 84 L69 84 C70 74 68 64 65 60Z"/>',
    before: `<path d="M28.5 47 C29 27 39 20 51 20 C63 20 72 28 71.5 47 C69 39 62 33 50 29 C44 36 33 38 28.5 47Z"/>
      <g fill="none" stroke="#C99B3F" stroke-width="1.6"><path d="M69 63 L78 66"/><path d="M69 70 L78.5 72"/><path d="M69 77 L78 79"/></g>`,
    collar: '<path d="M36 79 Q50 88 64 79 L66 84 Q50 94 34 84Z" fill="#F7EDE4"/>',
  },
  hugo: {
    ground: '#F0A074',
    skin: '#C98A5E',
    hair: '#2A1C16',
    top: '#F3E3C0',
    before: `<g><circle cx="32" cy="36" r="7"/><circle cx="36" cy="27" r="8"/><circle cx="46" cy="22" r="9"/><circle cx="57" cy="22" r="9"/><circle cx="66" cy="28" r="8"/><circle cx="69" cy="37" r="6.5"/><path d="M32 36 L40 26 L62 25 L69 37 C60 31 42 31 32 36Z"/></g>
      <path d="M40 61.5 C44 57.5 48 58.5 50 60 C52 58.5 56 57.5 60 61.5 C55 63.5 52 63 50 62 C48 63 45 63.5 40 61.500Z"/>`,
  },
  ines: {
    ground: '#F3A9A4',
    skin: '#DDA37A',
    hair: '#2E1F1C',
    top: '#F5F0E3',
    behind:
      '<path d="M62 22 C84 20 84 48 76 66 C74 56 72 46 66 38Z"/><path d="M28 48 C25 20 75 20 72 48 L70 54 L30 54Z"/>',
    before: `<path d="M28.5 46 C29 26 40 19 51 19 C63 19 72 27 71.5 46 C68 37 60 31 50 30 C40 31 32 37 28.5 46Z"/>
      <g fill="#3A3F4E"><rect x="33" y="22" width="15" height="9" rx="4"/><rect x="52" y="22" width="15" height="9" rx="4"/><rect x="46" y="24.5" width="8" height="2"/></g>`,
  },
  jonas: {
    ground: '#8FA6BF',
    skin: '#F0C6A6',
    hair: '#A9793F',
    top: '#2C3B4C',
    before: `<path d="M29 50 C30 77 42 79 50 79 C58 79 70 77 71 50 C69 59 62 61 57 60.5 C52 59.5 48 59.5 43 60.5 C38 61 31 59 29 50Z" fill-opacity=".5"/>
      <path d="M44 66.5 Q50 71.5 56 66.5 Q50 68 44 66.500Z" fill="#FBF3EA"/>
      <path d="M27 39 C25 12 75 12 73 39Z" fill="#D9822B"/><rect x="25" y="34" width="50" height="9" rx="4.5" fill="#B9651B"/>`,
  },
  kemi: {
    ground: '#F2B63D',
    skin: '#8E5A3C',
    hair: '#231815',
    top: '#6B3F7D',
    behind: '<circle cx="50" cy="37" r="31"/>',
    before: `<path d="M29 46 C29 28 40 23 50 23 C60 23 71 28 71 46 C67 37 60 33 50 33 C40 33 33 37 29 46Z"/>
      <g fill="#F6E3A6"><circle cx="28" cy="61" r="3"/><circle cx="72" cy="61" r="3"/></g>`,
  },
  mira: {
    ground: '#9BD0C9',
    skin: '#B97A52',
    hair: '#1C1617',
    top: '#E3A32B',
    behind: '<path d="M27 46 C24 17 76 17 73 46 C74 62 80 74 78 90 L22 90 C20 74 26 62 27 46Z"/>',
    before:
      '<path d="M28.5 50 C27 28 38 20 50 20 C62 20 73 28 71.5 50 C70 39 61 30 50 25 C39 30 30 39 28.5 50Z"/>',
    collar:
      '<path d="M31 80 C40 72 60 72 69 80 C66 92 34 92 31 80Z" fill="#C5432F"/><path d="M35 83 Q50 90 65 83" fill="none" stroke="#F2D9A0" stroke-width="1.6"/>',
  },
  // These two never sent a photo; they only show in the newspaper.
  farid: {
    ground: '#CFCFCF',
    skin: '#D6A078',
    hair: '#3B3633',
    top: '#F6C21C',
    before: `<path d="M29 44 C27 24 40 20 50 20 C62 20 73 25 71 44 C69 37 66 35 62 33 C53 36 42 34 37 31 C33 34 31 38 29 44Z"/>${GLASSES}`,
  },
  luca: {
    ground: '#CFCFCF',
    skin: '#EBBF9C',
    hair: '#6E6A68',
    top: '#41586B',
    before:
      '<path d="M29 46 C28 36 30 30 35 27 C33 34 32 40 29 46Z"/><path d="M71 46 C72 36 70 30 65 27 C67 34 68 40 71 46Z"/><path d="M35 27 C42 18 58 18 65 27 C56 24 44 24 35 27Z"/>',
  },
};

/** People who have a photo of themselves in the app. */
export const WITH_PHOTO = Object.keys(LOOKS).filter((handle) => !['farid', 'luca'].includes(handle));

/** Somebody from the chest up. */
export function person(handle: string): string {
  const looks = LOOKS[handle];
  // The group pictures are put together while their module loads, so a mistyped handle there stops
  // the whole program at its start and not at that one picture.
  if (!looks) throw new Error(`Nobody drew ${handle}.`);
  // The empty defaults keep the word "undefined" out of the markup for people without hair behind
  // the head or a collar.
  const { skin, hair, top, behind = '', before, collar = '' } = looks;
  // SVG paints in the order of the markup, so this order is the depth: hair behind, jacket, neck
  // with its shadow, collar, ears and head, cheeks, eyes, nose, mouth, and the front hair on top.
  // The jacket goes down to 112, past the field of 100, so that no lower edge shows where a
  // picture cuts the person off.
  return `<g fill="${hair}">${behind}</g>
    <path d="M12 112 C12 86 30 78 50 78 C70 78 88 86 88 112Z" fill="${top}"/>
    <path d="M41 64 L41 79 Q50 88 59 79 L59 64Z" fill="${skin}"/>
    <path d="M41 70 Q50 79 59 70 L59 74 Q50 84 41 74Z" fill="#000000" fill-opacity=".12"/>
    ${collar}
    <g fill="${skin}"><circle cx="28.5" cy="51" r="4.2"/><circle cx="71.5" cy="51" r="4.2"/>
      <path d="M29 46 C29 30 38 24 50 24 C62 24 71 30 71 46 C71 64 62 75 50 75 C38 75 29 64 29 46Z"/></g>
    <g fill="#E0563B" fill-opacity=".2"><circle cx="37" cy="58" r="4.5"/><circle cx="63" cy="58" r="4.5"/></g>
    <g fill="#241A17"><ellipse cx="41.5" cy="50" rx="2.1" ry="2.7"/><ellipse cx="58.5" cy="50" rx="2.1" ry="2.7"/></g>
    <path d="M50 51 Q47.8 56.5 50.6 57.2" fill="none" stroke="#000000" stroke-opacity=".28" stroke-width="1.5" stroke-linecap="round"/>
    <path d="M43 64 Q50 71.5 57 64 Q50 66 43 64Z" fill="#FFFFFF" stroke="#7A2F25" stroke-width="1.2" stroke-linejoin="round"/>
    <g fill="${hair}">${before}</g>`;
}

/**
 * An unknown handle doesn't get as far as a picture with an undefined ground: person throws while
 * the same string is being built.
 */
export function portrait(handle: string): string {
  // The viewBox shows 8 to 92 across and 4 to 88 down, a little closer than the whole field, and
  // the ground reaches past it on all sides. Being square, it fills the 240 by 240 of a face file
  // exactly.
  return `<svg viewBox="8 4 84 84"><rect width="100" height="100" fill="${LOOKS[handle]?.ground}"/>${person(handle)}</svg>`;
}
