import type { WorkspaceApp } from '#/core/records/integrations';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../../conversations/conversations';
import { found } from '../../http/refusal';
import { perSpace, type Space } from '../../state/space';
import { mayChange } from '../rights';

export interface AppVersion {
  id: string;
  number: number;
  /** Its page, HTML. */
  page: string;
}

type Shared = Pick<WorkspaceApp, 'id' | 'name' | 'description' | 'icon' | 'roomId' | 'pinned' | 'updatedAt'>;

export interface StoredApp extends Shared {
  /** The agent that builds it, and the person who asked for it. */
  agentId: string;
  createdBy: string;
  /** The page that the agent works on. */
  draft: string;
  /** Every version that was ever proposed, oldest first. */
  versions: AppVersion[];
  liveId: string | null;
  archivedAt: string | null;
  /** Until when the agent publishes without asking. */
  standingUntil: string | null;
}

export interface PublishRequest {
  id: string;
  appId: string;
  versionId: string;
  /** The message that shows it. */
  messageId: string;
  status: 'open' | 'published' | 'declined' | 'replaced';
}

export interface MoveRequest {
  id: string;
  appId: string;
  messageId: string;
  /** Null when the app is to be archived. */
  toRoomId: string | null;
}

export const appsOf = perSpace(() => ({
  apps: new Map<string, StoredApp>(),
  publishing: new Map<string, PublishRequest>(),
  moving: new Map<string, MoveRequest>(),
}));

export const liveOf = ({ versions, liveId }: StoredApp) => versions.find(({ id }) => id === liveId);

export function viewOf(space: Space, app: StoredApp, me: Member): WorkspaceApp {
  const { id, name, description, icon, roomId, pinned, updatedAt, draft } = app;
  const live = liveOf(app);
  const waiting = [...appsOf(space).publishing.values()].find(
    ({ appId, status }) => appId === id && status === 'open',
  );
  return {
    id,
    name,
    description,
    icon,
    roomId,
    pinned,
    updatedAt,
    ...(live && { live: { number: live.number } }),
    draftChanged: live !== undefined && live.page !== draft,
    canManage: mayChange(space, app, me),
    ...(waiting && { pendingRequestId: waiting.id }),
  };
}

/** An app for those in its conversation; for everybody else it isn't there. */
export function openable(space: Space, id: string, me: Member): StoredApp {
  const app = appsOf(space).apps.get(id);
  const open = app && !app.archivedAt && isAt(space, app.roomId, me);
  return found(open ? app : null, "You can't open this app, or it was archived or deleted.");
}

/** Tells those who can open an app that it isn't as it was. */
export function appChanged(space: Space, app: StoredApp): void {
  app.updatedAt = space.now();
  space.push({ type: 'app.changed', appId: app.id }, peopleOf(space, app.roomId));
}

export function peopleOf(space: Space, roomId: string): string[] {
  return space.conversations.get(roomId)?.record.memberIds ?? [];
}
