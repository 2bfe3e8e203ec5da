/*
 * Chooses the icon for a step in the detailed list. The kinds "attention" and "text" decide at
 * once; otherwise the beginning of the text is compared with `BEGINNINGS` in order. "running in "
 * has to stand before the general "running ", which would fit it too.
 */
import type { RunStep } from '#/core/records/runs';
import type { IconName } from '#/ui/icon';

export const STEP_ICONS = {
  session: 'square-code',
  thinking: 'brain',
  reading: 'book-open',
  editing: 'file-pen',
  deleting: 'trash-2',
  command: 'terminal',
  searching: 'search',
  planning: 'list-checks',
  uploading: 'upload',
  messaging: 'message-square-text',
  listening: 'audio-lines',
  writing: 'quote',
  attention: 'hand',
  tool: 'wrench',
  status: 'activity',
} as const satisfies Record<string, IconName>;

type StepSort = keyof typeof STEP_ICONS;

/** The first pattern that fits a step counts. */
const BEGINNINGS: [RegExp, StepSort][] = [
  [/^thinking/, 'thinking'],
  [/^running in /, 'session'],
  [/^reading/, 'reading'],
  [/^(editing|creating|writing)\b/, 'editing'],
  [/^deleting/, 'deleting'],
  [/^running (?!headless)/, 'command'],
  [/^(searching|finding)\b/, 'searching'],
  [/^planning/, 'planning'],
  [/^uploading/, 'uploading'],
  [/^messaging/, 'messaging'],
  [/^listening/, 'listening'],
];

/** Which icon a step has in the list of steps. `plainStep` finds the words for it by other rules. */
export function stepSort(step: Pick<RunStep, 'kind' | 'text'> | undefined): StepSort {
  // Before the first step is reported, the agent counts as thinking.
  if (!step) return 'thinking';
  if (step.kind === 'attention') return 'attention';
  if (step.kind === 'text') return 'writing';
  // The patterns are in small letters and tied to the start, so capitals and leading spaces have
  // to go first.
  const text = step.text.trim().toLowerCase();
  const [, sort] = BEGINNINGS.find(([beginning]) => beginning.test(text)) ?? [];
  // Without a match the kind decides: "Running headless checks" gets the wrench as a tool step and
  // the activity icon as a status.
  return sort ?? (step.kind === 'tool' ? 'tool' : 'status');
}
