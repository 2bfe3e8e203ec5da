/*
 * Asks in an alert before revoking a public link, then gives the parent the link as the server
 * returned it. Nothing is sent until the person chooses the destructive button.
 */
import type { PublicLink } from '#/core/records/files';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useToast } from '#/ui/toast';
import { useFileShareApi } from '../shareApi';

interface RevokeButtonProps {
  link: PublicLink;
  onRevoked: (link: PublicLink) => void;
}

export function RevokeButton({ link, onRevoked }: RevokeButtonProps) {
  const toast = useToast();
  const api = useFileShareApi();
  const { busy, run } = useBusy();

  const revoke = async () => {
    // The parent hears of it only after the server has agreed, so a failed request leaves the link
    // shown as active.
    onRevoked(await api.revoke(link.id));
    toast.show('Link revoked');
  };
  // `run` starts from the alert's button, so the button here is disabled during the request and
  // not while the question is open.
  const ask = () =>
    askAlert({
      title: 'Revoke this link?',
      message: 'It stops working at once for everyone who has it.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Revoke', style: 'destructive', onPress: () => run(revoke) },
      ],
    });

  return (
    <Button size="sm" variant="ghost" disabled={busy} onPress={ask}>
      Revoke
    </Button>
  );
}
