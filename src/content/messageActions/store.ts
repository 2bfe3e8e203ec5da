import { createBus } from '#/core/bus';
import type { ActionResult } from '#/core/records/blocks';
import type { Source } from '#/core/source';
import { newKey } from '../newKey';
import type { ActionTarget, PrivateAnswer, RelayForm } from './types';

interface Shown {
  /** All three lists have the oldest first. */
  answers: readonly PrivateAnswer[];
  /** Forms that came while another was open, or when nobody had just asked. */
  waiting: readonly RelayForm[];
  /** At most one for each person and conversation. It only shows while that conversation is open. */
  open: readonly RelayForm[];
}

const changes = createBus();
let shown: Shown = { answers: [], waiting: [], open: [] };

/** What relays have answered to the people on this phone. */
export const shownActions: Source<Shown> = { current: () => shown, subscribe: changes.subscribe };

function change(next: Partial<Shown>): void {
  shown = { ...shown, ...next };
  changes.emit();
}

const hasOpen = ({ viewerId, roomId }: ActionTarget) =>
  shown.open.some((form) => form.viewerId === viewerId && form.roomId === roomId);

/** Shows an answer. Returns its form if that can't open at once but waits for the person to open it. */
export function showActionAnswer(
  target: ActionTarget,
  result: ActionResult,
  when: 'now' | 'later' = 'now',
): RelayForm | null {
  if (result.private) {
    change({ answers: [...shown.answers, { ...target, ...result.private, key: newKey() }] });
  }
  const { open: modal, errors } = result;
  if (!modal) {
    if (errors) {
      change({ open: shown.open.map((form) => (isFor(form, target) ? { ...form, errors } : form)) });
    }
    return null;
  }
  const form: RelayForm = { ...target, key: newKey(), modal, errors: {} };
  if (when === 'now' && !hasOpen(target)) {
    change({ open: [...shown.open, form] });
    return null;
  }
  change({ waiting: [...shown.waiting, form] });
  return form;
}

function isFor(form: RelayForm, { viewerId, messageId, relay }: ActionTarget): boolean {
  return form.viewerId === viewerId && form.messageId === messageId && form.relay.id === relay.id;
}

/** Does nothing while another form is open. */
export function openWaitingForm(key: number): void {
  const form = shown.waiting.find((one) => one.key === key);
  if (!form || hasOpen(form)) return;
  change({ waiting: shown.waiting.filter((one) => one !== form), open: [...shown.open, form] });
}

export function dismissWaitingForm(key: number): void {
  change({ waiting: shown.waiting.filter((form) => form.key !== key) });
}

export function dismissActionAnswer(key: number): void {
  change({ answers: shown.answers.filter((answer) => answer.key !== key) });
}

export function closeActionForm(key: number): void {
  change({ open: shown.open.filter((form) => form.key !== key) });
}

/** Forgets what was answered in a conversation. An open form stays. */
export function clearActionAnswers(conversationId: string): void {
  const elsewhere = ({ roomId }: ActionTarget) => roomId !== conversationId;
  if (shown.answers.every(elsewhere) && shown.waiting.every(elsewhere)) return;
  change({ answers: shown.answers.filter(elsewhere), waiting: shown.waiting.filter(elsewhere) });
}
