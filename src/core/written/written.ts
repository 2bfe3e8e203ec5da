import type { Account } from '#/core/session/accounts';
import { createDraft } from './draft';
import { isScopeOf } from './draftScope';
import { forgetForms } from './form';
import { createOutbox } from './outbox';
import { clearStored } from './stored';
import type { Written } from './types';

export type WrittenAt = ReturnType<typeof createWritten>;

const places = new Map<string, WrittenAt>();

/**
 * Everything that the person writes in a conversation or thread: the text in the box, and the messages that
 * have left it and aren't sent yet. It outlives the screens, and all that show the place show the same.
 */
export function writtenAt(scope: string): WrittenAt {
  let written = places.get(scope);
  if (!written) {
    written = createWritten(scope);
    places.set(scope, written);
  }
  return written;
}

/** Deletes what a person who signs out of a server had written there. What others have left there stays. */
export function forgetWritten(account: Pick<Account, 'server' | 'userId'>): void {
  const isTheirs = (scope: string) => isScopeOf(account, scope);
  forgetForms(isTheirs);
  for (const [scope, { draft, outbox }] of places) {
    if (!isTheirs(scope)) continue;
    draft.forget();
    outbox.forget();
    places.delete(scope);
  }
  clearStored(isTheirs);
}

/** Without a scope, the text belongs to one box alone, and the phone keeps nothing of it. */
export function createWritten(scope: string | null) {
  const draft = createDraft(scope);
  const outbox = createOutbox(scope, (text) => draft.putBack({ text, picked: [] }));
  return {
    draft,
    outbox,

    /**
     * Empties the box for `send`. What that refuses, with false or by failing, comes back. `written` is what the
     * person saw as they pressed: a second press finds it gone, and does nothing.
     */
    async handOver(written: Written, send: () => Promise<unknown>): Promise<void> {
      if (written !== draft.now()) return;
      const letGo = outbox.hold(written);
      draft.clear();
      let accepted = false;
      try {
        accepted = (await send()) !== false;
      } finally {
        if (!accepted) draft.putBack(written);
        letGo();
      }
    },
  };
}
