import { createBus } from '#/core/bus';
import { createFormOnce } from '#/core/workspace/once';
import { isUnheard } from '#/core/workspace/retry';
import { onForeground } from '#/platform/appState';
import { type Filled, readForm, writeForm } from './stored';

const PAUSE_MS = 400;
/** A second press within this time is a double tap: nobody has read the message yet. */
const UNREAD_MS = 1000;

type Fields = Readonly<Record<string, unknown>>;

export interface FormNow {
  filled: Filled;
  /** The form is on its way to the server. */
  busy: boolean;
  /**
   * What the server accepted, for the sheet that showed it: there it stays readable while the sheet closes.
   */
  last?: { shownBy: unknown; filled: Filled };
}

export type KeptForm = ReturnType<typeof createForm>;

const forms = new Map<string, KeptForm>();

/** What the person has filled in of a form, for all the screens that show it. It outlives them, and the app too. */
export function formAt(scope: string): KeptForm {
  let form = forms.get(scope);
  if (!form) {
    form = createForm(scope);
    forms.set(scope, form);
  }
  return form;
}

// In the background the app may end at any moment.
onForeground((active) => {
  if (active) return;
  for (const form of forms.values()) form.flush();
});

/** Empties the forms at these scopes for good: the phone keeps nothing that is still put back. */
export function forgetForms(among: (scope: string) => boolean): void {
  for (const [scope, form] of forms) {
    if (!among(scope)) continue;
    form.forget();
    forms.delete(scope);
  }
}

/** Holds only the fields that the person changed: the others always say what their record says. */
function createForm(scope: string) {
  const changes = createBus();
  let keptAt: string | null = scope;
  let now: FormNow = { filled: readForm(scope), busy: false };
  let pause: ReturnType<typeof setTimeout> | undefined;
  let told = 0;
  let toldUnseen = 0;
  /** What was sent without an answer. If the record says the same by now, nobody else has changed it. */
  let unanswered: Filled[] = [];

  const change = (next: Partial<FormNow>) => {
    now = { ...now, ...next };
    changes.emit();
  };
  const save = () => {
    clearTimeout(pause);
    pause = undefined;
    if (keptAt !== null) writeForm(keptAt, now.filled);
  };

  return {
    subscribe: changes.subscribe,
    now: () => now,
    /** Knows what earlier tries have made. What was filled in outlives its screen, and so must this. */
    once: createFormOnce(),

    /**
     * `start` is what the fields say until somebody changes them. The phone keeps changes once typing pauses.
     */
    fill(fields: Fields, start: Fields): void {
      const filled = { ...now.filled };
      for (const [name, to] of Object.entries(fields)) {
        // While a change is being sent, taking it back is a change too.
        if (isSame(to, start[name]) && !now.busy) delete filled[name];
        else filled[name] = { to, from: filled[name] ? filled[name].from : start[name] };
      }
      change({ filled });
      clearTimeout(pause);
      pause = setTimeout(save, PAUSE_MS);
    },
    /** Has the phone keep the changes without waiting for a pause. */
    flush(): void {
      if (pause !== undefined) save();
    },
    /** Forgets these fields, unless they are on their way to the server. */
    drop(fields: readonly string[]): void {
      const others = Object.entries(now.filled).filter(([name]) => !fields.includes(name));
      if (now.busy || others.length === Object.keys(now.filled).length) return;
      change({ filled: Object.fromEntries(others) });
      save();
    },
    clear(): void {
      told = 0;
      unanswered = [];
      change({ filled: {} });
      save();
    },

    forget(): void {
      this.clear();
      keptAt = null;
    },

    /** Forgets changes that the record has by now: sent without an answer, or made by somebody else too. */
    follow(start: Fields): void {
      const open = Object.entries(now.filled).filter(([name, { to }]) => !isSame(to, start[name]));
      if (open.length === 0 && !now.busy) unanswered = [];
      if (now.busy || open.length === Object.keys(now.filled).length) return;
      change({ filled: Object.fromEntries(open) });
      save();
    },

    /**
     * Whether somebody else has changed a field that the person is changing. Says so only once, though to a
     * double tap too: after that the person knows, and goes on from the new text.
     */
    overtaken(start: Fields): boolean {
      const others = Object.entries(now.filled).filter(([name, { to, from }]) => {
        const sent = unanswered.flatMap((fields) => (fields[name] ? [fields[name].to] : []));
        return ![from, to, ...sent].some((own) => readsAs(start[name], own));
      });
      if (others.length === 0) return Date.now() - told < UNREAD_MS;
      told = Date.now();
      const known = others.map(([name, { to }]) => [name, { to, from: start[name] }]);
      change({ filled: { ...now.filled, ...Object.fromEntries(known) } });
      save();
      return true;
    },

    /**
     * Whether the record has changed in a field that the person left alone: sending the form as shown would
     * undo that. A double tap hears the same, although the form shows the change by then.
     */
    unseen(record: Fields, shown: Fields): boolean {
      const differs = (name: string) => !now.filled[name] && !readsAs(record[name], shown[name]);
      if (Object.keys(record).some(differs)) toldUnseen = Date.now();
      return Date.now() - toldUnseen < UNREAD_MS;
    },

    /**
     * Sends the form. Accepted changes are forgotten; those made meanwhile stay. `closing` tells afterwards
     * which sheet still shows them for the moment that it takes to close.
     */
    async send<Answer>(work: () => Promise<Answer>, closing: () => unknown): Promise<Answer> {
      const sent = now.filled;
      change({ busy: true });
      try {
        const answer = await work();
        const shownBy = closing();
        const later = Object.entries(now.filled).flatMap(([name, { to, from }]) => {
          const before = sent[name];
          if (!before) return [[name, { to, from }]];
          return readsAs(to, before.to) ? [] : [[name, { to, from: before.to }]];
        });
        unanswered = [];
        change({ filled: Object.fromEntries(later), last: shownBy ? { shownBy, filled: sent } : undefined });
        return answer;
      } catch (error) {
        if (isUnheard(error)) unanswered = [...unanswered, sent];
        throw error;
      } finally {
        const changed = Object.entries(now.filled).filter(([, { to, from }]) => !isSame(to, from));
        change({ busy: false, filled: Object.fromEntries(changed) });
        save();
      }
    },
  };
}

/** Compares values as JSON, since forms are stored so. */
function isSame(one: unknown, other: unknown): boolean {
  if (one === null || other === null || typeof one !== 'object') return one === other;
  return JSON.stringify(one) === JSON.stringify(other);
}

/** Whether a record says all that it was asked to say. What was left empty may be missing in it. */
export function saysAll(record: object, asked: object): boolean {
  const said = new Map(Object.entries(record));
  return Object.entries(asked).every(([name, value]) => readsAs(said.get(name) ?? '', value ?? ''));
}

/** The server trims texts. */
function readsAs(one: unknown, other: unknown): boolean {
  return typeof one === 'string' && typeof other === 'string'
    ? one.trim() === other.trim()
    : isSame(one, other);
}
