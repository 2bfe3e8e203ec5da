import { createBus } from '#/core/bus';
import { inTime } from '#/core/inTime';
import type { MessageRecord } from '#/core/records/messages';
import { reasonOf } from '#/core/server/reason';
import type { Abort, ApiError } from '#/core/server/request';
import type { SendOptions } from '#/core/workspace/context';
import { isGone, isUndone } from '#/core/workspace/retry';
import { askAlert } from '#/platform/alert';
import type { PhoneFile } from '#/platform/files';
import {
  isUnclear,
  leftBehind,
  matchUp,
  mayBe,
  newOutgoing,
  type Outgoing,
  type PendingMessage,
  sayTheSame,
  storedAs,
} from './outgoing';
import { readUnsent, type Unsent, writeUnsent } from './stored';
import type { OutgoingText, PickedFile, Written } from './types';

/** What an outbox needs from the screen that shows its conversation or thread. */
export interface Way {
  parentId: string | null;
  post: (files: PhoneFile[], body: string, options: SendOptions) => Promise<MessageRecord>;
  /** The time of the newest message that the phone knows there, by the server's clock; "" without one. */
  newest: () => string;
  /** Loads what has come since that time, and gives the person's own messages among it. */
  loadOwnSince: (time: string) => Promise<MessageRecord[]>;
  /** Tells the person what wasn't sent after they had left. The texts are back in the box. */
  tellReturned: (messages: PendingMessage[]) => void;
}

/** How long the server may take to say whether it has a message, and how long we then wait to ask again. */
const PATIENCE = 10_000;
/** How long posting a text may take before its call is ended. Files take as long as they take. */
const TEXT_PATIENCE = 30_000;

let count = 0;

/**
 * The messages of one place that have left its box and that the server doesn't have yet.
 *
 * The server knows no ids of the phone's. So a message whose answer is lost is recognised by what it says: it
 * has arrived when there is a message of the person's that says the same and is newer than what was there
 * before. Each such message stands for one text. Texts that say the same go out one after the other: else
 * nobody could tell which of them has arrived.
 */
