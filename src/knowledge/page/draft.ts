import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import type { Loaded } from '#/core/loaded';
import type { KnowledgePage, PageDetail } from '#/core/records/knowledge';
import { reasonOf } from '#/core/server/reason';
import { isConflict } from '#/core/server/request';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import type { PageEdit } from '../api';
import { useKnowledge, useKnowledgeApi } from '../knowledge';
import { useKeptDraft } from '../text/keptDraft';
import { saveOver } from '../text/saveOver';
import { parseTags } from '../text/tags';

type PageText = Pick<KnowledgePage, 'title' | 'tags' | 'body'>;

interface Fields {
  title: string;
  /** As they are typed, with commas. */
  tags: string;
  body: string;
}

export interface Draft extends Fields {
  /** The version that the text changes. It stays when others save: so the server notices the conflict. */
  from: PageText & { version: number };
  dirty: boolean;
  /** What was sent and got no answer. */
  unanswered: readonly PageText[];
  /** Why the server refused it: somebody else was faster. */
  conflict?: string;
  /** The person has begun anew: the text follows the newest version until they type. */
  follows?: boolean;
}

export type Editor = ReturnType<typeof useDraft>;

function draftOf({ title, tags, body, version }: KnowledgePage): Draft {
  const from = { title, tags, body, version };
  return { title, tags: tags.join(', '), body, from, dirty: false, unanswered: [] };
}

/** The editor of a page. `asked`: the editor opens by itself as soon as the page has loaded. */
export function useDraft(id: string, { value, reload, change }: Loaded<PageDetail>, asked: boolean) {
  const api = useKnowledgeApi();
  const { refresh } = useKnowledge();
  const workspaceNow = useWorkspaceNow();
  const { busy, run } = useBusy();
  const page = value?.page;
  const {
    draft,
    change: setDraft,
    open,
    resumed,
  } = useKeptDraft<Draft>(`page:${id}:text`, ({ dirty }) => dirty);
  const waiting = useRef(asked);
  const follow = useEffectEvent((newest: KnowledgePage) => {
    if (waiting.current && newest.canEdit) open(draftOf(newest));
    waiting.current = false;
    if (draft?.follows && newest.version > draft.from.version) {
      setDraft(() => ({ ...draftOf(newest), follows: true }));
    }
  });
  useLayoutEffect(() => {
    if (page) follow(page);
  }, [page]);

  /** The editor may have been left, or opened again, when an answer comes. */
  const settle = ({ from }: Draft, next: (now: Draft) => Draft | null) =>
    setDraft((now) => (now?.from === from ? next(now) : now));

  const save = async (sent: Draft) => {
    if (!page) return;
    const text = textOf(sent, page);
    const place = {
      put: (text: PageText, over: Draft['from']) => api.update(page.id, editOf(text, over)),
      load: async () => (await api.page(page.id)).page,
    };
    const version = await saveOver(place, text, sent.from, sent.unanswered).catch((error) => {
      settle(sent, (now) =>
        isConflict(error)
          ? { ...now, conflict: reasonOf(error) }
          : { ...now, unanswered: [...now.unanswered, text] },
      );
      if (!isConflict(error)) throw error;
    });
    if (!version) return;
    const made = { ...text, version };
    // What was typed during the save is now a change to the version that the save has made.
    settle(sent, (now) =>
      sameText(now, sent) ? null : { ...now, from: made, conflict: undefined, unanswered: [] },
    );
    const updated = { ...made, updatedAt: new Date().toISOString(), updatedBy: workspaceNow().me.id };
    change((now) => (now.page.version < made.version ? { ...now, page: { ...now.page, ...updated } } : now));
    reload();
    refresh();
  };

  return {
    draft,
    busy,
    /** The editor opened with what was typed before. */
    resumed,
    edit: () => page && open(draftOf(page)),
    leave: () => setDraft(() => null),
    type: (fields: Partial<Fields>) =>
      setDraft((now) => now && { ...now, ...fields, dirty: true, follows: false }),
    save: () => run(async () => draft && save(draft)),
    /** Drops what was typed, and begins again with the page as others have saved it. */
    startOver: () => {
      if (page) setDraft(() => ({ ...draftOf(page), follows: true }));
      reload();
    },
  };
}

/** What a draft would save as the page's text. */
function textOf({ title, tags, body, from }: Draft, { kind }: KnowledgePage): PageText {
  return { title: kind === 'bio' ? from.title : title.trim(), tags: parseTags(tags), body };
}

function editOf({ title, ...text }: PageText, over: Draft['from']): PageEdit {
  return { ...text, ...(title !== over.title && { title }), baseVersion: over.version };
}

function sameText(one: Fields, other: Fields): boolean {
  return one.title === other.title && one.tags === other.tags && one.body === other.body;
}
