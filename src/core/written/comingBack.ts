import { joinTexts } from './joinTexts';
import type { Written } from './types';

/** After such a pause nobody is typing. Until then a phone's field may refuse what the app puts into it. */
const STILL_MS = 500;

const NOTHING: Written = { text: '', picked: [] };

/**
 * What wasn't sent comes back to the draft that it was taken from, once nobody is typing there. `now` is that draft, and
 * `show` puts something below it.
 */
export function createComingBack(now: () => Written, show: (back: Written) => void) {
  /** What came back while the person was typing. */
  let waiting = NOTHING;
  /** The text that came back last, and the draft as it was with it: any change since has made it old. */
  let last: { text: string; shown: Written } | undefined;
  let typing: ReturnType<typeof setTimeout> | undefined;

  const fresh = () => (last?.shown === now() ? last.text : undefined);
  const isBelow = () => {
    const text = fresh();
    return text !== undefined && text !== now().text;
  };
  /** Whether a phone's field has refused what came back: the text that it tells of is without it. */
  const hasRefused = (back: string, told: string) => {
    if (isBelow()) return !told.includes(`\n${back}`);
    // So soon, an empty field has got no more than a word, and nobody has taken more than a letter from what came.
    return !/\s/.test(told.trim()) && !told.includes(back.replace(/.$/su, '') || back);
  };
  const showWaiting = () => {
    typing = undefined;
    last = undefined;
    if (waiting === NOTHING) return;
    const back = waiting;
    waiting = NOTHING;
    show(back);
    last = { text: back.text, shown: now() };
    waitForPause();
  };
  const waitForPause = () => {
    clearTimeout(typing);
    typing = setTimeout(showWaiting, STILL_MS);
  };

  return {
    /** The text that still waits. */
    text: () => waiting.text,
    /** Whether something came back below the text so lately that nobody has read it. */
    isUnread: isBelow,

    add({ text, picked }: Written): void {
      waiting = { text: joinTexts(waiting.text, text), picked: [...picked, ...waiting.picked] };
      if (typing === undefined) showWaiting();
    },
    /** The field tells of a text that the draft doesn't have yet. */
    hear(told: string): void {
      const back = fresh();
      // A letter was on its way, and the phone's field has refused what came back: that waits once more.
      // Whoever empties the box means all of it.
      if (told && back && hasRefused(back, told))
        waiting = { ...waiting, text: joinTexts(back, waiting.text) };
      waitForPause();
    },
    forget(): void {
      waiting = NOTHING;
    },
  };
}
