/*
 * Lists the models to choose from for a runtime: a fixed list for Claude Code, the computer's
 * reported ones for Codex. An empty value stands for the default.
 */
import type { AgentRuntime } from '#/core/records/agents';
import type { Gateway } from '#/core/records/workspace';
import { type Option, withCurrent } from './choices';
import { reported } from './computers';

/** Claude Code's models. No model leaves the choice to the runtime. */
const MODELS = [
  { value: '', label: "Default (Claude Code's choice)", short: 'Default model' },
  { value: 'opus', label: 'Opus · most capable', short: 'Opus' },
  { value: 'sonnet', label: 'Sonnet · balanced', short: 'Sonnet' },
  { value: 'haiku', label: 'Haiku · fastest', short: 'Haiku' },
];

export function modelLabel(model: string | null | undefined): string {
  // Null counts as '' and gives "Default model". A name outside the list, such as 'opus-3', is
  // shown as it is.
  return MODELS.find(({ value }) => value === (model ?? ''))?.short ?? model ?? '';
}

export function modelOptions(
  runtime: AgentRuntime,
  computer: Gateway | null | undefined,
  current: string,
): Option[] {
  // ACP has no list to offer, so the current value is the single option.
  if (runtime === 'acp') return [{ value: current, label: current || "Default (the agent's choice)" }];
  if (runtime !== 'codex') {
    return withCurrent(
      MODELS.map(({ value, label }) => ({ value, label })),
      current,
    );
  }
  const models = reported(computer, 'codex')?.models ?? [];
  return withCurrent(
    [
      { value: '', label: "Default (Codex's choice)" },
      ...models.map((model) => ({ value: model, label: model })),
    ],
    current,
  );
}
