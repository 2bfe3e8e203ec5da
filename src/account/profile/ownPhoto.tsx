import { View } from 'react-native';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { pickSquarePicture } from '#/platform/pickers';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { PersonFace } from '#/ui/faces';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';

/** The person's face, which they can change. Each change counts at once. */
export function OwnPhoto() {
  const styles = useStyles();
  const toast = useToast();
  const me = useWorkspaceValue((workspace) => workspace.me);
  const workspaceNow = useWorkspaceNow();
  const upload = useBusy();
  const removal = useBusy();

  const change = async () => {
    const picked = await pickSquarePicture(0.85);
    if (!picked) return;
    const { uri, name, type } = picked;
    const { api, upsertMember } = workspaceNow();
    await upsertMember(api.uploadPhoto({ uri, name: name ?? 'photo.jpg', type: type ?? 'image/jpeg' }));
    toast.show('Photo updated');
  };
  const remove = () => {
    const { api, upsertMember } = workspaceNow();
    return upsertMember(api.removePhoto());
  };

  return (
    <View style={styles.photo}>
      <PersonFace member={me} size={92} />
      <View style={styles.buttons}>
        <Button
          size="sm"
          variant="secondary"
          icon="camera"
          busy={upload.busy}
          disabled={removal.busy}
          onPress={() => upload.run(change, "Couldn't upload it.")}
        >
          {me.photoUrl ? 'Change photo' : 'Add a photo'}
        </Button>
        {me.photoUrl ? (
          <Button
            size="sm"
            variant="ghost"
            disabled={upload.busy || removal.busy}
            accessibilityLabel="Remove your photo"
            onPress={() => removal.run(remove)}
          >
            Remove
          </Button>
        ) : null}
      </View>
    </View>
  );
}

const useStyles = createStyles(() => ({
  photo: { alignItems: 'center', gap: 12, paddingTop: 4 },
  buttons: { flexDirection: 'row', gap: 4 },
}));
