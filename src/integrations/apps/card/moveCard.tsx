/*
 * Shows a request to move or archive an app, and lets the member who made it confirm or cancel.
 * The words come from the request's kind and status, and AppFrame draws them. A press goes through
 * useDeciding, which sends the answer, shows a toast and then refreshes the list of apps. Nothing
 * here changes the request itself, so the buttons stay until the message brings another status.
 */
import { Text, View } from 'react-native';
import type { AppMoveRequest, MessageAppCard, MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useApp, useAppsApi } from '../apps';
import { authorOf } from './author';
import { useDeciding } from './deciding';
import { AppFrame } from './frame';
import { moveStanding, moveText } from './moveWords';

interface MoveCardProps {
  message: MessageRecord;
  app: MessageAppCard;
  move: AppMoveRequest;
}

/** Somebody had an agent ask to move an app or to archive it, and confirms it here. */
export function MoveCard({ message, app, move }: MoveCardProps) {
  const styles = useStyles();
  const api = useAppsApi();
  // Only the refresh is needed: the card is drawn from the message, so it doesn't depend on
  // finding the app in the member's list.
  const { refresh } = useApp(app.appId);
  const { busy, decide } = useDeciding(message, refresh);
  // An undefined requester stands for the reader: it brings out the buttons and makes the chip say
  // "Waiting for you".
  const { author, requester } = useWorkspaceValue((workspace) => ({
    author: authorOf(workspace, message),
    requester: move.requesterId === workspace.me.id ? undefined : workspace.displayName(move.requesterId),
  }));

  const { appName } = app;
  const moves = move.kind === 'move';
  const mine = move.status === 'open' && requester === undefined;
  // The toast after a successful confirmation; cancelling has its own words.
  const done = moves ? `${appName} moved to ${move.toLabel}` : `${appName} is archived`;
  return (
    <AppFrame
      app={app}
      sub={`${author} asks to ${moves ? 'move' : 'archive'} it`}
      standing={moveStanding(move, requester)}
      mine={mine}
    >
      <Text style={styles.text}>{moveText(appName, move)}</Text>
      {move.why ? <Text style={styles.why}>{`“${move.why}”`}</Text> : null}
      {mine && (
        <View style={styles.buttons}>
          <Button
            size="sm"
            busy={busy}
            onPress={() => decide(() => api.decideMove(move.requestId, 'confirm'), done)}
          >
            {moves ? 'Move' : 'Archive it'}
          </Button>
          <Button
            size="sm"
            variant="ghost"
            disabled={busy}
            onPress={() => decide(() => api.decideMove(move.requestId, 'cancel'), 'Cancelled')}
          >
            Cancel
          </Button>
        </View>
      )}
    </AppFrame>
  );
}

const useStyles = createStyles((c) => ({
  text: { ...type.body, color: c.textBody },
  why: { ...type.body, color: c.textMuted },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}));
