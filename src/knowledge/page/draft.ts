import { useState } from 'react';
import type { Loaded } from '#/core/loaded';
import type { KnowledgePage, PageDetail } from '#/core/records/knowledge';
import { type ApiError, isConflict } from '#/core/server/request';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import type { PageEdit } from '../api';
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
  conflict?: ApiError;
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

  /** The editor may have been left, or opened again, when an answer comes. */
  const settle = ({ from }: Draft, next: (now: Draft) => Draft | null) =>
    setDraft((now) => (now?.from === from ? next(now) : now));

  const save = async (sent: Draft) => {
    if (!page) return;
    const text = textOf(sent, page);
    const conflict = await api.update(page.id, editOf(text, sent)).then(() => undefined, conflictOf);
    if (conflict) {
      settle(sent, (now) => ({ ...now, conflict }));
      return;
    }
    const made = { ...text, version: sent.from.version + 1 };
    // What was typed meanwhile goes on from the version that this made.
    settle(sent, (now) => (sameText(now, sent) ? null : { ...now, from: made, conflict: undefined }));
    const updated = { ...made, updatedAt: new Date().toISOString(), updatedBy: workspaceNow().me.id };
    change((now) => (now.page.version < made.version ? { ...now, page: { ...now.page, ...updated } } : now));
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
    save: () => run(async () => draft && save(draft)),
    /** Gives the text up for the page as others have made it. */
    startOver: () => {
      if (page) setDraft({ ...draftOf(page), follows: true });
      reload();
    },
  };
}

/** Somebody else was faster. Every other failure stays one. */
function conflictOf(error: unknown): ApiError {
  if (isConflict(error)) return error;
  throw error;
}

/** What a draft makes of its page. */
function textOf({ title, tags, body, from }: Draft, { kind }: KnowledgePage) {
  return { title: kind === 'bio' ? from.title : title.trim(), tags: parseTags(tags), body };
}

function editOf({ title, ...text }: ReturnType<typeof textOf>, { from }: Draft): PageEdit {
  return { ...text, ...(title !== from.title && { title }), baseVersion: from.version };
}

function sameText(one: Fields, other: Fields): boolean {
  return one.title === other.title && one.tags === other.tags && one.body === other.body;
}
