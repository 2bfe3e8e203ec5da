import { at } from './path';

const CENTRE = 75;
const OUTER = 60;
const INNER = 38;

interface Slice {
  place: number;
  path: string;
}

/** The slices of a pie, or of a ring, clockwise from the top. A value of 0 or less has none. */
export function slicesOf(values: (number | undefined)[], isRing: boolean): Slice[] {
  const shares = values.map((value = 0) => Math.max(0, value));
  const total = shares.reduce((sum, share) => sum + share, 0) || 1;
  let before = 0;
  return shares.flatMap((share, place) => {
    const start = angleAt(before / total);
    before += share;
    // Ends a hair early: the arc of a whole circle isn't drawn if it ends where it began.
    const end = angleAt(before / total) - 0.0001;
    return end > start ? { place, path: (isRing ? ringPart : piePart)(start, end) } : [];
  });
}

function angleAt(share: number): number {
  return (share - 0.25) * 2 * Math.PI;
}

function piePart(start: number, end: number): string {
  return `M${CENTRE} ${CENTRE}L${on(OUTER, start)}${arc(OUTER, start, end)}Z`;
}

function ringPart(start: number, end: number): string {
  return `M${on(OUTER, start)}${arc(OUTER, start, end)}L${on(INNER, end)}${arc(INNER, end, start)}Z`;
}

function on(radius: number, angle: number): string {
  return at({ x: CENTRE + radius * Math.cos(angle), y: CENTRE + radius * Math.sin(angle) });
}

function arc(radius: number, from: number, to: number): string {
  const large = Math.abs(to - from) > Math.PI ? 1 : 0;
  return `A${radius} ${radius} 0 ${large} ${to > from ? 1 : 0} ${on(radius, to)}`;
}
