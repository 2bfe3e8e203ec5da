/**
 * Only `dark` decides here: it sets the page's `color-scheme`, which `light-dark()` colours
 * follow.
 */
export function setSystemLook(_look: 'light' | 'dark' | 'system', dark: boolean): void {
  document.documentElement.style.colorScheme = dark ? 'dark' : 'light';
}
