export function setSystemLook(look: 'light' | 'dark' | 'system'): void {
  document.documentElement.style.colorScheme = look === 'system' ? 'light dark' : look;
}
