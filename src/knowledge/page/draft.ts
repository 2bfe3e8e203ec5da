import { useState } from 'react';
import type { Loaded } from '#/core/loaded';
import type { KnowledgePage, PageDetail } from '#/core/records/knowledge';
import { ApiError } from '#/core/server/request';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useKnowledge, useKnowledgeApi } from '../knowledge';
import { parseTags } from '../text/tags';

interface Fields {
  title: string;
  /** As they are typed, with commas. */
  tags: string;
  body: string;
}

export interface Draft extends Fields {
  /** What it changes. Nothing that others save meanwhile touches that, so the server can tell that they did. */
  from: Pick<KnowledgePage, 'version' | 'title'>;
  dirty: boolean;
  /** Why the server refused it: somebody else was faster. */
  conflict?: string;
  /** It was begun anew and takes in the newest version until somebody types. */
  follows?: boolean;
}

export type Editor = ReturnType<typeof useDraft>;

function draftOf({ title, tags, body, version }: KnowledgePage): Draft {
  return { title, tags: tags.join(', '), body, from: { version, title }, dirty: false };
}

/** The page's editor. `asked`: it opens with the page, as soon as that has loaded. */
export function useDraft({ value, reload, change }: Loaded<PageDetail>, asked: boolean) {
  const api = useKnowledgeApi();
  const { refresh } = useKnowledge();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const page = value?.page;
  const [waiting, setWaiting] = useState(asked);
  const [draft, setDraft] = useState<Draft | null>(null);
  if (waiting && page) {
    setWaiting(false);
    if (page.canEdit) setDraft(draftOf(page));
  }
  if (draft?.follows && page && page.version > draft.from.version) {
    setDraft({ ...draftOf(page), follows: true });
  }

  const save = async ({ id, kind }: KnowledgePage, sent: Draft) => {
    const { body, from } = sent;
    /** The editor may have been left, or opened again, when the answer comes. */
    const settle = (next: (now: Draft) => Draft | null) =>
      setDraft((now) => (now?.from === from ? next(now) : now));

    const title = kind === 'bio' ? from.title : sent.title.trim();
    const tags = parseTags(sent.tags);
    const renamed = title !== from.title && { title };
    try {
      await api.update(id, { ...renamed, tags, body, baseVersion: from.version });
    } catch (error) {
      if (!(error instanceof ApiError && error.status === 409)) throw error;
      settle((now) => ({ ...now, conflict: error.message }));
      return;
    }

    const version = from.version + 1;
    // What was typed meanwhile goes on from the version that this made.
    settle((now) => (sameText(now, sent) ? null : { ...now, from: { version, title }, conflict: undefined }));
    const made = { title, tags, body, version, updatedAt: new Date().toISOString() };
    change((now) =>
      now.page.version < version
        ? { ...now, page: { ...now.page, ...made, updatedBy: workspaceNow().me.id } }
        : now,
    );
    reload();
    refresh();
  };

  return {
    draft,
    busy,
    edit: () => setDraft(page ? draftOf(page) : null),
    leave: () => setDraft(null),
    type: (fields: Partial<Fields>) =>
      setDraft((now) => now && { ...now, ...fields, dirty: true, follows: false }),
    save: () => run(async () => page && draft && save(page, draft)),
    /** Gives the text up for the page as others have made it. */
    startOver: () => {
      if (page) setDraft({ ...draftOf(page), follows: true });
      reload();
    },
  };
}

function sameText(one: Fields, other: Fields): boolean {
  return one.title === other.title && one.tags === other.tags && one.body === other.body;
}
