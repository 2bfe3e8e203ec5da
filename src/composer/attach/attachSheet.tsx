/*
 * Shows the ways to add files and, once workspace files are asked for, swaps to the list of those,
 * giving both views the room that is left.
 */
import { useState } from 'react';
import type { PickedFile } from '#/core/written/types';
import { Options, type OptionsProps } from './options';
import { MOST_FILES } from './pickedFiles';
import { WickloftFiles } from './wickloftFiles';

interface AttachSheetProps extends Omit<OptionsProps, 'left' | 'onWorkspaceFiles'> {
  onClose: () => void;
  onPick: (files: PickedFile[]) => void;
  /** How many files the message has already. */
  count: number;
}

/** Adds something to the message being written. */
export function AttachSheet({ onClose, count, ...options }: AttachSheetProps) {
  const [stored, setStored] = useState(false);
  const left = MOST_FILES - count;
  // Nothing sets `stored` back, so the first view returns only with a new mount.
  if (stored) return <WickloftFiles left={left} onClose={onClose} onPick={options.onPick} />;
  return <Options {...options} left={left} onClose={onClose} onWorkspaceFiles={() => setStored(true)} />;
}
