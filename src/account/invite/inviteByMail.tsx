import { useState } from 'react';
import { View } from 'react-native';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { useToast } from '#/ui/toast';
import { addressesIn, invitesSent } from './invitations';

/** Has the server send the code to whoever is named. */
export function InviteByMail() {
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const [typed, setTyped] = useState('');
  const { busy, run } = useBusy();

  const send = async () => {
    toast.show(invitesSent(await workspaceNow().api.sendInvites(addressesIn(typed))));
    setTyped('');
  };

  return (
    <View>
      <Label>Email an invite</Label>
      <Input
        value={typed}
        onChangeText={setTyped}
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
        disabled={!typed.includes('@')}
        onPress={() => run(send, "Couldn't send them.")}
        style={{ marginTop: 10 }}
      >
        Send invites
      </Button>
    </View>
  );
}
