import { useState } from 'react';
import type { PickedFile } from '#/composer/types';
import { reasonOf } from '#/core/server/reason';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { PendingMessage } from '../types';

export interface SendRequest {
  body: string;
  picked: PickedFile[];
}

let count = 0;

export function useSender(roomId: string, parentId: string | null) {
  const sendFiles = useWorkspaceValue((workspace) => workspace.sendFiles);
  const [pending, setPending] = useState<PendingMessage[]>([]);

  const change = (id: string, changes: Partial<PendingMessage>) =>
    setPending((rows) => rows.map((row) => (row.id === id ? { ...row, ...changes } : row)));
  const discard = ({ id }: PendingMessage) => setPending((rows) => rows.filter((row) => row.id !== id));
  const attempt = async (row: PendingMessage) => {
    change(row.id, { status: 'sending' });
    try {
      await sendFiles(roomId, [], row.body, parentId);
      discard(row);
    } catch (error) {
      change(row.id, { status: 'failed', error: reasonOf(error, "Couldn't send.") });
    }
  };
  const send = ({ body }: SendRequest) => {
    count += 1;
    const row: PendingMessage = {
      id: `pending-${count}-${Date.now()}`,
      body,
      fileNames: [],
      parentId,
      status: 'sending',
    };
    setPending((rows) => [...rows, row]);
    attempt(row);
  };
  return { pending, send, retry: attempt, discard };
}
