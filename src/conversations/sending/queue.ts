import type { PickedFile } from '#/composer/types';
import { createBus } from '#/core/bus';
import type { MessageRecord } from '#/core/records/messages';
import { reasonOf } from '#/core/server/reason';
import { ApiError } from '#/core/server/request';
import type { SendOptions, WorkspaceContext } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import type { PendingMessage } from '../types';

export interface SendRequest {
  body: string;
  picked: PickedFile[];
}

/** Where a message goes. */
export interface Destination {
  roomId: string;
  /** The thread's root; null at the top level. */
  parentId: string | null;
}

interface Outgoing<Place extends Destination> {
  request: SendRequest;
  place: Place;
  /** The time of the newest message that was there before; absent when that isn't known. */
  after: string | undefined;
  /** The server has the message, or its text has gone elsewhere. */
  letGo: () => void;
}

interface QueueOptions<Place extends Destination> {
  sendFiles: WorkspaceContext['sendFiles'];
  /** Writes a text down in case the app ends. Returns what lets go of it. */
  keep: (place: Place, text: string, after: string | undefined) => () => void;
  /** Takes back what wasn't sent once no screen shows it any more. */
  giveBack: (place: Place, unsent: SendRequest[]) => void;
}

/** Across all queues: a row's id is its own for as long as the app runs. */
let count = 0;

/** The messages that were written in one place and that the server doesn't have yet. */
export function createQueue<Place extends Destination>({ sendFiles, keep, giveBack }: QueueOptions<Place>) {
  let rows: readonly PendingMessage[] = [];
  const outgoing = new Map<string, Outgoing<Place>>();
  /** The messages that rows have turned into. */
  const sent = new Set<string>();
  const changes = createBus();
  let screens = 0;

  const show = (next: readonly PendingMessage[]) => {
    rows = next;
    changes.emit();
  };
  const change = (id: string, fields: Partial<PendingMessage>) =>
    show(rows.map((row) => (row.id === id ? { ...row, ...fields } : row)));
  const forget = (id: string) => {
    outgoing.get(id)?.letGo();
    outgoing.delete(id);
    show(rows.filter((row) => row.id !== id));
  };

  const returnUnsent = () => {
    const failed = rows.filter(({ status }) => status === 'failed');
    const unsent = failed.flatMap(({ id }) => outgoing.get(id) ?? []);
    const requests = unsent.map(({ request }) => request);
    const place = unsent[0]?.place;
    if (place) giveBack(place, requests);
    for (const { id } of failed) forget(id);
  };

  const fail = (id: string, error: string) => {
    change(id, { status: 'failed', progress: undefined, error });
    if (screens === 0) returnUnsent();
  };

  const attempt = async (id: string, confirmed: boolean) => {
    const message = outgoing.get(id);
    if (!message) return;
    const { request, place } = message;
    const files = request.picked.flatMap((item) => (item.kind === 'local' ? item.file : []));
    const fileIds = request.picked.flatMap((item) => (item.kind === 'shared' ? item.id : []));

    const options: SendOptions = {};
    if (fileIds.length > 0) options.fileIds = fileIds;
    if (confirmed) options.confirmWider = true;
    if (files.length > 0) options.onProgress = (progress) => change(id, { progress });

    change(id, { status: 'sending', error: undefined, progress: files.length > 0 ? 0 : undefined });
    try {
      const message = await sendFiles(place.roomId, files, request.body, place.parentId, options);
      sent.add(message.id);
      // The message itself is in the list by now.
      forget(id);
    } catch (error) {
      const widens = error instanceof ApiError && error.status === 409 && fileIds.length > 0;
      if (!widens || confirmed) return fail(id, failureWords(error, fileIds.length > 0));
      askAlert({
        title: 'Share it here?',
        message: error.message,
        buttons: [
          {
            text: 'Cancel',
            style: 'cancel',
            onPress: () => fail(id, "Not sent: the file wasn't shared here."),
          },
          { text: 'Share', onPress: () => attempt(id, true) },
        ],
      });
    }
  };

  return {
    pending: () => rows,
    subscribe: changes.subscribe,

    send(request: SendRequest, place: Place, after?: string): void {
      count += 1;
      const id = `pending-${count}-${Date.now()}`;
      outgoing.set(id, { request, place, after, letGo: keep(place, request.body, after) });
      show([
        ...rows,
        {
          id,
          body: request.body,
          fileNames: fileNamesOf(request),
          parentId: place.parentId,
          status: 'sending',
        },
      ]);
      attempt(id, false);
    },
    retry({ id }: PendingMessage): void {
      // A second tap can come before the first has drawn anything.
      if (rows.some((row) => row.id === id && row.status === 'failed')) attempt(id, false);
    },
    discard(row: PendingMessage): void {
      forget(row.id);
    },

    /**
     * Takes note of the sender's own messages that are there. What one of them shows was sent, even when its
     * answer is late or got lost.
     */
    arrived(own: MessageRecord[]): void {
      if (rows.length === 0) return;
      for (const message of own) {
        const same = rows.filter((row) => shows(message, row, outgoing.get(row.id)?.after));
        // Which of two equal ones it is, only their answers tell.
        if (!same[0] || same.length > 1 || sent.has(message.id)) continue;
        sent.add(message.id);
        forget(same[0].id);
      }
    },

    /** A screen shows the rows until it calls what this returns. */
    shown(): () => void {
      screens += 1;
      return () => {
        screens -= 1;
        // The screen's composer writes its own draft as it goes; what returns comes after that.
        setTimeout(() => screens === 0 && returnUnsent());
      };
    },
  };
}

export function fileNamesOf({ picked }: SendRequest): string[] {
  return picked.map((item) => (item.kind === 'local' ? item.file.name : item.name));
}

/** Whether a message is what a row was sent as, and not an older one that reads the same. */
function shows(message: MessageRecord, row: PendingMessage, after: string | undefined): boolean {
  return (
    after !== undefined &&
    message.createdAt > after &&
    message.body === row.body &&
    message.parentId === row.parentId &&
    (message.attachments?.length ?? 0) === row.fileNames.length
  );
}

function failureWords(error: unknown, sharesFiles: boolean): string {
  if (sharesFiles && error instanceof ApiError) {
    if (error.status === 403) return "One of the files is private and isn't yours to share.";
    if (error.status === 404) return "One of the files is gone, or you can't see it any more.";
  }
  return reasonOf(error, "Couldn't send.");
}
