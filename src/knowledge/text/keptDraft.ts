import { useRef, useState } from 'react';
import type { FormName } from '#/core/written/formNames';
import { useForm } from '#/ui/form';

type Change<Draft> = (now: Draft | null) => Draft | null;

/**
 * The text of an editor, null while that is closed. What was typed is there again when the editor opens the next time,
 * unless it was saved or given up. `isTyped` tells whether there is anything to keep.
 */
export function useKeptDraft<Draft extends object>(name: FormName, isTyped: (draft: Draft) => boolean) {
  const form = useForm(name, { draft: null as Draft | null });
  const [open, setOpen] = useState<Draft | null>(null);
  // Answers come late, when the editor may have been closed and opened again.
  const latest = useRef<Draft | null>(null);

  const change = (next: Change<Draft>) => {
    const draft = next(latest.current && (form.now().draft ?? latest.current));
    latest.current = draft;
    setOpen(draft);
    form.set({ draft: draft && isTyped(draft) ? draft : null });
  };

  return {
    draft: open && (form.fields.draft ?? open),
    change,
    /** Begins with what was left, or else with `fresh`. */
    open: (fresh: Draft) => {
      const draft = form.now().draft ?? fresh;
      latest.current = draft;
      setOpen(draft);
    },
    resumed: form.resumed,
  };
}
