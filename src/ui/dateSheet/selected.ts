/** A phone calls a chosen button "selected", a browser "pressed". */
export function selectedState(on: boolean) {
  return { 'aria-selected': on, 'aria-pressed': on };
}
