/*
 * Leads an owner through connecting a service, opening each part when the one before is done:
 * first a URL, then the signing secret, and posting and buttons once the server calls the source
 * `ready`. What shows follows from `source` and from `freshUrl`, the whole address that is held
 * only after it was made here. The calls to the server share one `useSource`, so one busy flag
 * holds back the controls of all these parts.
 */
import { Text, View } from 'react-native';
import { FEED_NAME, type FeedSource } from '#/core/records/feeds';
import { copyText } from '#/platform/clipboard';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { PostInRooms } from '../postInRooms';
import { MessageButtons } from './messageButtons';
import { SecretField } from './secretField';
import { FEED_SETUP } from './setup';
import { useSource } from './useSource';

interface SourceSetupProps {
  source: FeedSource;
  onChange: (source: FeedSource) => void;
}

/** What an owner sets up: where a service sends news, the secret that proves who sent it, and its buttons. */
export function SourceSetup({ source, onChange }: SourceSetupProps) {
  const styles = useStyles();
  // Made once and handed on to MessageButtons. A second `useSource` there would have a busy flag
  // and a fresh URL of its own.
  const care = useSource(source, onChange);
  const { busy, freshUrl } = care;
  // `reachable` is compared with true below, so anything else brings the warning.
  const { service, ready, enabled, lastError, reachable, urlHint, secretSet } = source;
  const name = FEED_NAME[service];
  // A URL counts as made when we hold the whole of it or the server gives its ending. With
  // neither, the secret field, New URL and Remove stay away. The setup steps come back with a
  // fresh URL even when a secret is saved, since the new address still has to be pasted at the
  // service.
  const hasUrl = Boolean(freshUrl || urlHint);
  return (
    <>
      {lastError && (
        <Note tone="warn" icon="triangle-alert">{`The last delivery was turned away: ${lastError}`}</Note>
      )}
      {reachable !== true && (
        <Note tone="warn" icon="wifi-off">
          {`${name} can't reach this server, so its events won't arrive. Give the server a public address (PUBLIC_URL) for rooms to hear from ${name}.`}
        </Note>
      )}

      {freshUrl && <FreshUrl url={freshUrl} />}
      {!freshUrl && urlHint && <Text style={styles.text}>{`URL ending …${urlHint}`}</Text>}
      {!hasUrl && (
        <>
          <Text style={styles.text}>{`Make a URL for ${name} to send its events to.`}</Text>
          <Button icon="link" busy={busy} onPress={care.makeUrl}>
            Make the URL
          </Button>
        </>
      )}
      {hasUrl && (
        <>
          {(freshUrl || !secretSet) && <Text style={styles.text}>{FEED_SETUP[service]}</Text>}
          <SecretField
            label={`${name} signing secret`}
            placeholder={secretSet ? 'Replace the signing secret' : 'Signing secret'}
            busy={busy}
            onSave={care.saveSecret}
          />
        </>
      )}

      {ready && (
        <>
          <PostInRooms
            name={name}
            detail="Off, nothing is posted; rooms keep following."
            on={enabled}
            disabled={busy}
            onChange={care.setEnabled}
          />
          <MessageButtons source={source} care={care} />
        </>
      )}
      {hasUrl && (
        <View style={styles.buttons}>
          <Button size="sm" variant="secondary" disabled={busy} onPress={care.askForNewUrl}>
            New URL
          </Button>
          <Button
            size="sm"
            variant="ghost"
            disabled={busy}
            accessibilityLabel={`Remove ${name}`}
            onPress={care.askToRemove}
          >
            Remove
          </Button>
        </View>
      )}
    </>
  );
}

/**
 * Stands only as long as `useSource` holds the whole URL. The text can be selected too, as a
 * second way to take it along.
 */
function FreshUrl({ url }: { url: string }) {
  const styles = useStyles();
  const toast = useToast();
  // A `run` apart from the one in `useSource`, because copying makes no call to the server.
  const { run } = useBusy();
  const copy = async () => {
    // Awaited, so that the toast doesn't claim a copy that failed.
    await copyText(url);
    toast.show('URL copied');
  };
  return (
    <View style={styles.fresh}>
      <Text style={styles.once}>The webhook URL: copy it now, it isn't shown again</Text>
      <Text selectable style={styles.url}>
        {url}
      </Text>
      <Button size="sm" variant="secondary" icon="copy" onPress={() => run(copy)}>
        Copy
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  text: { ...type.small, color: c.textMuted },
  buttons: { flexDirection: 'row', gap: 8 },
  fresh: { gap: 10, padding: 14, borderWidth: 1, borderRadius: 14, borderColor: c.lineStrong },
  once: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, fontWeight: '600', color: c.textStrong },
  url: { ...type.code, color: c.textBody },
}));
