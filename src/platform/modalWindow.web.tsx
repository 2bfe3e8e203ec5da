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
    const ignoreHold = element && ignoreLiftedHold(element);
    return () => {
      ignoreHold?.abort();
      element?.close();
      queueMicrotask(tellOfFocus);
    };
  }, []);

  const goBack = useEffectEvent((event: KeyboardEvent) => {
    const topmost = [...document.querySelectorAll('dialog[open]')].at(-1);
    if (event.key !== 'Escape' || event.isComposing || topmost !== dialog.current) return;
    event.preventDefault();
    event.stopPropagation();
    onBack();
  });
  // On the way down: text fields keep their keys from everything above them.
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

/** A finger whose long press opened the window still clicks, once lifted, whatever has come to stand below it. */
function ignoreLiftedHold(element: HTMLElement): AbortController {
  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  element.addEventListener('pointerdown', () => listening.abort(), options);
  element.addEventListener(
    'click',
    (event) => {
      // Keys and assistive technology click without a pointer.
      if (event.detail === 0) return;
      event.preventDefault();
      event.stopPropagation();
    },
    options,
  );
  return listening;
}

/** Closing gives the focus back while React changes the page, and it hears no event then. */
function tellOfFocus() {
  document.activeElement?.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
}

/** The control that drew this window stands around it in React's eyes, and would take its clicks for its own. */
function stayInside(event: SyntheticEvent) {
  event.stopPropagation();
}

const CSS = `
  .wickloft-window {
    position: fixed; inset: 0; width: 100%; height: 100%; max-width: none; max-height: none;
    display: flex; flex-direction: column; overflow: hidden;
    margin: 0; padding: 0; border: 0; outline: 0; background: transparent;
  }
  .wickloft-window::backdrop { background: transparent; }
`;
