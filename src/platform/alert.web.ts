import { families } from './fonts';
import { noteAnswer, ON_ITS_WAY_MS, UNSEEING_MS } from './onItsWay';
import type { AlertButton, AlertQuestion } from './types';

/**
 * A modal dialog stands above every sheet, and the page behind it rests until it closes. At first it takes no
 * touch: that was meant for what stood there before.
 */
export function askAlert({ title, message, buttons = [{ text: 'OK' }] }: AlertQuestion): void {
  let chosen: AlertButton | undefined = buttons.find((button) => button.style === 'cancel');

  const dialog = make('dialog', 'wickloft-alert');
  dialog.setAttribute('role', 'alertdialog');
  dialog.setAttribute('aria-label', title);
  // The padding stands on the box inside, so that a click on the dialog itself is one beside the box.
  const box = make('div', '', dialog);
  make('h2', '', box).textContent = title;
  if (message) make('p', '', box).textContent = message;

  const row = make('footer', '', box);
  for (const button of buttons) {
    const control = make('button', button.style ?? '', row);
    control.textContent = button.text;
    control.addEventListener('click', () => {
      chosen = button;
      dialog.close();
    });
  }

  let readBy = Date.now() + ON_ITS_WAY_MS;
  const refuseEarly = (event: MouseEvent) => {
    const touched = event instanceof PointerEvent && event.pointerType === 'touch';
    if (!touched || Date.now() >= readBy) return;
    event.stopPropagation();
    // Whoever taps on and on hasn't read it since.
    readBy = Math.max(readBy, Date.now() + UNSEEING_MS);
  };
  dialog.addEventListener('click', refuseEarly, true);
  dialog.addEventListener('click', (event) => {
    if (event.target === dialog) dialog.close();
  });
  dialog.addEventListener('close', () => {
    noteAnswer();
    dialog.remove();
    chosen?.onPress?.();
  });
  document.body.append(dialog);
  dialog.showModal();
}

/**
 * The browser closes the dialog on Escape by itself. The sheet below waits for the key to rise, and must not
 * hear of it.
 */
function keepEscape(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || !document.querySelector('.wickloft-alert')) return;
  event.stopImmediatePropagation();
  window.addEventListener('keyup', (rise) => rise.stopImmediatePropagation(), { capture: true, once: true });
}

function make<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, className = '', parent?: HTMLElement) {
  const element = document.createElement(tag);
  element.className = className;
  parent?.append(element);
  return element;
}

function addStyle(): void {
  make('style', '', document.head).textContent = `
    .wickloft-alert {
      width: min(312px, calc(100vw - 56px)); max-height: 80vh; padding: 0; border: 0; border-radius: 24px;
      font-family: ${families.sans};
      color: light-dark(#1d1b20, #e8e4ea); background: light-dark(#ffffff, #2b2930);
      box-shadow: 0 12px 40px rgb(0 0 0 / 0.32);
      animation: wickloft-alert 140ms ease-out;
    }
    .wickloft-alert::backdrop { width: var(--column); margin: 0 auto; background: rgb(0 0 0 / 0.45); }
    .wickloft-alert > div { padding: 24px 24px 16px; }
    .wickloft-alert h2 { margin: 0; font-size: 20px; line-height: 26px; font-weight: 600; }
    .wickloft-alert p {
      margin: 12px 0 0; font-size: 15px; line-height: 21px; white-space: pre-line; overflow-wrap: anywhere;
      color: light-dark(#49454f, #cac4d0);
    }
    .wickloft-alert footer {
      display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 4px; margin: 20px -8px 0;
    }
    .wickloft-alert button {
      min-height: 44px; padding: 0 14px; border: 0; border-radius: 22px; cursor: pointer;
      font: inherit; font-size: 15px; font-weight: 600; color: inherit; background: transparent;
    }
    .wickloft-alert button.destructive { color: light-dark(#b3261e, #ffb4ab); }
    .wickloft-alert button:hover { background: light-dark(rgb(0 0 0 / 0.06), rgb(255 255 255 / 0.09)); }
    .wickloft-alert button:focus-visible { outline: 2px solid currentColor; outline-offset: -2px; }
    @keyframes wickloft-alert { from { opacity: 0; transform: scale(0.94); } }
    @media (prefers-reduced-motion: reduce) { .wickloft-alert { animation: none; } }
  `;
}

addStyle();
window.addEventListener('keydown', keepEscape, true);
