/*
 * Defines the choices for the file list, with the words on their chips and, for scopes, what the
 * server is asked. The filter rows draw their chips from the keys of both records, so the order
 * here is the order on screen.
 */
import type { FileCategory } from '#/core/records/files';
import type { FileFilter } from '#/core/server/api/files';
import type { IconName } from '#/ui/icon';

/**
 * A name added here without an entry in its record fails to compile.
 */
export type Scope = 'all' | 'rooms' | 'private' | 'agents' | 'mine' | 'others';
export type Sort = 'newest' | 'viewed' | 'name' | 'size';

/** Where the files come from, and how the server is asked for them. */
export const SCOPES: Record<Scope, { label: string; icon?: IconName; asks: FileFilter }> = {
  all: { label: 'All', asks: {} },
  rooms: { label: 'In rooms', asks: { scope: 'rooms' } },
  private: { label: 'Private', icon: 'lock', asks: { scope: 'private' } },
  agents: { label: 'From agents', icon: 'agent', asks: { agents: true } },
  mine: { label: 'Yours', asks: { owner: 'me' } },
  others: { label: 'Shared with you', asks: { owner: 'others' } },
};

export const SORTS: Record<Sort, string> = {
  newest: 'Newest',
  viewed: 'Recently viewed',
  name: 'Name',
  size: 'Size',
};

export interface Filters {
  scope: Scope;
  /**
   * Null means any kind.
   */
  category: FileCategory | null;
  sort: Sort;
}
