import { goBack } from './backAction';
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

/**
 * Browsers press buttons with the space bar by themselves, but not tabs, boxes and switches. We hear the key
 * before its element does, since windows don't pass their keys on to the page.
 */
document.addEventListener('keydown', pressWithSpaceBar, true);

function pressWithSpaceBar(event: KeyboardEvent): void {
  const control = event.target;
  if (event.key !== ' ' || !(control instanceof HTMLElement)) return;
  if (!/^(tab|radio|checkbox|switch)$/.test(control.getAttribute('role') ?? '')) return;
  event.preventDefault();
  if (!event.repeat) control.click();
}

/** Text fields don't pass this key on either, so we hear it first. An open window closes itself. */
document.addEventListener('keydown', goBackWithEscape, true);

function goBackWithEscape(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.repeat || event.isComposing) return;
  if (document.querySelector('dialog[open]')) return;
  // The browser would close the question that going back may ask.
  event.preventDefault();
  goBack();
}

/** Browsers may leave the control that the Tab key reaches under a bar, or beyond the edge of its row. */
document.addEventListener(
  'keydown',
  ({ key }) => key === 'Tab' && requestAnimationFrame(uncoverFocused),
  true,
);

function uncoverFocused(): void {
  const focused = document.activeElement;
  if (!focused || focused === document.body) return;
  const { left: start, right: end } = focused.getBoundingClientRect();
  const beside = start < 0 || end > window.innerWidth;
  if (beside && end - start < window.innerWidth) {
    focused.scrollIntoView({ block: 'nearest', inline: 'center' });
  }
  const { left, width, top, bottom, height } = focused.getBoundingClientRect();
  const covered = [top + 4, bottom - 4].some((y) => {
    const seen = document.elementFromPoint(left + width / 2, y);
    return seen && !focused.contains(seen) && !seen.contains(focused);
  });
  if (covered && height < window.innerHeight / 2) focused.scrollIntoView({ block: 'center' });
}
