import type { FilePreview } from '#/core/records/files';
import type { Attachment } from '#/core/records/messages';

export interface AttachmentsProps {
  items: Attachment[];
  /** How many files of the message were removed. */
  removed?: number;
  onOpen: (file: Attachment, items: Attachment[]) => void;
  /** Absent where the server gives no previews. */
  loadPreview?: (fileId: string) => Promise<FilePreview>;
}

export function Attachments(_: AttachmentsProps) {
  return null;
}
