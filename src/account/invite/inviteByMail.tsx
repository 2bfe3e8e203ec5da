/*
 * Takes addresses as free text and has the server mail the invitations. The text and the busy
 * state come from useTyped, whose send runs invite with what was typed.
 */
import { View } from 'react-native';
import { useWorkspaceNow } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { useTyped } from '#/ui/form';
import { useToast } from '#/ui/toast';
import { addressesIn, invitesSent } from './invitations';

/** Has the server send the code to whoever is named. */
export function InviteByMail() {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { text, change, busy, send } = useTyped('invitations');
  // Pieces without an @ are dropped before sending. Some addresses can fail while the call
  // succeeds, and the toast then names them.
  const invite = async (typed: string) =>
    toast.show(invitesSent(await workspaceNow().api.sendInvites(addressesIn(typed))));

  // An @ anywhere is enough to enable the button, and then at least one piece survives the split,
  // because @ is no separator.
  return (
    <View>
      <Label>Email an invite</Label>
      <Input
        value={text}
        onChangeText={change}
        editable={!busy}
        placeholder="sam@your-team.com, kim@your-team.com"
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        aria-label="Email addresses"
      />
      <Button
        full
        busy={busy}
        disabled={!text.includes('@')}
        onPress={() => send(invite, "Couldn't send them.")}
        style={{ marginTop: 10 }}
      >
        Send invites
      </Button>
    </View>
  );
}
