/*
 * Offers the button that opens an app and, to the member who decides, Publish and Decline with a
 * choice for next time. That choice is held for the message, under a key apart from the one for
 * the running decision, and is sent only with Publish. Both answers go through useDeciding, which
 * reports the result.
 */
import { View } from 'react-native';
import { heldOf, useHeld } from '#/content/blocks/held';
import type { MessageAppCard, MessageRecord } from '#/core/records/messages';
import { query } from '#/core/server/calls';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Choice } from '#/ui/controls/choice';
import { Label } from '#/ui/controls/text';
import { openScreen } from '#/ui/navigation';
import type { PublishingAlone } from '../api';
import { useAppsApi } from '../apps';
import { useDeciding } from './deciding';

interface WaysProps {
  message: MessageRecord;
  app: MessageAppCard;
  /** Whether the member decides about the version. */
  mine: boolean;
  /**
   * Runs after a decision has gone through, not after one that failed.
   */
  refresh: () => void;
}

/** The ways into an app that the member can open, and the decision about it. */
export function Ways({ message, app, mine, refresh }: WaysProps) {
  const api = useAppsApi();
  const { busy, decide } = useDeciding(message, refresh);
  // Starts at null, "Ask me every time", so the agent gets no leave to publish alone unless the
  // member picks it.
  const [alone, setAlone] = useHeld<PublishingAlone>(heldOf(message), 'app publishing alone', null);
  // The fallback keeps the labels readable: "Let it publish for 24 hours".
  const agent = useWorkspaceValue(({ member }) => member(message.authorMemberId)?.displayName ?? 'it');
  const { card, status, requestId, appName } = app;

  // Without a request id, a press does nothing.
  const publish = () =>
    requestId && decide(() => api.decide(requestId, 'publish', alone), `${appName} is published`);
  const decline = () => requestId && decide(() => api.decide(requestId, 'decline'), 'Declined');
  const choices: [PublishingAlone, string][] = [
    [null, 'Ask me every time'],
    ['24h', `Let ${agent} publish for 24 hours`],
    ['always', `Let ${agent} publish until I stop it`],
  ];
  // While an answer is on its way, Decline and the choices are disabled, so what is on screen
  // stays what was sent. Opening the app remains possible.
  return (
    <>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        <OpenButton app={app} asks={card === 'publish_request' && status === 'open'} />
        {mine && (
          <>
            <Button size="sm" busy={busy} onPress={publish}>
              Publish
            </Button>
            <Button size="sm" variant="ghost" disabled={busy} onPress={decline}>
              Decline
            </Button>
          </>
        )}
      </View>
      {mine && (
        <View role="radiogroup" aria-label="Next time">
          <Label style={{ marginTop: 2, marginBottom: 2 }}>Next time</Label>
          {choices.map(([value, label]) => (
            <Choice
              key={label}
              on={value === alone}
              label={label}
              disabled={busy}
              onPress={() => setAlone(() => value)}
              style={PLAIN}
            />
          ))}
        </View>
      )}
    </>
  );
}

/** Without the frame that a choice has on a page of its own. */
const PLAIN = {
  margin: 0,
  borderWidth: 0,
  paddingVertical: 8,
  paddingHorizontal: 2,
  backgroundColor: 'transparent',
};

function OpenButton({ app, asks }: { app: MessageAppCard; asks: boolean }) {
  // An open request and a preview card both lead to the draft. Once a request is decided, its
  // button turns into a plain "Open".
  const preview = asks || app.card === 'preview';
  // Only an open request names a version, so that the member looks at the one they are asked
  // about.
  const version = asks && app.versionId ? app.versionId : undefined;
  const open = () =>
    openScreen(`/apps/${encodeURIComponent(app.appId)}${query({ draft: preview, version })}`);
  return (
    <Button size="sm" variant="secondary" icon={preview ? 'eye' : 'layout-dashboard'} onPress={open}>
      {asks ? 'Preview' : preview ? 'Open the preview' : 'Open'}
    </Button>
  );
}
