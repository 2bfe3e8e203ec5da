export interface Point {
  x: number;
  y: number;
}

/** A point as drawings write it, with three decimals: a nearly whole ring ends that close to its start. */
export function at({ x, y }: Point): string {
  return `${x.toFixed(3)} ${y.toFixed(3)}`;
}

export function lineThrough(points: Point[]): string {
  return `M${points.map(at).join('L')}`;
}
