/*
 * Shows the person's face above the buttons for its photo. Both handlers pass the pending request
 * to `upsertMember`, and the face and the remove button follow `me` in the workspace, so no copy
 * of the photo is kept here.
 */
import { View } from 'react-native';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { pickSquarePicture } from '#/platform/pickers';
import { PersonFace } from '#/ui/faces';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { PictureButtons } from '../pictureButtons';

/** The person's face, which they can change. Each change counts at once. */
export function OwnPhoto() {
  const styles = useStyles();
  const toast = useToast();
  const me = useWorkspaceValue((workspace) => workspace.me);
  const workspaceNow = useWorkspaceNow();

  const change = async () => {
    const picked = await pickSquarePicture(0.85);
    // Nothing was picked, so there is neither an upload nor a toast.
    if (!picked) return;
    const { uri, name, type } = picked;
    // Read after the picker has closed, as the workspace may have changed while the person was
    // choosing.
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
      <PictureButtons
        icon="camera"
        what="photo"
        set={Boolean(me.photoUrl)}
        onChange={change}
        onRemove={remove}
      />
    </View>
  );
}

const useStyles = createStyles(() => ({
  photo: { alignItems: 'center', gap: 12, paddingTop: 4 },
}));
