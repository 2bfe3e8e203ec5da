/*
 * Shows the signed-in person's card, with picture, name, email, role and status, and the ways to
 * change them. Everything is read from the workspace and the person's own status, and nothing is
 * edited in place: the pencil and the button below both open the profile screen. The button adds
 * status=1 to the path, which sets its visit apart from the pencil's.
 */
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Button, IconButton } from '#/ui/controls/button';
import { Card } from '#/ui/controls/card';
import { StatusDot } from '#/ui/controls/marks';
import { openScreen } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { useOwnStatus } from '../status/ownStatus';
import { StatusLine } from '../status/statusLine';

/** Who is signed in, and how they appear to the others. */
export function Identity() {
  const styles = useStyles();
  // Email comes from the user, while name, handle, picture and role come from the member in this
  // workspace. Taking them in one go keeps them from the same moment.
  const { me, email, workspace, online } = useWorkspaceValue((now) => ({
    me: now.me,
    email: now.user.email,
    workspace: now.state.workspace.name,
    online: now.connection === 'online',
  }));
  // May be empty. The card then has no status line, and the button offers to set one instead of
  // changing it.
  const status = useOwnStatus();
  return (
    <>
      <Card pad style={styles.card}>
        <View>
          <Avatar name={me.displayName} handle={me.handle} photo={me.photoUrl} size={56} />
          <StatusDot status={online ? 'on' : 'off'} size={14} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.name}>
            {me.displayName}
          </Text>
          <Text numberOfLines={2} style={styles.place}>
            {email} · {me.role} of {workspace}
          </Text>
          {status && <StatusLine status={status} />}
        </View>
        <IconButton icon="pencil" label="Edit profile" onPress={() => openScreen('/profile')} />
      </Card>
      <Button
        variant="secondary"
        full
        icon="smile"
        style={styles.button}
        onPress={() => openScreen('/profile?status=1')}
      >
        {status ? 'Change your status' : 'Set a status'}
      </Button>
    </>
  );
}

/**
 * texts takes the width that the picture and the pencil leave over. A long name is therefore cut
 * off at the end of its one line and doesn't push the pencil out of the card.
 */
const useStyles = createStyles((c) => ({
  card: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  texts: { flex: 1, gap: 4 },
  name: { ...serif(24), color: c.textStrong },
  place: { ...type.meta, color: c.textFaint },
  button: { marginHorizontal: 16 },
}));
