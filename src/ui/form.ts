import { useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import { useWorkspaceValue } from '#/core/workspace/context';
import { briefly, type Making } from '#/core/workspace/once';
import { draftScope } from '#/core/written/draftScope';
import { formAt, type KeptForm } from '#/core/written/form';
import type { FormName } from '#/core/written/formNames';
import type { Filled } from '#/core/written/stored';
import { useBusy } from './busy';
import { useSheet } from './sheet';

interface FormOptions<Fields> {
  /**
   * The form changes a record. When somebody else has changed the same fields, the person hears of it first.
   */
  edits?: boolean;
  /**
   * Asks the server for the fields just before they are sent: the phone may have missed a change, and nothing
   * would ever tell of it. What it answers gives the fields, and has the form show them where unchanged ones are sent
   * too. If that fails or takes too long, the form goes out as it is.
   */
  latest?: () => Promise<() => Partial<Fields>>;
  /**
   * Choices that give rights or send work. They begin anew each time the form opens: nobody looks again at what they
   * picked days ago and gave up.
   */
  anew?: readonly (keyof Fields & string)[];
}

/** A form as the pieces around its fields know it. */
export interface AnyForm {
  busy: boolean;
  /** Something is filled in that wasn't accepted yet. */
  changed: boolean;
  /** It was left with something filled in, which is there again. */
  resumed: boolean;
  /** The form was left with choices that have begun anew since, and say something else now. */
  lostChoices?: boolean;
  clear: () => void;
  /**
   * Sends the form, or does nothing while it is busy. For `useSubmit`, and for forms that are a part of
   * larger work. `isClosing` tells afterwards whether the form is on its way out.
   */
  send: <Answer>(work: () => Promise<Answer>, isClosing?: () => boolean) => Promise<Answer | undefined>;
}

export interface Form<Fields extends object> extends AnyForm {
  fields: Fields;
  /** The fields as they stand when asked, for use after a wait. */
  now: () => Fields;
  set: (change: Partial<Fields> | ((now: Fields) => Partial<Fields>)) => void;
  /**
   * Makes something that a second try would make twice. Sending the same fields again counts as another try.
   */
  once: <Found extends { id: string }, Made>(
    making: Omit<Making<Found, Made, Fields>, 'asked'>,
  ) => Promise<Found | Made>;
}

const OVERTAKEN = 'Somebody else has changed this meanwhile. Yours is kept: send it again to replace theirs.';
const UNSEEN = 'Somebody else has changed this meanwhile. Read it again before you save yours.';

/**
 * The fields of a form. The phone keeps what was changed until the server has accepted it, for this person and
 * workspace: closing the form, leaving its screen or ending the app loses nothing, and no screen has to see to it:
 *
 *     const form = useForm('new project', { name: '', description: '' });
 *     const { busy, run } = useSubmit(form);
 *     const create = () =>
 *       form.once({ known: projects, look: findAlike, make: () => api.createProject(form.fields) });
 *     <FormFields form={form}>
 *       <Input value={form.fields.name} onChangeText={(name) => form.set({ name })} />
 *     </FormFields>
 *     <Button busy={busy} onPress={() => run(create)} />
 *
 * Fields that nobody has touched say what `start` says.
 */
export function useForm<Fields extends object>(
  name: FormName,
  start: Fields,
  { edits = false, latest, anew = [] }: FormOptions<Fields> = {},
): Form<Fields> {
  const form = formAt(useWorkspaceValue((workspace) => draftScope(workspace, name)));
  const { filled, busy, last } = useSyncExternalStore(form.subscribe, form.now, form.now);
  const [self] = useState(() => ({}));
  const [left, setLeft] = useState(() => Object.keys(filled).length > 0);
  const [lostChoices] = useState(() => !busy && anew.some((field) => field in filled));
  const opened = useRef<KeptForm>(null);
  const done = last?.shownBy === self;
  const shown = done ? last.filled : filled;
  const initial = Object.fromEntries(Object.entries(start));
  const fieldsOf = (changes: Filled): Fields => {
    const changed = Object.entries(changes).filter(([field]) => field in start);
    return { ...start, ...Object.fromEntries(changed.map(([field, { to }]) => [field, to])) };
  };

  useLayoutEffect(() => {
    // This also runs when a covered screen comes back. Its form was open all along.
    if (opened.current === form) return;
    opened.current = form;
    form.drop(anew);
  });
  useEffect(() => {
    if (edits) form.follow(initial);
  });

  const changed = Object.keys(shown).length > 0;
  // What is typed from now on is new, and wasn't left from before.
  if (left && !changed) setLeft(false);
  return {
    fields: fieldsOf(shown),
    now: () => fieldsOf(form.now().filled),
    set: (change) =>
      // The second of two changes in a row can't go by `fields`: the first isn't drawn yet.
      form.fill(
        { ...(typeof change === 'function' ? change(fieldsOf(form.now().filled)) : change) },
        initial,
      ),
    once: (making) =>
      form.once({
        ...making,
        asked: JSON.stringify(fieldsOf(form.now().filled)),
        look: (asked: string) => making.look(JSON.parse(asked)),
      }),
    busy: busy || done,
    changed: changed && !done,
    resumed: left && changed,
    lostChoices,
    clear: form.clear,
    async send(work, isClosing) {
      // Another screen may be sending the same form.
      if (form.now().busy || done) return undefined;
      const check = (record: Partial<Fields>) => {
        if (edits && form.overtaken({ ...initial, ...record })) throw new Error(OVERTAKEN);
      };
      check({});
      const checkedWork = async () => {
        const look = latest && changed ? await briefly(latest) : undefined;
        const record = look?.() ?? {};
        check(record);
        if (edits && form.unseen(record, initial)) throw new Error(UNSEEN);
        return work();
      };
      return form.send(checkedWork, () => isClosing?.() && self);
    },
  };
}

/**
 * `useBusy` for sending a form: once the server has accepted it, the phone forgets what was sent. Without a
 * form this is just `useBusy`.
 */
export function useSubmit(form: AnyForm | undefined, onProblem?: (problem: string | undefined) => void) {
  const { isClosing } = useSheet();
  const { busy, run } = useBusy(onProblem);
  return {
    busy: busy || form?.busy === true,
    run: (work: () => Promise<unknown>, failure?: string) =>
      run(async () => (form ? form.send(work, isClosing) : work()), failure),
  };
}

/**
 * For a field that adds one thing after the other. On a slow line the person types the next one behind the
 * text that is being sent. Once that was added, only the next one stays.
 */
export function leaveNext(
  form: { now: () => { text: string }; set: (change: { text: string }) => void },
  added: string,
): void {
  const text = form.now().text.trimStart();
  const next = text.startsWith(added) ? text.slice(added.length).trimStart() : '';
  // Without a next one the form is empty by itself.
  if (next) form.set({ text: next });
}

/** A form of one text. */
export function useTyped(name: FormName) {
  const form = useForm(name, { text: '' });
  const { busy, run } = useSubmit(form);
  const { text } = form.fields;
  return {
    text,
    trimmed: text.trim(),
    change: (next: string) => form.set({ text: next }),
    form,
    clear: form.clear,
    busy,
    /** Does something with the trimmed text. What is typed meanwhile stays. */
    send: (work: (text: string) => Promise<unknown>, failure?: string) =>
      run(() => work(text.trim()), failure),
  };
}
