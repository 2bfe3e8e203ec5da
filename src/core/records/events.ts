import type { ActionResult } from './blocks';
import type { ConversationUpdate } from './conversations';
import type { MessageRecord } from './messages';
import type { Run } from './runs';
import type { Todo } from './work';
import type { CustomEmoji, Gateway, Member, Workspace } from './workspace';

/** Changes that the workspace's state takes in. */
export type StateEvent =
  | { type: 'message.created'; message: MessageRecord }
  | { type: 'message.updated'; message: MessageRecord }
  | {
      type: 'message.deleted';
      messageId: string;
      roomId: string;
      parentId: string | null;
      authorMemberId?: string | null;
      createdAt: string;
    }
  | { type: 'conversation.updated'; conversation: ConversationUpdate }
  | { type: 'conversation.removed'; conversationId: string }
  | { type: 'pin.changed'; roomId: string; messageId: string; pinned: boolean }
  | { type: 'run.updated'; run: Run }
  | { type: 'member.updated'; member: Member }
  | { type: 'member.removed'; memberId: string }
  | { type: 'gateway.updated'; gateway: Gateway }
  | { type: 'gateway.removed'; gatewayId: string }
  | { type: 'workspace.updated'; workspace: Workspace };

/** Changes that the features take in by themselves, or that only say what to load again. */
export type NoticeEvent =
  | { type: 'approvals.changed' }
  | { type: 'interrupted.changed' }
  | { type: 'knowledge.held' }
  | { type: 'permissions.changed' }
  | { type: 'scheduled.changed' }
  | { type: 'emoji.updated'; emoji: CustomEmoji[] }
  | { type: 'todo.updated'; todo: Todo }
  | { type: 'todo.removed'; todoId: string }
  | { type: 'file.removed'; fileId: string }
  | { type: 'file.changed'; fileId: string; what: 'discussion' | 'versions' }
  /** The public links of a file or of a thread have changed. */
  | { type: 'links.changed'; fileId?: string; threadRootId?: string }
  | { type: 'usage.changed' }
  | { type: 'usage.notice' };

/** Sent only to clients that said they take them. */
export type AcceptedEvent =
  /** No page id: any page may have changed. */
  | { type: 'knowledge.changed'; pageId: string | null }
  | { type: 'project.changed'; projectId: string }
  | {
      type: 'conversation.typing';
      roomId: string;
      parentId: string | null;
      memberId: string;
      typing: boolean;
    }
  | {
      type: 'message_action.answer';
      messageId: string;
      roomId: string;
      relay: { id: string; name: string };
      result: ActionResult;
    };

export type AppEvent =
  | { type: 'app.changed'; appId: string }
  | { type: 'app.removed'; appId: string }
  | {
      type: 'app.records.changed';
      appId: string;
      env: string;
      entity: string;
      ids: string[];
      change: string;
    };

/** The result of a block's action that came after its request was answered. */
export interface BlockAnswerEvent {
  type: 'block.answer';
  messageId: string;
  result: ActionResult;
}

/**
 * One frame pushed by the server. A newer server may send further types: they reach the listeners of
 * ordinary events and change nothing.
 */
export type WorkspaceEvent =
  { type: 'ready' } | StateEvent | NoticeEvent | AcceptedEvent | AppEvent | BlockAnswerEvent;

/** What the client sends. */
export type ClientFrame =
  | { type: 'auth'; token: string; workspaceId: string; features: string[] }
  | { type: 'accept'; events: AcceptedEvent['type'][] }
  | { type: 'typing'; roomId: string; parentId: string | null; typing: boolean };
