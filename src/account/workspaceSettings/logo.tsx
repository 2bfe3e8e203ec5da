import { View } from 'react-native';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { pickSquarePicture } from '#/platform/pickers';
import { useBusy } from '#/ui/busy';
import { WorkspaceTile } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';

/** The workspace's tile, whose picture counts for everybody at once. */
export function Logo() {
  const styles = useStyles();
  const toast = useToast();
  const workspaceNow = useWorkspaceNow();
  const { name, logoUrl } = useWorkspaceValue(({ state }) => state.workspace);
  const storesFiles = useWorkspaceValue(({ capabilities }) => capabilities.files);
  const upload = useBusy();
  const removal = useBusy();

  const change = async () => {
    const picked = await pickSquarePicture(0.9);
    if (!picked) return;
    const { api, reload } = workspaceNow();
    await api.uploadLogo({
      uri: picked.uri,
      name: picked.name ?? 'logo.png',
      type: picked.type ?? 'image/png',
    });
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
      <View style={styles.buttons}>
        <Button
          size="sm"
          variant="secondary"
          icon="image"
          busy={upload.busy}
          disabled={!storesFiles || removal.busy}
          onPress={() => upload.run(change, "Couldn't upload it.")}
        >
          {logoUrl ? 'Change logo' : 'Add a logo'}
        </Button>
        {logoUrl ? (
          <Button
            size="sm"
            variant="ghost"
            busy={removal.busy}
            disabled={upload.busy}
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
  logo: { alignItems: 'center', gap: 12, paddingTop: 4 },
  buttons: { flexDirection: 'row', gap: 4 },
}));
