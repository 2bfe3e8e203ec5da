export interface KnowledgePage {
  id: string;
  /** "index": the workspace's one Index page. "bio": a person's. */
  kind: 'index' | 'topic' | 'bio';
  /** Its name in [[links]]. */
  slug: string;
  title: string;
  /** Without "#". */
  tags: string[];
  /** Markdown with [[wiki links]]. */
  body: string;
  version: number;
  updatedAt: string;
  updatedBy?: string | null;
  /** Who looks after it; null: the workspace's owners. */
  ownerId: string | null;
  /** Set when only this room's members see it. */
  roomId: string | null;
  /** Set when only this project's members see it. */
  projectId: string | null;
  /** On a bio page, the person. */
  memberId?: string | null;
  /** "owners": only the page's owner and the workspace's owners edit it. */
  editPolicy: 'members' | 'owners';
  canEdit: boolean;
  canManage: boolean;
}

/** A page in a list, which may come without its text. */
export interface KnowledgePageRow extends Omit<KnowledgePage, 'body'> {
  excerpt: string;
  /** How many of its facts are due for review. */
  dueEntries: number;
  pendingProposals: number;
}

export interface KnowledgeOverview {
  index: KnowledgePageRow;
  pages: KnowledgePageRow[];
  /** Those that wait for the member. */
  proposals: Proposal[];
  /** How many proposals the member is to decide. */
  needsYou: number;
  /** How many facts the member is to review. */
  dueForYou: number;
}

/** An edit or a new page that an agent or a person proposed. */
export interface Proposal {
  id: string;
  /** Null: a new page. */
  pageId: string | null;
  title: string;
  body: string;
  summary?: string;
  /** The page as it is now. */
  current?: { title: string; body: string; version: number };
  agentId?: string;
  /** Whom the agent worked for, or the person who proposed it from a message. */
  requestedBy?: string;
  sourceMessageId?: string;
  createdAt: string;
  /** The page changed after the agent read it. */
  stale: boolean;
  needsYou: boolean;
  canDecide: boolean;
}

export interface PageDetail {
  page: KnowledgePage;
  proposals: Proposal[];
  entries: KnowledgeFact[];
}

export interface KnowledgeSearchHit {
  page: KnowledgePageRow;
  /** Each match stands between « and ». */
  snippet: string;
}

/** A statement on a page that someone keeps checked. */
export interface KnowledgeFact {
  id: string;
  text: string;
  /** Who looks after it. */
  ownerId: string | null;
  review: 'due' | 'ok';
  dueAt: string;
  validatedAt: string;
  /** Null when no person has checked it yet. */
  validatedBy: string | null;
  createdAt: string;
  updatedAt: string;
  /** Given at its last check; "Added" when there was none yet. */
  evidence: string;
  context?: FactContext;
}

export interface FactContext {
  kind: 'fact' | 'decision' | 'convention' | 'rejected';
  status: 'established' | 'proposed' | 'observed';
  /** The branch of an unmerged proposal. */
  branch?: string;
  /** The repository's head now, when the fact was taken from an older commit. */
  staleHead?: string;
  repository?: string;
  commit?: string;
  paths: string[];
  source?: string;
}

export type ReviewAction = 'confirm' | 'update' | 'remove';

export interface FactReview {
  id: string;
  action: ReviewAction;
  reviewedBy: string;
  createdAt: string;
  evidence: string;
  beforeText: string;
  /** Empty unless the action is "update". */
  afterText: string;
}

/** How one version of a page came about. */
export interface PageRevision {
  version: number;
  via: 'create' | 'edit' | 'agent' | 'proposal' | 'restore';
  restoredVersion?: number;
  editedBy?: string;
  createdAt: string;
}

/** What the page said in one version. */
export interface RevisionText {
  title: string;
  body?: string;
  note?: string;
}

/** Three Markdown sections that a person wrote about their work. */
export interface Bio {
  responsibilities: string;
  goals: string;
  more: string;
  canEdit: boolean;
  /** Missing until the bio was first written. */
  page?: KnowledgePage;
}
