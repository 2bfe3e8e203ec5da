/*
 * Gives the word and the colours for the state of a budget, so that views of it agree.
 */
import type { BudgetState } from '#/core/records/usage';
import type { Colours } from '#/ui/tokens';

interface StateLook {
  word: string;
  ink: string;
  border: string;
  bar: string;
}

/**
 * The default takes whatever is neither reached nor warning, so a state added later would read as
 * on track.
 */
export function stateLook(state: BudgetState, c: Colours): StateLook {
  switch (state) {
    case 'reached':
      return { word: 'Used up', ink: c.dangerText, border: c.danger, bar: c.danger };
    case 'warning':
      return { word: '80% used', ink: c.warningText, border: c.warning, bar: c.warning };
    default:
      return { word: 'On track', ink: c.successText, border: c.line, bar: c.agent };
  }
}
