import { useEffectEvent, useLayoutEffect } from 'react';
import type { Loaded } from '#/core/loaded';
import type { Bio } from '#/core/records/knowledge';
import { isConflict } from '#/core/server/request';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import { useKnowledgeApi } from '../knowledge';
import { useKeptDraft } from '../text/keptDraft';
import { saveOver } from '../text/saveOver';
import { SECTIONS, type Texts, textsOf } from './sections';

export interface BioDraft extends Texts {
  /** The texts before the changes. */
  from: Texts;
  /** The version that it goes on from; 0 for a bio that was never written. */
  version: number;
  /** What was sent and got no answer. */
  unanswered: readonly Texts[];
  /** The server refused it because of a newer version, which the next save replaces, now knowingly. */
  refused?: boolean;
}

/** A person's bio being edited. Nothing that is loaded meanwhile touches the text. */
export function useBioDraft(
  memberId: string,
  { value: bio, reload, change }: Loaded<Bio>,
  onSaved: () => void,
) {
  const api = useKnowledgeApi();
  const toast = useToast();
  const { busy, run } = useBusy();
  const { draft, change: setDraft, open, resumed } = useKeptDraft<BioDraft>(`bio:${memberId}`, isTyped);
  const newest = bio?.page?.version ?? 0;
  const goOn = useEffectEvent((version: number) =>
    setDraft((now) => (now?.refused && version > now.version ? { ...now, version, refused: false } : now)),
  );
  useLayoutEffect(() => {
    if (draft?.refused) goOn(newest);
  }, [draft?.refused, newest]);

  const save = async (sent: BioDraft) => {
    const { from, version } = sent;
    /** The editor may have been left, or opened again, when the answer comes. */
    const settle = (next: (now: BioDraft) => BioDraft | null) =>
      setDraft((now) => (now?.from === from ? next(now) : now));

    const texts = textsOf(sent);
    const place = {
      put: (texts: Texts, over: { version: number }) =>
        api.saveBio(memberId, { ...texts, baseVersion: over.version || undefined }),
      load: async () => {
        const held = await api.bio(memberId);
        return { ...textsOf(held), version: held.page?.version ?? 0 };
      },
    };
    let next: number;
    try {
      next = await saveOver(place, texts, { ...from, version }, sent.unanswered);
    } catch (error) {
      if (!isConflict(error)) {
        settle((now) => ({ ...now, unanswered: [...now.unanswered, texts] }));
        throw error;
      }
      toast.fail(error);
      settle((now) => ({ ...now, refused: true }));
      await reload();
      return;
    }

    // What was typed during the save is now a change to the version that the save has made.
    settle((now) => (sameTexts(now, texts) ? null : { ...now, from: texts, version: next, unanswered: [] }));
    change((now) => {
      if ((now.page?.version ?? 0) >= next) return now;
      return { ...now, ...texts, ...(now.page && { page: { ...now.page, version: next } }) };
    });
    reload();
    onSaved();
  };

  return {
    draft,
    /** Undefined while nothing is edited. */
    dirty: draft ? isTyped(draft) : undefined,
    busy,
    resumed,
    edit: () => bio && open(draftOf(bio)),
    startOver: () => bio && setDraft(() => draftOf(bio)),
    type: (texts: Partial<Texts>) => setDraft((now) => now && { ...now, ...texts }),
    leave: () => setDraft(() => null),
    save: () => run(async () => draft && save(draft)),
  };
}

function draftOf(bio: Bio): BioDraft {
  const from = textsOf(bio);
  return { ...from, from, version: bio.page?.version ?? 0, unanswered: [] };
}

const isTyped = (draft: BioDraft) => !sameTexts(draft, draft.from);

function sameTexts(one: Texts, other: Texts): boolean {
  return SECTIONS.every(({ key }) => one[key] === other[key]);
}
