/*
 * Lets a person choose workspace files and attach them to a message. The chosen records live in
 * WickloftFiles, because both the list and the button in the sheet's foot need them; the button
 * turns them into PickedFile records and passes them on as the sheet closes.
 */
import { useState } from 'react';
import type { WorkspaceFile } from '#/core/records/files';
import { plural } from '#/core/text/format';
import type { PickedFile } from '#/core/written/types';
import { Button } from '#/ui/controls/button';
import { Sheet, useSheet } from '#/ui/sheet';
import { FileList } from './fileList';
import { fromWorkspace } from './pickedFiles';

interface WickloftFilesProps {
  /** How many more files the message takes. */
  left: number;
  onClose: () => void;
  onPick: (files: PickedFile[]) => void;
}

/** Picks among the files that the workspace has already. */
export function WickloftFiles({ left, onClose, onPick }: WickloftFilesProps) {
  const [chosen, setChosen] = useState<WorkspaceFile[]>([]);

  // Compares by id, so a record that was loaded anew still counts as the same file. With left at 2
  // and two chosen, tapping a third does nothing, but a chosen file can still be taken out.
  const toggle = (file: WorkspaceFile) => {
    const others = chosen.filter(({ id }) => id !== file.id);
    if (others.length < chosen.length) setChosen(others);
    else if (chosen.length < left) setChosen([...chosen, file]);
  };

  return (
    <Sheet
      full
      title="From Wickloft files"
      sub="Sent again by reference: nothing is uploaded twice"
      onClose={onClose}
      foot={<AttachChosen chosen={chosen} onPick={onPick} />}
    >
      <FileList chosen={chosen} onToggle={toggle} />
    </Sheet>
  );
}

function AttachChosen({
  chosen,
  onPick,
}: {
  chosen: WorkspaceFile[];
  onPick: (files: PickedFile[]) => void;
}) {
  const { close } = useSheet();
  const count = chosen.length;
  return (
    <Button
      full
      size="lg"
      disabled={count === 0}
      onPress={() => close(() => onPick(chosen.map(fromWorkspace)))}
    >
      {count === 0 ? 'Pick files to attach' : `Attach ${plural(count, 'file')}`}
    </Button>
  );
}
