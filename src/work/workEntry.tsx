/** The row that leads to the person's work; `home` draws it for the home screen. */
export function WorkEntry(_: { home?: boolean }) {
  return null;
}
