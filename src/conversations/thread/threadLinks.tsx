/*
 * Lists a thread's active links as cards, each with its expiry, its views and the actions open to
 * this person. It loads nothing itself: the caller passes the links in and hears through
 * `onRevoked` when one has been withdrawn, so that it can fetch them again.
 */
import { Text, View } from 'react-native';
import type { PublicLink } from '#/core/records/files';
import { plural } from '#/core/text/format';
import { useNow } from '#/core/today';
import { CopyLink } from '#/files/links/address';
import { RevokeButton } from '#/files/links/revokeButton';
import { expiryLine } from '#/files/publicLinks';
import { Label } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** The thread's links that work. */
export function ThreadLinks({ links, onRevoked }: { links: PublicLink[]; onRevoked: () => void }) {
  // Filtered by status alone: a paused link that is still active stays in the list, with a remark
  // on its card. With none left, the heading goes too.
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

/**
 * Copying needs an address, which a link may lack, and revoking needs `canManage`. A card can
 * therefore have no buttons at all.
 */
function LinkCard({ link, onRevoked }: { link: PublicLink; onRevoked: () => void }) {
  const now = useNow();
  const styles = useStyles();
  return (
    <View style={styles.card}>
      <Text style={styles.line}>
        {expiryLine(link.expiresAt, now)} · {plural(link.views, 'view')}
        {link.paused && ' · paused: public links are off'}
      </Text>
      <View style={styles.buttons}>
        {link.url && <CopyLink url={link.url} size="sm" label="Copy" />}
        {link.canManage && <RevokeButton link={link} onRevoked={onRevoked} />}
      </View>
    </View>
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