export function createOutbox(scope: string | null, giveBack: (text: string) => void) {
  const changes = createBus();
  let keptAt = scope;
  let outgoing = scope === null ? [] : readUnsent(scope).map(leftBehind);
  /** Texts that the person is being asked about before they go out. */
  let held: Unsent[] = [];
  let rows: readonly PendingMessage[] = [];
  let way: Way;
  let screens = 0;
  /** The person's own messages that may be one of these. */
  const candidates = new Map<string, MessageRecord>();
  let newestSent = '';
  let nextLook: ReturnType<typeof setTimeout> | undefined;

  const store = () => {
    if (keptAt !== null) writeUnsent(keptAt, [...outgoing.map(storedAs), ...held]);
  };
  /** Does `work` for these messages once nothing is under way for them or for others that say the same. */
  const inTurn = (messages: Outgoing[], work: () => Promise<unknown>) => {
    const before = outgoing.filter((other) => messages.some((message) => sayTheSame(other, message)));
    const turn = Promise.all(before.map((other) => other.turn)).then(async () => {
      await work();
    });
    for (const message of messages) message.turn = turn;
  };

  const forget = (gone: Outgoing[]) => {
    outgoing = outgoing.filter((message) => !gone.includes(message));
    if (outgoing.length === 0) candidates.clear();
    store();
  };

  const arriveAs = (message: Outgoing, { id, createdAt }: MessageRecord) => {
    candidates.delete(id);
    for (const other of outgoing) if (sayTheSame(other, message)) other.others.push(id);
    newestSent = later(newestSent, createdAt);
    forget([message]);
  };

  /**
   * Finds the texts that have arrived. While a text is being sent, only its answer can say so for sure: until
   * then the text is just hidden beside the message that it seems to be.
   */
  const match = () => {
    const matched = matchUp(outgoing, [...candidates.values()]);
    for (const [message, candidate] of matched) if (!message.calling) arriveAs(message, candidate);
    rows = outgoing.filter((message) => !message.leftBehind && !matched.has(message)).map(({ row }) => row);
    changes.emit();
  };

  /** Takes note of the person's messages on the server. Answers whether any may be one of these texts. */
  const arrived = (own: readonly MessageRecord[]): boolean => {
    const told = own.filter(({ id }) => !candidates.has(id));
    const fitting = told.filter((message) => outgoing.some((text) => mayBe(text, message)));
    for (const message of fitting) candidates.set(message.id, message);
    if (fitting.length > 0) match();
    return fitting.length > 0;
  };

  /** Asks the server which of these it has. False when it can't tell. */
  const look = async (messages: Outgoing[]): Promise<boolean> => {
    const times = messages.flatMap(({ after }) => after ?? []).sort();
    try {
      arrived(await inTime(way.loadOwnSince(times[0] ?? ''), PATIENCE));
    } catch (error) {
      // If the conversation is gone, nobody will ever know more.
      if (!isGone(error)) return false;
    }
    for (const message of messages) message.missing = true;
    return true;
  };

  /** Finds out what became of texts that got no answer. Failed ones without a screen go back into the box. */
  const clearUp = () => {
    clearTimeout(nextLook);
    inTurn(outgoing.filter(isUnclear), async () => {
      const unclear = outgoing.filter(isUnclear);
      if (unclear.length > 0 && !(await look(unclear))) lookLater();
      takeBack();
    });
  };
  const lookLater = () => {
    clearTimeout(nextLook);
    nextLook = setTimeout(clearUp, PATIENCE);
  };

  const takeBack = () => {
    const back = outgoing.filter(
      (message) =>
        message.row.status === 'failed' &&
        (message.after === null || message.missing) &&
        (message.leftBehind || screens === 0),
    );
    if (back.length === 0) return;
    for (const { row } of back) giveBack(row.body);
    forget(back);
    match();
    // Texts of an earlier run of the app are back in the box, and need no word. But their files are lost.
    const lost = back.filter((message) => !message.leftBehind || message.row.fileNames.length > 0);
    if (lost.length > 0) way.tellReturned(lost.map(({ row }) => row));
  };

  const show = (message: Outgoing, fields: Partial<PendingMessage>) => {
    message.row = { ...message.row, ...fields };
    match();
  };

  const fail = (message: Outgoing, error: string | undefined) => {
    if (!outgoing.includes(message)) return;
    show(message, { status: 'failed', progress: undefined, error });
    if (isUnclear(message)) lookLater();
    takeBack();
  };

  const attempt = async (message: Outgoing, confirmed = false): Promise<void> => {
    // The message was discarded, or has arrived after all.
    if (!outgoing.includes(message)) return;
    const { picked, after, row } = message;
    const files = picked.flatMap((item) => (item.kind === 'local' ? item.file : []));
    const fileIds = picked.flatMap((item) => (item.kind === 'shared' ? item.id : []));
    const abort: Abort = {};
    const options: SendOptions = { abort };
    if (fileIds.length > 0) options.fileIds = fileIds;
    if (confirmed) options.confirmWider = true;
    if (files.length > 0) options.onProgress = (progress) => show(message, { progress });

    message.after ??= later(newestSent, way.newest());
    message.missing = false;
    message.calling = true;
    store();
    show(message, { status: 'sending', error: undefined, progress: files.length > 0 ? 0 : undefined });
    try {
      const answer = way.post(files, row.body, options);
      const sent = await (files.length > 0 ? answer : inTime(answer, TEXT_PATIENCE, abort));
      message.calling = false;
      // The message itself is in the list by now.
      arriveAs(message, sent);
      match();
    } catch (error) {
      message.calling = false;
      if (isUndone(error)) {
        message.after = after;
        store();
        const widens = error.status === 409 && fileIds.length > 0 && !confirmed;
        if (widens && (await mayShare(error.message))) return attempt(message, true);
        fail(
          message,
          widens ? "Not sent: the file wasn't shared here." : reasonWith(error, fileIds.length > 0),
        );
      } else {
        match();
        if (outgoing.includes(message)) await look([message]);
        fail(message, reasonOf(error, "Couldn't send."));
      }
    }
  };

  return {
    subscribe: changes.subscribe,
    pending: () => rows,

    send({ body, picked }: OutgoingText): void {
      count += 1;
      const row: PendingMessage = {
        id: `pending-${count}-${Date.now()}`,
        body,
        fileNames: namesOf(picked),
        parentId: way.parentId,
        status: 'sending',
      };
      const message = { ...newOutgoing(row), picked };
      outgoing = [...outgoing, message];
      store();
      match();
      inTurn([message], () => attempt(message));
    },
    retry({ id }: PendingMessage): void {
      const message = outgoing.find(({ row }) => row.id === id);
      // A second tap can come before the first has drawn anything.
      if (message?.row.status !== 'failed') return;
      const { error } = message.row;
      show(message, { status: 'sending', error: undefined });
      inTurn([message], async () => {
        const known = message.after === null || (await look([message]));
        if (known) await attempt(message);
        else fail(message, error);
      });
    },
    discard({ id }: PendingMessage): void {
      forget(outgoing.filter(({ row }) => row.id === id));
      match();
    },

    arrived,

    /** Drops all messages for good, also those that are on their way. */
    forget(): void {
      keptAt = null;
      forget(outgoing);
      match();
    },

    /** Keeps what has left the box in case the app ends. Returns what lets go of it. */
    hold({ text, picked }: Written): () => void {
      const entry = { text, files: namesOf(picked) };
      held = [...held, entry];
      store();
      return () => {
        held = held.filter((other) => other !== entry);
        store();
      };
    },

    /** A screen shows the place until it calls what this returns. */
    shown(through: Way): () => void {
      way = through;
      screens += 1;
      clearUp();
      return () => {
        screens -= 1;
        // The screen may only be about to show the place in another way.
        setTimeout(() => screens === 0 && clearUp());
      };
    },
  };
}

function namesOf(picked: readonly PickedFile[]): string[] {
  return picked.map((item) => (item.kind === 'local' ? item.file.name : item.name));
}

function later(a: string, b: string): string {
  return a > b ? a : b;
}

function reasonWith(error: ApiError, sharesFiles: boolean): string {
  if (sharesFiles && error.status === 403) return "One of the files is private and isn't yours to share.";
  if (sharesFiles && error.status === 404) return "One of the files is gone, or you can't see it any more.";
  return reasonOf(error, "Couldn't send.");
}

function mayShare(message: string): Promise<boolean> {
  return new Promise((resolve) =>
    askAlert({
      title: 'Share it here?',
      message,
      buttons: [
        { text: 'Cancel', style: 'cancel', onPress: () => resolve(false) },
        { text: 'Share', onPress: () => resolve(true) },
      ],
    }),
  );
}
