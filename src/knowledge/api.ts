/*
 * Builds the requests for a workspace's knowledge: its pages, facts, proposals and bios.
 * `createKnowledgeApi` binds server, token and workspace once for its methods. Those that use
 * `read` pass the answer through one of the checks at the end of the module, while those that use
 * `send` name no check. The checks are constants declared below the function, which works because
 * they are looked up when a method is called, not when the module loads.
 */
import { type Check, listOf, number, orElse, recordOf, text, withId, word } from '#/core/records/check';
import type {
  Bio,
  FactReview,
  KnowledgeFact,
  KnowledgeOverview,
  KnowledgePage,
  KnowledgePageRow,
  KnowledgeSearchHit,
  PageDetail,
  PageRevision,
  Proposal,
  ReviewAction,
  RevisionText,
} from '#/core/records/knowledge';
import { callsTo, type Fields, query } from '#/core/server/calls';
import { encoded } from './text/encoded';

type EditPolicy = KnowledgePage['editPolicy'];

export interface NewPage {
  title: string;
  /** Null: everyone in the workspace. */
  roomId: string | null;
  tags: string[];
  editPolicy: EditPolicy;
}

export interface PageEdit {
  /** Left out when it stays. */
  title?: string;
  /**
   * Tags and body are sent whole with each edit, even if just one of them changed.
   */
  tags: string[];
  body: string;
  /** The version that the edit began with. */
  baseVersion: number;
}

/** Only what changes. */
export interface PageSettings {
  editPolicy?: EditPolicy;
  /**
   * Absent and null differ: an undefined key drops out of the JSON, while null is sent as a value.
   */
  ownerId?: string | null;
  roomId?: string | null;
}

export interface FactText {
  text: string;
  ownerId: string | null;
}

export interface NewReview {
  action: ReviewAction;
  /**
   * Asked for with every action, not just with an update.
   */
  evidence: string;
  /** What the fact says from now on, for an update. */
  text?: string;
}

export interface BioText extends Pick<Bio, 'responsibilities' | 'goals' | 'more'> {
  /** Left out for a bio that was never written. */
  baseVersion?: number;
}

export type KnowledgeApi = ReturnType<typeof createKnowledgeApi>;

/** The knowledge calls of one account and workspace. */
export function createKnowledgeApi(server: string, token: string | null, workspaceId: string | null) {
  const { read, send } = callsTo(server, token, workspaceId);
  // Keeps an id within one path segment: 'p?' in 'pages' gives '/api/knowledge/pages/p%3F'.
  // Callers pass ids as they are, since one encoded beforehand would be encoded twice.
  const at = (folder: string, id: string) => `/api/knowledge/${folder}/${encoded(id)}`;
  return {
    overview: () => read(asOverview, 'GET', '/api/knowledge'),
    // `query` brings the question mark along: 'a & b' becomes '?q=a+%26+b&limit=20'.
    search: (q: string, limit = 20) => read(asResults, 'GET', `/api/knowledge/search${query({ q, limit })}`),
    settings: (body: Fields) => send('PUT', '/api/knowledge/settings', body),

    page: (id: string) => read(asDetail, 'GET', at('pages', id)),
    // Checked for the page alone. Whoever needs its proposals and entries too has to call `page`
    // with the id found here.
    bySlug: (slug: string) => read(asPageAnswer, 'GET', at('slugs', slug)),
    create: (body: NewPage) => read(asPageAnswer, 'POST', '/api/knowledge/pages', body),
    /** Fails with status 409 when the page has moved on from `baseVersion`. */
    update: (id: string, body: PageEdit) => send('PATCH', at('pages', id), body),
    pageSettings: (id: string, body: PageSettings) => send('PUT', `${at('pages', id)}/settings`, body),
    remove: (id: string) => send('DELETE', at('pages', id)),

    history: (id: string) => read(asHistory, 'GET', `${at('pages', id)}/history`),
    revision: (id: string, version: number) =>
      read(asRevisionText, 'GET', `${at('pages', id)}/history/${version}`),
    restore: (id: string, version: number) => send('POST', `${at('pages', id)}/restore`, { version }),

    // A new entry is addressed by its page. The three calls after this one take the id of the
    // entry itself.
    addEntry: (pageId: string, body: FactText) => send('POST', `${at('pages', pageId)}/entries`, body),
    editEntry: (id: string, body: FactText) => send('PATCH', at('entries', id), body),
    review: (id: string, body: NewReview) => send('POST', `${at('entries', id)}/review`, body),
    reviews: (id: string) => read(asReviews, 'GET', `${at('entries', id)}/reviews`),

    bio: (memberId: string) => read(asBio, 'GET', at('bios', memberId)),
    saveBio: (memberId: string, body: BioText) => send('PUT', at('bios', memberId), body),

    /** When the person who decides sends a text of their own, the page gets that one. */
    approve: (id: string, body: { title?: string; body?: string } = {}) =>
      read(asDecided, 'POST', `${at('proposals', id)}/approve`, body),
    // An empty note is still sent, as {"note":""}.
    reject: (id: string, note = '') => send('POST', `${at('proposals', id)}/reject`, { note }),
  };
}

