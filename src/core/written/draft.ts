import { createBus } from '#/core/bus';
import { readDraft, writeDraft } from './stored';
import type { PickedFile } from './types';

const PAUSE_MS = 400;

/** After such a pause nobody is typing. Until then a phone's field may refuse what the app puts into it. */
const STILL_MS = 500;

const NONE: readonly PickedFile[] = [];

/** What stands in the box of a conversation or thread. Another object after every change. */
export interface Written {
  text: string;
  picked: readonly PickedFile[];
}

const NOTHING: Written = { text: '', picked: NONE };

export type Draft = ReturnType<typeof createDraft>;

/** What is being written at a place, for all the boxes that show it. Without a scope the phone keeps nothing of it. */
export function createDraft(scope: string | null) {
  const changes = createBus();
  let keptAt = scope;
  let now: Written = { text: scope === null ? '' : readDraft(scope), picked: NONE };
  /** The draft's text, while a box shows another one in its place. It returns to the box afterwards. */
  let aside = '';
  /** What came back while the person was typing. The boxes show it once that pauses. */
  let waiting = NOTHING;
  /** The text that has only just come back, into an empty box or below what was written. */
  let fresh: string | undefined;
  let boxes = 0;
  let pause: ReturnType<typeof setTimeout> | undefined;
  let typing: ReturnType<typeof setTimeout> | undefined;

  const change = (next: Partial<Written>) => {
    now = { ...now, ...next };
    fresh = undefined;
    changes.emit();
  };
  const isBelow = () => fresh !== undefined && fresh !== now.text;
  /** Whether a phone's field has refused what came back: the text that it tells of is without it. */
  const hasRefused = (back: string, told: string) => {
    if (isBelow()) return !told.includes(`\n${back}`);
    // So soon, an empty field has got no more than a word, and nobody has taken more than a letter from what came.
    return !/\s/.test(told.trim()) && !told.includes(back.replace(/.$/su, '') || back);
  };
  const save = () => {
    clearTimeout(pause);
    pause = undefined;
    if (keptAt !== null) writeDraft(keptAt, joinTexts(joinTexts(aside, now.text), waiting.text));
  };
  const showWaiting = () => {
    typing = undefined;
    fresh = undefined;
    if (waiting === NOTHING) return;
    const { text, picked } = waiting;
    waiting = NOTHING;
    // Without a box nobody would see the files, and what is written next would take them along.
    change({ text: joinTexts(now.text, text), picked: boxes > 0 ? [...picked, ...now.picked] : NONE });
    fresh = text;
    waitForPause();
  };
  const waitForPause = () => {
    clearTimeout(typing);
    typing = setTimeout(showWaiting, STILL_MS);
  };

  return {
    subscribe: changes.subscribe,
    now: () => now,
    /** Whether something came back below the text so lately that nobody has read it. */
    isUnread: isBelow,

    /** The phone keeps it once typing pauses. */
    write(text: string): void {
      // A letter was on its way, and the phone's field has refused what came back: that waits once more.
      // Whoever empties the box means all of it.
      if (text && fresh && hasRefused(fresh, text))
        waiting = { ...waiting, text: joinTexts(fresh, waiting.text) };
      change({ text });
      clearTimeout(pause);
      pause = setTimeout(save, PAUSE_MS);
      waitForPause();
    },
    /** Has the phone keep the text now: the app may end. */
    flush(): void {
      if (pause !== undefined) save();
    },
    attach(files: readonly PickedFile[]): void {
      const added = files.filter(({ key }) => !now.picked.some((file) => file.key === key));
      if (added.length > 0) change({ picked: [...now.picked, ...added] });
    },
    detach({ key }: PickedFile): void {
      change({ picked: now.picked.filter((file) => file.key !== key) });
    },
    clear(): void {
      change({ text: '', picked: NONE });
      save();
    },

    /** Empties the draft for good: the phone keeps nothing that boxes still put back. */
    forget(): void {
      aside = '';
      waiting = NOTHING;
      this.clear();
      keptAt = null;
    },

    /** Takes away a text that was carried out, such as a command, unless another stands there by now. */
    finish(line: string): void {
      if (now.text.trim() !== line.trim()) return;
      change({ text: '' });
      save();
    },

    /** Puts back what wasn't sent, after what was typed since. */
    putBack({ text, picked }: Written): void {
      waiting = { text: joinTexts(waiting.text, text), picked: [...picked, ...waiting.picked] };
      if (typing === undefined) showWaiting();
      save();
    },

    /**
     * A box shows the draft until it calls what this returns. With `over` it begins with that text instead.
     */
    open(over?: string): () => void {
      boxes += 1;
      if (over !== undefined) {
        aside = joinTexts(aside, now.text);
        change({ text: over });
      }
      return () => {
        boxes -= 1;
        if (boxes === 0 || over !== undefined) {
          // If the text is still `over`, the person has typed nothing.
          const typed = now.text === over ? '' : now.text;
          change({ text: joinTexts(aside, typed), picked: boxes === 0 ? NONE : now.picked });
          aside = '';
        }
        save();
      };
    },
  };
}

/** One text below another. */
export function joinTexts(standing: string, added: string): string {
  if (!added.trim()) return standing;
  return standing.trim() ? `${standing}\n${added}` : added;
}
