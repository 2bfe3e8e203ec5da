export interface Point {
  x: number;
  y: number;
}

/** As a drawing writes it: to a thousandth, since a nearly whole ring ends that close to where it began. */
export function at({ x, y }: Point): string {
  return `${x.toFixed(3)} ${y.toFixed(3)}`;
}

export function lineThrough(points: Point[]): string {
  return `M${points.map(at).join('L')}`;
}
