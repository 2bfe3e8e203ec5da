export interface GithubSettings {
  /** Set once the workspace's GitHub App is connected. */
  verifiedAt?: string | null;
  botLogin?: string | null;
  appId?: string | number | null;
  installations?: { account: string }[] | null;
  /** Set once people can sign in with GitHub. */
  signIn?: unknown;
}

/** Whose GitHub login is whose. */
export interface GithubLink {
  memberId: string;
  login: string;
  status: 'claimed' | 'confirmed';
  confirmedBy?: string | null;
  signedInAt?: string | null;
  /** The buttons on GitHub messages act as this member, else as the workspace's app. */
  actsAsSelf: boolean;
}

/** What a room can hear of a repository. */
export const GITHUB_FEATURES = [
  'issues',
  'pulls',
  'commits',
  'releases',
  'deployments',
  'reviews',
  'comments',
  'branches',
  'workflows',
] as const;

export type GithubFeature = (typeof GITHUB_FEATURES)[number];

export type WorkflowMode = 'all' | 'changes' | 'failures';

export type WorkflowEvent =
  'push' | 'pull_request' | 'schedule' | 'workflow_dispatch' | 'release' | 'merge_group';

/** A room's follow of a repository. Settings that the server doesn't offer are missing. */
export interface GithubSubscription {
  id: string;
  /** "owner/name". */
  repository: string;
  features: GithubFeature[];
  /** Names or patterns; null: the default branch. */
  branches: string[] | null;
  /** A label with a leading "-" leaves out what carries it. */
  labels: string[];
  skipDrafts?: boolean;
  /** Only what people do who linked their GitHub login. */
  onlyMembers?: boolean;
  skipBots?: boolean;
  workflowMode?: WorkflowMode;
  workflowNames?: string[];
  workflowEvents?: WorkflowEvent[];
  /** Failed runs show the end of their log. */
  workflowLogs?: boolean;
}
