/*
 * Shows the workspace's picture with the buttons to replace or remove it. Both actions write to
 * the server and then reload the workspace, because the tile takes its picture from there and not
 * from what was picked.
 */
import { View } from 'react-native';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { pickSquarePicture } from '#/platform/pickers';
import { WorkspaceTile } from '#/ui/controls/avatar';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { PictureButtons } from '../pictureButtons';

/** The workspace's tile, whose picture counts for everybody at once. */
export function Logo() {
  const styles = useStyles();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { name, logoUrl } = useWorkspaceValue(({ state }) => state.workspace);
  // Where the workspace has no place for files, the picture buttons are disabled.
  const storesFiles = useWorkspaceValue(({ capabilities }) => capabilities.files);

  const change = async () => {
    const picked = await pickSquarePicture(0.9);
    // Closing the picker without a choice ends here: nothing is uploaded and no toast appears.
    if (!picked) return;
    // Asked for only now, since the picker may have been open for a while: the upload then goes
    // through the workspace as it is at this moment, not as it was when the component was drawn.
    const { api, reload } = workspaceNow();
    await api.uploadLogo({
      uri: picked.uri,
      name: picked.name ?? 'logo.png',
      type: picked.type ?? 'image/png',
    });
    // Has to follow the upload. The toast waits for it, so that "Logo updated" appears once the
    // new state has been fetched.
    await reload();
    toast.show('Logo updated');
  };
  const remove = async () => {
    const { api, reload } = workspaceNow();
    await api.removeLogo();
    await reload();
  };

  return (
    <View style={styles.logo}>
      <WorkspaceTile name={name} logoUrl={logoUrl} size={72} />
      <PictureButtons
        icon="image"
        what="logo"
        set={Boolean(logoUrl)}
        disabled={!storesFiles}
        onChange={change}
        onRemove={remove}
      />
    </View>
  );
}

const useStyles = createStyles(() => ({
  logo: { alignItems: 'center', gap: 12, paddingTop: 4 },
}));
