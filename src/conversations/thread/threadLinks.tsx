import { Text, View } from 'react-native';
import type { PublicLink } from '#/core/records/files';
import { plural } from '#/core/text/format';
import { expiryLine } from '#/files/publicLinks';
import { useFileShareApi } from '#/files/shareApi';
import { askAlert } from '#/platform/alert';
import { copyText } from '#/platform/clipboard';
import { Button, type ButtonSize } from '#/ui/controls/button';
import { Label } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';

/** The thread's links that work. */
export function ThreadLinks({ links, onRevoked }: { links: PublicLink[]; onRevoked: () => void }) {
  const active = links.filter(({ status }) => status === 'active');
  if (active.length === 0) return null;
  return (
    <View>
      <Label>Links to this thread</Label>
      <View style={{ gap: 8 }}>
        {active.map((link) => (
          <LinkCard key={link.id} link={link} onRevoked={onRevoked} />
        ))}
      </View>
    </View>
  );
}

function LinkCard({ link, onRevoked }: { link: PublicLink; onRevoked: () => void }) {
  const styles = useStyles();
  const toast = useToast();
  const api = useFileShareApi();

  const revoke = async () => {
    try {
      await api.revoke(link.id);
      toast.show('Link revoked');
      onRevoked();
    } catch (error) {
      toast.fail(error);
    }
  };
  const ask = () =>
    askAlert({
      title: 'Revoke this link?',
      message: 'It stops working at once for everyone who has it.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Revoke', style: 'destructive', onPress: revoke },
      ],
    });

  return (
    <View style={styles.card}>
      <Text style={styles.line}>
        {expiryLine(link.expiresAt)} · {plural(link.views, 'view')}
        {link.paused && ' · paused: public links are off'}
      </Text>
      <View style={styles.buttons}>
        {link.url && <CopyLink url={link.url} size="sm" label="Copy" />}
        {link.canManage && (
          <Button size="sm" variant="ghost" onPress={ask}>
            Revoke
          </Button>
        )}
      </View>
    </View>
  );
}

export function CopyLink({ url, size, label }: { url: string; size?: ButtonSize; label: string }) {
  const toast = useToast();
  const copy = () =>
    copyText(url).then(
      () => toast.show('Link copied'),
      (error) => toast.fail(error),
    );
  return (
    <Button variant="secondary" size={size} icon="copy" onPress={copy}>
      {label}
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    gap: 10,
    padding: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  line: { ...type.small, color: c.textBody },
  buttons: { flexDirection: 'row', gap: 8 },
}));
