import type { ActionResult, BlockElement, ElementOf } from '#/core/records/blocks';
import type { MessageRecord } from '#/core/records/messages';
import { query } from '#/core/server/calls';
import { safeEncodedId } from '#/core/server/ids';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openInApp } from '#/platform/browser';
import { copyText } from '#/platform/clipboard';
import { openScreen, openTask } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { contextOf } from '../cards/appContext';
import { newKey } from '../newKey';
import { heldOf, heldStill, useHeld } from './held';
import { showForm } from './openForm';
import { readResult } from './results';
import type { BlockContext, ElementValue, ElementValues, FieldErrors } from './types';

/** An answer that only this person sees. */
export interface OwnAnswer extends NonNullable<ActionResult['private']> {
  key: number;
}

type Toast = ReturnType<typeof useToast>;

const NO_VALUES: ElementValues = {};
const NO_ERRORS: FieldErrors = {};
const NO_ANSWERS: readonly OwnAnswer[] = [];
const IDLE: readonly string[] = [];

/** Shows what an answer says. If it opens a form too, the toast stands at the top, so as not to cover it. */
export function sayResult({ error, toast: text, open }: ActionResult, toast: Toast): void {
  if (error) toast.fail(error);
  if (text) toast.show(text, { title: open?.title });
}

/** Shows what a relay or an agent answered to something that was done in a message. */
export function showResult(message: MessageRecord, result: ActionResult, toast: Toast): void {
  sayResult(result, toast);
  const held = heldStill(message.id);
  if (!held) return;
  if (result.private) {
    const before = held.read<OwnAnswer[]>('answers') ?? [];
    held.write('answers', [...before, { ...result.private, key: newKey() }]);
  }
  if (result.open) {
    held.write('errors', NO_ERRORS);
    showForm(message, result.open);
  }
  if (result.errors) held.write('errors', result.errors);
}

export function useOwnAnswers(message: MessageRecord) {
  const [answers, change] = useHeld(heldOf(message), 'answers', NO_ANSWERS);
  return { answers, dismiss: (key: number) => change((all) => all.filter((answer) => answer.key !== key)) };
}

/** What the blocks of a message know, and how what is done in them reaches the server. */
export function useBlockContext(message: MessageRecord): BlockContext {
  const held = heldOf(message);
  const [values, setValues] = useHeld(held, 'values', NO_VALUES);
  const [busy, setBusy] = useHeld(held, 'busy', IDLE);
  const [errors, setErrors] = useHeld(held, 'errors', NO_ERRORS);
  const { api, meId, meRole } = useWorkspaceValue(({ api, me }) => ({ api, meId: me.id, meRole: me.role }));
  const toast = useToast();

  async function act(blockId: string, element: BlockElement, value?: ElementValue) {
    const id = element.action_id;
    const mark = `${blockId}/${id}`;
    if (element.type === 'button') {
      if (actHere(element, message, toast)) return;
      // A second press came before the first was drawn.
      if (held.read<string[]>('busy')?.includes(mark)) return;
    }
    const shown = held.read<ElementValues>('values') ?? NO_VALUES;
    const body = { blockId, actionId: id, ...value, clickId: newClickId() };
    setBusy((marks) => [...marks, mark]);
    // One choice is sent after the other: if an earlier one arrived last, the server would keep that one.
    const before = held.read<Promise<void>>(`turn ${mark}`) ?? Promise.resolve();
    const sending = before.then(async () => {
      const taken = held.read<ElementValue>(`taken ${id}`);
      const accepted = await send({ ...body, state: value ? withValue(shown, id, taken) : shown });
      if (!value) return;
      if (accepted) held.write(`taken ${id}`, value);
      // A refused choice is taken back, unless the person has chosen something else since.
      else setValues((now) => (now[id] === value ? withValue(now, id, taken) : now));
    });
    held.write(`turn ${mark}`, sending);
    await sending;
    setBusy((marks) => marks.filter((_, index) => index !== marks.indexOf(mark)));
  }

  function takeAnswer(answer: unknown): boolean {
    const result = readResult(answer) ?? {};
    showResult(message, result, toast);
    return !result.error;
  }

  /** Answers whether the server took the action. */
  async function send(body: object): Promise<boolean> {
    try {
      return takeAnswer(await api.blockAction(message.id, body));
    } catch (error) {
      toast.fail(error);
      return false;
    }
  }

  function takeSubmitted(answer: unknown): true | FieldErrors {
    const { errors: wrong, ...result } = readResult(answer) ?? {};
    setErrors(() => wrong ?? NO_ERRORS);
    showResult(message, result, toast);
    return wrong || result.error ? (wrong ?? NO_ERRORS) : true;
  }

  return {
    message,
    state: message.blockState ?? {},
    values,
    setValues,
    held,
    busy,
    errors,
    meId,
    meRole,
    act,
    async change(blockId, change) {
      try {
        await api.blockChange(message.id, blockId, change);
        return true;
      } catch (error) {
        toast.fail(error);
        return false;
      }
    },
    async submit(target, filled) {
      try {
        return takeSubmitted(await api.blockSubmit(message.id, { ...target, values: filled }));
      } catch (error) {
        toast.fail(error);
        return NO_ERRORS;
      }
    },
  };
}

function newClickId(): string {
  return Math.random().toString(36).slice(2, 12);
}

/** Does what a button asks of this phone, such as copying. Answers false if the press is for the server. */
function actHere(
  { url, copy, command, open_app: target }: ElementOf<'button'>,
  message: MessageRecord,
  toast: Toast,
) {
  const put = (text: string, done: string) => copyText(text).then(() => toast.show(done), toast.fail);
  if (url) openInApp(String(url));
  else if (copy) put(String(copy), 'Copied');
  else if (command) {
    const line = `/${command.name}${command.text ? ` ${command.text}` : ''}`;
    put(line, `Copied ${line}: paste it in the message box`);
  } else if (target) openApp(target, message);
  else return false;
  return true;
}

function openApp(
  { app, record }: NonNullable<ElementOf<'button'>['open_app']>,
  message: MessageRecord,
): void {
  if (app === 'tasks' && record?.entity === 'task') {
    openTask(record.id);
    return;
  }
  const context = JSON.stringify(contextOf(message, record));
  if (safeEncodedId(app)) openScreen(`/apps/${encodeURIComponent(app)}${query({ context })}`);
}

function withValue(values: ElementValues, id: string, value: ElementValue | undefined): ElementValues {
  const { [id]: _, ...others } = values;
  return value ? { ...others, [id]: value } : others;
}
