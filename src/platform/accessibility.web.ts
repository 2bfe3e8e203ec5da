import type { PhoneSwitch } from './types';

function follow(query: string): PhoneSwitch {
  const media = window.matchMedia(query);
  return {
    current: () => media.matches,
    subscribe(listener) {
      media.addEventListener('change', listener);
      return () => media.removeEventListener('change', listener);
    },
  };
}

export const reducedMotion = follow('(prefers-reduced-motion: reduce)');

export const highTextContrast = follow('(prefers-contrast: more)');
