/*
 * Picks the card for the app in a message: requests to move or archive get one, everything else
 * the other. Servers without apps show none.
 */
import type { MessageRecord } from '#/core/records/messages';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { MoveCard } from './apps/card/moveCard';
import { VersionCard } from './apps/card/versionCard';

/** What an agent says about an app that it works on. */
export function AppCard({ message }: { message: MessageRecord }) {
  const hasApps = useWorkspaceValue((workspace) => serverHas(workspace, 'apps'));
  const { app } = message;
  if (!app || !hasApps) return null;
  if (app.card !== 'move_request' && app.card !== 'archive_request') {
    return <VersionCard message={message} app={app} />;
  }
  // Requests of both kinds keep their details in `move`; without it nothing is drawn.
  return app.move ? <MoveCard message={message} app={app} move={app.move} /> : null;
}