/**
 * For texts that may be blank on screen. Fields with plain `text`, such as the ids, get no
 * fallback.
 */
const name = orElse(text, '');
const tags = orElse(listOf(text), []);

/**
 * The short form of a page for lists and search hits, without `body` and `version`. The counts
 * fall back to 0, so a row without them reads as having nothing due or pending.
 */
const asRow: Check<KnowledgePageRow> = recordOf<KnowledgePageRow>({
  id: text,
  kind: word,
  slug: name,
  title: name,
  tags,
  excerpt: name,
  dueEntries: orElse(number, 0),
  pendingProposals: orElse(number, 0),
});
/**
 * `version` has no fallback on purpose of the conflict check: an edit sends it back as
 * `baseVersion`, and a made-up number there would tell the server of a version that the person
 * never saw.
 */
const asPage: Check<KnowledgePage> = recordOf<KnowledgePage>({
  id: text,
  kind: word,
  slug: name,
  title: name,
  tags,
  body: name,
  version: number,
});
const asProposal: Check<Proposal> = recordOf<Proposal>({ id: text, title: name, body: name });
const asFact: Check<KnowledgeFact> = recordOf<KnowledgeFact>({ id: text, text: name, evidence: name });
const asRevision: Check<PageRevision> = recordOf<PageRevision>({ version: number });
const asRevisionText: Check<RevisionText> = recordOf<RevisionText>({ title: name });

/**
 * The index and the pages have to be there. Proposals and counts fall back to none, so their
 * absence doesn't cost the reader the overview.
 */
const asOverview: Check<KnowledgeOverview> = recordOf<KnowledgeOverview>({
  index: asRow,
  pages: listOf(asRow),
  proposals: orElse(listOf(asProposal), []),
  needsYou: orElse(number, 0),
  dueForYou: orElse(number, 0),
});
/**
 * A page without proposals or entries is fine, but not an answer without the page.
 */
const asDetail = recordOf<PageDetail>({
  page: asPage,
  proposals: orElse(listOf(asProposal), []),
  entries: orElse(listOf(asFact), []),
});
const asPageAnswer = recordOf<{ page: KnowledgePage }>({ page: asPage });
const asResults = recordOf<{ results: KnowledgeSearchHit[] }>({
  results: listOf(recordOf<KnowledgeSearchHit>({ page: asRow, snippet: name })),
});
const asHistory = recordOf<{ revisions: PageRevision[] }>({ revisions: listOf(asRevision) });
const asReviews = recordOf<{ reviews: FactReview[] }>({ reviews: listOf(withId<FactReview>) });
/**
 * Missing texts turn into blanks, so a bio with none of them still passes.
 */
const asBio = recordOf<Bio>({ responsibilities: name, goals: name, more: name });
const asDecided = recordOf<{ pageId: string }>({ pageId: text });
