/*
 * Opens one workspace for a signed-in member and hands its source to everything below through
 * context. The outer component renders nothing until both member and workspace are known; its key
 * then decides when the inner one is mounted anew, with a freshly opened workspace.
 */
import { type ReactNode, useEffect, useState } from 'react';
import type { Me, Member, Workspace } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import type { Account } from '#/core/session/accounts';
import { WorkspaceSourceContext } from './context';
import { openWorkspace } from './workspace';

interface WorkspaceProviderProps {
  api: Api;
  account: Account;
  me: Me;
  children: ReactNode;
}

/** Holds the active workspace for everything below it. Another workspace or another person starts anew. */
export function WorkspaceProvider({ me, ...props }: WorkspaceProviderProps) {
  const { member, workspace } = me;
  if (!member || !workspace) return null;
  const { server, token } = props.account;
  return (
    <LiveWorkspace
      key={[server, workspace.id, member.id, token].join('|')}
      {...props}
      me={{ ...me, member, workspace }}
    />
  );
}

interface LiveWorkspaceProps extends WorkspaceProviderProps {
  me: Me & { member: Member; workspace: Workspace };
}

function LiveWorkspace({ api, account, me, children }: LiveWorkspaceProps) {
  // The first result is kept for the whole mount, so a later `api` is not taken up. A changed
  // account or user reaches the workspace through `updateSession` instead.
  const [workspace] = useState(() => openWorkspace(api, account, me));
  useEffect(() => workspace.start(), [workspace]);
  useEffect(() => workspace.updateSession(account, me.user), [workspace, account, me.user]);
  return <WorkspaceSourceContext value={workspace.source}>{children}</WorkspaceSourceContext>;
}
