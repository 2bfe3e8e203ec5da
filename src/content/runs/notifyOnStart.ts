import { createBus } from '#/core/bus';
import { type Source, useSourceValue } from '#/core/source';

let wanted: ReadonlySet<string> = new Set();
const changes = createBus();
const source: Source<ReadonlySet<string>> = { current: () => wanted, subscribe: changes.subscribe };

/** Whether the person wants to hear when a run starts. It is remembered until the app ends. */
export function useNotifyOnStart(runId: string): boolean {
  return useSourceValue(source, (runs) => runs.has(runId));
}

export function setNotifyOnStart(runId: string, on: boolean): void {
  const next = new Set(wanted);
  if (on) next.add(runId);
  else next.delete(runId);
  wanted = next;
  changes.emit();
}
