import { createBus } from '#/core/bus';
import { createComingBack } from './comingBack';
import { joinTexts } from './joinTexts';
import { readDraft, writeDraft } from './stored';
import type { PickedFile, Written } from './types';

const PAUSE_MS = 400;

const NONE: readonly PickedFile[] = [];

export type Draft = ReturnType<typeof createDraft>;

/** What is being written at a place, for all the boxes that show it. Without a scope the phone keeps nothing of it. */
export function createDraft(scope: string | null) {
  const changes = createBus();
  let keptAt = scope;
  let now: Written = { text: scope === null ? '' : readDraft(scope), picked: NONE };
  /** The draft's text, while a box shows another one in its place. It returns to the box afterwards. */
  let aside = '';
  let boxes = 0;
  let pause: ReturnType<typeof setTimeout> | undefined;

  const change = (next: Partial<Written>) => {
    now = { ...now, ...next };
    changes.emit();
  };
  const back = createComingBack(
    () => now,
    ({ text, picked }) =>
      // Without a box nobody would see the files, and what is written next would take them along.
      change({ text: joinTexts(now.text, text), picked: boxes > 0 ? [...picked, ...now.picked] : NONE }),
  );
  const save = () => {
    clearTimeout(pause);
    pause = undefined;
    if (keptAt !== null) writeDraft(keptAt, joinTexts(joinTexts(aside, now.text), back.text()));
  };

  return {
    subscribe: changes.subscribe,
    now: () => now,
    isUnread: back.isUnread,

    /** The phone keeps it once typing pauses. */
    write(text: string): void {
      back.hear(text);
      change({ text });
      clearTimeout(pause);
      pause = setTimeout(save, PAUSE_MS);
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
      back.forget();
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
    putBack(written: Written): void {
      back.add(written);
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
