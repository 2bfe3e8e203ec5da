export interface ToolSurroundings {
  /** The workspace's file storage is set up. */
  files: boolean;
  web: boolean;
  sessionAccess: boolean;
  /** The first name of the agent's owner, or null when that is the viewer. */
  owner: string | null;
}

export interface UnmetNeed {
  text: string;
  /** The viewer can turn on what is missing, right beside the tool. */
  offer?: boolean;
}

/**
 * What a tool lacks to work, or null when nothing is known to be missing. Most needs depend on who asks the
 * agent and for what: only a run can tell.
 */
export function unmetNeed(
  need: string,
  { files, web, sessionAccess, owner }: ToolSurroundings,
): UnmetNeed | null {
  switch (need) {
    case 'storage':
      return files ? null : { text: "Needs file storage, which isn't set up" };
    case 'web':
      return web ? null : { text: 'Needs web access, which is off' };
    case 'session_access':
      if (sessionAccess) return null;
      return owner
        ? { text: `Needs session access, which only ${owner} can turn on` }
        : { text: 'Needs session access', offer: true };
    default:
      return null;
  }
}
