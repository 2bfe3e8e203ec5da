import type { Clip } from './messages';

export type FileCategory =
  | 'image'
  | 'pdf'
  | 'document'
  | 'spreadsheet'
  | 'presentation'
  | 'video'
  | 'audio'
  | 'code'
  | 'archive'
  | 'other';

export interface WorkspaceFile {
  id: string;
  name: string;
  /** Bytes. */
  size: number;
  /** May be empty. */
  contentType: string;
  createdAt: string;
  uploadedBy: string;
  roomId: string;
  /** Null while the upload is under way. */
  messageId: string | null;
  threadRootId: string | null;
  url: string;
  thumbnailUrl?: string;
  /** When the user last opened it. */
  viewedAt: string | null;
  clip?: Pick<Clip, 'kind' | 'transcript'> | null;
  comments?: number;
  version?: number;
  /** How many public links to it work. */
  publicLinks?: number;
  canShare: boolean;
  canDelete: boolean;
}

export interface FilePage {
  files: WorkspaceFile[];
  /** The cursor of the next page. */
  next?: string | null;
  categories?: Partial<Record<FileCategory, number>>;
  /** `all`: how many files the user can open. */
  counts?: { all: number };
}

export interface FilePreview {
  text: string;
  truncated: boolean;
}

export interface FileComment {
  id: string;
  authorId: string;
  createdAt: string;
  /** The file's version that it is about. */
  version: number;
  body: string;
  canDelete: boolean;
}

export interface FileVersions {
  current: number;
  canAddVersion: boolean;
  versions: FileVersion[];
  events: FileEvent[];
}

export interface FileVersion {
  number: number;
  current: boolean;
  /** Hidden, and can be brought back unless `purged`. */
  deleted: boolean;
  purged?: { by?: string; reason: string };
  source: 'original' | 'upload' | 'agent' | 'restore';
  restoredFrom?: number;
  createdBy?: string;
  createdAt: string;
  size: number;
  note: string;
  url?: string;
  canRestore: boolean;
  canDelete: boolean;
  canUndelete: boolean;
}

export interface FileEvent {
  id: string;
  /** Such as "version_added" or "link_revoked". */
  kind: string;
  actorId?: string;
  version?: number;
  reason?: string;
  at: string;
}

/** An address that anyone can open, to a snapshot of one version of a file or of a thread. */
export interface PublicLink {
  id: string;
  fileId?: string;
  name: string;
  version: number;
  size: number | null;
  /** "pending": an agent asked for it, and nobody decided yet. */
  status: 'active' | 'pending' | 'declined' | 'revoked' | 'expired';
  /** The workspace has public links switched off; the link keeps its status. */
  paused: boolean;
  /** Empty: no end. */
  expiresAt: string | null;
  requestedDays?: number;
  requestedByAgent?: string;
  requestReason?: string;
  allowDownload: boolean;
  views: number;
  url?: string;
  canManage: boolean;
  canDecide: boolean;
  decidedBy?: string;
  revokedBy?: string;
  createdAt: string;
}

/** What a public link to a thread would show. */
export interface ThreadSharePreview {
  title: string;
  /** The thread lies in a private place. */
  private: boolean;
  lastMessageId: string;
  /** How many system lines and cards are left out. */
  omitted: number;
  messages: SharedMessage[];
}

export interface SharedMessage {
  at: string;
  author: string;
  /** Written by an agent. */
  agent: boolean;
  body: string;
  /** The options' texts. */
  poll?: string[];
  /** A file without an id can't be included. */
  files: { id?: string; name: string; size: number }[];
}
