/*
 * Draws one public link with its version, status, lifetime and views, and the actions that still
 * apply to it. Address and buttons appear only while the link is active; in any other state the
 * card is a faded record. Renewing and revoking each ask the server and hand the link it returns
 * to `onChanged`, so the parent's list stays the one source of what is drawn.
 */
import { Text, View } from 'react-native';
import type { PublicLink } from '#/core/records/files';
import { plural } from '#/core/text/format';
import { useNow } from '#/core/today';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { expiryLine, linkStatusWords } from '../publicLinks';
import { useFileShareApi } from '../shareApi';
import { Address, CopyLink } from './address';
import { RevokeButton } from './revokeButton';

interface LinkCardProps {
  link: PublicLink;
  /**
   * Gets the whole link as the server returned it, after a new address as well as after revoking.
   * The parent finds the old one by its id.
   */
  onChanged: (link: PublicLink) => void;
}

export function LinkCard({ link, onChanged }: LinkCardProps) {
  const styles = useStyles();
  // Taken from a hook so that the words about the remaining time can be drawn again as time
  // passes.
  const now = useNow();
  const { version, status, allowDownload, views, canManage } = link;
  // An active link may still come without an address. Then the copy button is missing, and someone
  // who can't manage the link either gets no row of buttons at all.
  const active = status === 'active';
  // An address that is still on the record of an ended or pending link isn't shown or offered for
  // copying.
  const url = active ? link.url : undefined;
  // The term is an empty string for links that are neither active nor pending. Filtering takes it
  // out before joining, so the line doesn't begin with a stray dot.
  const facts = [termOf(link, now), `downloads ${allowDownload ? 'on' : 'off'}`, plural(views, 'view')];
  return (
    <View style={[styles.card, !active && styles.over]}>
      <Text style={styles.title}>
        Version {version} · {linkStatusWords(link)}
      </Text>
      <Text style={styles.line}>{facts.filter(Boolean).join(' · ')}</Text>
      {url && <Address url={url} />}
      {active && (url || canManage) && (
        <View style={[styles.buttons, !url && styles.plainButtons]}>
          {url && <CopyLink url={url} size="sm" label="Copy" />}
          {canManage && (
            <>
              <NewAddress link={link} onChanged={onChanged} />
              <RevokeButton link={link} onRevoked={onChanged} />
            </>
          )}
        </View>
      )}
    </View>
  );
}

/** How long it still works, or would. */
function termOf({ status, expiresAt, requestedDays }: PublicLink, now: Date): string {
  // Only an active link has a running time to tell. A pending one shows what was asked for: 30
  // requested days give "For 30 days if approved", and no request gives 7, the same value that the
  // approval sheet starts from.
  if (status === 'active') return expiryLine(expiresAt, now);
  return status === 'pending' ? `For ${requestedDays ?? 7} days if approved` : '';
}

function NewAddress({ link, onChanged }: LinkCardProps) {
  const toast = useToast();
  const api = useFileShareApi();
  const { busy, run } = useBusy();
  // The card is updated before the toast appears. If the request fails, neither happens, and the
  // old address stays on the card.
  const renew = async () => {
    onChanged(await api.regenerate(link.id));
    toast.show('It has a new address; the old one stopped');
  };
  return (
    <Button size="sm" variant="ghost" icon="refresh-cw" disabled={busy} onPress={() => run(renew)}>
      New address
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    gap: 8,
    padding: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  over: { opacity: 0.75 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  line: { ...type.small, color: c.textMuted },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  // Their words stand in line with the text above.
  plainButtons: { marginLeft: -14 },
}));
