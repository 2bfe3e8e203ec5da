/**
 * Builds props that tell assistive technology whether an item is selected.
 */
export function selectedState(on: boolean) {
  return { 'aria-selected': on };
}
