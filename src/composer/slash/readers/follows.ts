import type { GithubFeature, WorkflowMode } from '#/core/records/github';

/** Without its action this is what the server is sent, so filters that weren't typed are missing. */
export interface GithubFollow {
  action: 'subscribe' | 'unsubscribe';
  /** "owner/repo", or "*" for every one that the room follows. */
  repository: string;
  features: GithubFeature[];
  /** Null: the default branch. */
  branches?: string[] | null;
  labels?: string[];
  workflowMode?: WorkflowMode;
  workflowNames?: string[];
  workflowEvents?: string[];
  skipDrafts?: boolean;
  onlyMembers?: boolean;
  skipBots?: boolean;
}

export type GithubArgs = { action: 'help' | 'list' } | GithubFollow;

export type FeedArgs =
  | { action: 'help' | 'list' }
  | {
      action: 'subscribe' | 'unsubscribe';
      /** "*": everything of the service. */
      scope: string;
      /** Empty: all that the service has. */
      features: string[];
    };
