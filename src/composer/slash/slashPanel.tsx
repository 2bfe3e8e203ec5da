/*
 * The panel component returns null, so nothing is drawn whatever its props hold, and the callbacks
 * it takes for closing, running, sending, using, inserting and showing are not called here.
 */
import type { SlashHost, SlashOutcome } from '../types';

interface SlashPanelProps {
  outcome: SlashOutcome;
  host: SlashHost;
  busy: boolean;
  onClose: () => void;
  onRun: (step: () => Promise<SlashOutcome>) => void;
  onSendAsText: (text: string) => void;
  onUse: (command: string) => void;
  onInsert: (text: string) => void;
  onShow: (outcome: SlashOutcome) => void;
}

/** Shows above the box what a command answered. */
export function SlashPanel(_: SlashPanelProps) {
  return null;
}
