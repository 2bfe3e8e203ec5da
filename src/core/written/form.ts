import { createBus } from '#/core/bus';
import { createFormOnce } from '#/core/workspace/once';
import { isUnheard } from '#/core/workspace/retry';
import { onForeground } from '#/platform/appState';
import { type Filled, readForm, writeForm } from './stored';

const PAUSE_MS = 400;
/** Within this nobody has read what they were told. */
const UNREAD_MS = 1000;

type Fields = Readonly<Record<string, unknown>>;

export interface FormNow {
  filled: Filled;
  /** It is on its way to the server. */
  busy: boolean;
  /** What was accepted, for the one that showed it and closes now: it stays readable there. */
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

// From now on the app may end at any moment.
onForeground((active) => {
  if (active) return;
  for (const form of forms.values()) form.flush();
});

/** Empties the forms at these scopes, whatever still has something to put back. */
export function forgetForms(among: (scope: string) => boolean): void {
  for (const [scope, form] of forms) {
    if (!among(scope)) continue;
    form.forget();
    forms.delete(scope);
  }
}

/** Only what was changed is held: the other fields say what their record says, also when that changes meanwhile. */
function createForm(scope: string) {
  const changes = createBus();
  let keptAt: string | null = scope;
  let now: FormNow = { filled: readForm(scope), busy: false };
  let pause: ReturnType<typeof setTimeout> | undefined;
  let told = 0;
  let toldUnseen = 0;
  /** What was sent without an answer. Where the record says so by now, nobody else has changed it. */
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
    /** Knows what earlier tries have made: the text outlives its form, and so must they. */
    once: createFormOnce(),

    /** `start` is what the fields say as long as nobody changes them. The phone keeps it once typing pauses. */
    fill(fields: Fields, start: Fields): void {
      const filled = { ...now.filled };
      for (const [name, to] of Object.entries(fields)) {
        // Whoever takes back what is on its way means that too.
        if (isSame(to, start[name]) && !now.busy) delete filled[name];
        else filled[name] = { to, from: filled[name] ? filled[name].from : start[name] };
      }
      change({ filled });
      clearTimeout(pause);
      pause = setTimeout(save, PAUSE_MS);
    },
    /** Has the phone keep it without waiting for a pause. */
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

    /** Forgets what the record says by now: it got there although no answer came, or somebody else wrote the same. */
    follow(start: Fields): void {
      const open = Object.entries(now.filled).filter(([name, { to }]) => !isSame(to, start[name]));
      if (open.length === 0 && !now.busy) unanswered = [];
      if (now.busy || open.length === Object.keys(now.filled).length) return;
      change({ filled: Object.fromEntries(open) });
      save();
    },

    /**
     * Whether somebody else has changed what is changed here. It answers so once, to a double tap too: from then on
     * that is what the person goes on from.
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
     * Whether the record has changed in what nobody has changed here: sending what is shown would put that back. A
     * double tap hears the same, although the change is shown by then.
     */
    unseen(record: Fields, shown: Fields): boolean {
      const differs = (name: string) => !now.filled[name] && !readsAs(record[name], shown[name]);
      if (Object.keys(record).some(differs)) toldUnseen = Date.now();
      return Date.now() - toldUnseen < UNREAD_MS;
    },

    /**
     * Sends it. What was accepted is forgotten; what was changed meanwhile stays. `closing` tells afterwards by whom it
     * is still shown for the moment that a sheet takes to close.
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

/** What forms hold is stored as JSON. */
function isSame(one: unknown, other: unknown): boolean {
  if (one === null || other === null || typeof one !== 'object') return one === other;
  return JSON.stringify(one) === JSON.stringify(other);
}

/** The server trims texts. */
function readsAs(one: unknown, other: unknown): boolean {
  return typeof one === 'string' && typeof other === 'string'
    ? one.trim() === other.trim()
    : isSame(one, other);
}
