import { type SyntheticEvent, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import type { ModalWindowProps } from './types';

/**
 * The browser's own modal dialog: the page behind it rests for keyboard and screen reader, and the focus
 * moves in and later returns to where it was.
 */
export function ModalWindow({ onBack, labelledBy, children }: ModalWindowProps) {
  const dialog = useRef<HTMLDialogElement>(null);
  const [open, setOpen] = useState(false);

  // The content comes once the dialog is open, so that a field in it that asks for the focus gets it.
  useLayoutEffect(() => {
    const element = dialog.current;
    element?.showModal();
    setOpen(true);
    const hand = element && watchHand(element);
    return () => {
      hand?.stop();
      element?.close();
      queueMicrotask(hand?.last() === 'pointer' ? leaveControl : tellOfFocus);
    };
  }, []);

  const goBack = useEffectEvent((event: KeyboardEvent) => {
    const topmost = [...document.querySelectorAll('dialog[open]')].at(-1);
    if (event.key !== 'Escape' || event.isComposing || topmost !== dialog.current) return;
    event.preventDefault();
    event.stopPropagation();
    onBack();
  });
  // We hear the key before its element does: text fields don't pass theirs on.
  useEffect(() => {
    document.addEventListener('keydown', goBack, true);
    return () => document.removeEventListener('keydown', goBack, true);
  }, []);

  return createPortal(
    <>
      <style href="wickloft-window" precedence="default">
        {CSS}
      </style>
      <dialog
        ref={dialog}
        className="wickloft-window"
        aria-labelledby={labelledBy}
        onClick={stayInside}
        onKeyDown={stayInside}
      >
        {open && children}
      </dialog>
    </>,
    document.body,
  );
}

/** The browser's dialogs stand above every screen. */
export const leavesWithScreen = false;

/** Whether the person last touched the window or pressed a key in it. */
function watchHand(element: HTMLElement) {
  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  let hand: 'pointer' | 'keys' | undefined;
  element.addEventListener('pointerdown', () => (hand = 'pointer'), options);
  element.addEventListener('keydown', () => (hand = 'keys'), options);
  element.addEventListener(
    'click',
    (event) => {
      // A finger whose long press opened the window still clicks, once lifted, whatever has come to stand
      // below it. Assistive technology clicks without a pointer.
      if (hand || event.detail === 0) return;
      event.preventDefault();
      event.stopPropagation();
    },
    options,
  );
  return {
    last: () => hand,
    stop: () => listening.abort(),
  };
}

/** When the window closes, the focus goes back while React changes the page, and React doesn't hear of it. */
function tellOfFocus() {
  document.activeElement?.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
}

/** After a text field the browser rings the control that gets the focus back, as if keys had led to it. */
function leaveControl() {
  const { activeElement } = document;
  if (activeElement instanceof HTMLElement && !activeElement.matches('input, textarea')) activeElement.blur();
  else tellOfFocus();
}

/** React passes clicks in this window on to the control that drew it, which would take them for its own. */
function stayInside(event: SyntheticEvent) {
  event.stopPropagation();
}

const CSS = `
  .wickloft-window {
    position: fixed; inset: 0; width: var(--column); height: 100%; max-width: none; max-height: none;
    display: flex; flex-direction: column; overflow: hidden;
    margin: 0 auto; padding: 0; border: 0; outline: 0; background: transparent;
  }
  .wickloft-window::backdrop { background: transparent; }
`;
