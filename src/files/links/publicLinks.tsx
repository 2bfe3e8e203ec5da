/*
 * Lists a file's public links and, where the workspace allows them, lets the person make another.
 * The button first fetches the file afresh and keeps that copy in `shared`, whose presence swaps
 * the button for the form. Changes to links, from a card or from the form, are applied to the
 * loaded list at once and then followed by a reload. Events about the file's links reload it as
 * well.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { PublicLink, WorkspaceFile } from '#/core/records/files';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useFileChanges } from '../changes';
import { useFileShareApi } from '../shareApi';
import { LinkCard } from './linkCard';
import { MakeLink } from './makeLink';

/** The links by which anyone can open a file, without an account. */
export function PublicLinks({ file: { id } }: { file: WorkspaceFile }) {
  const styles = useStyles();
  const shareApi = useFileShareApi();
  // A missing capability counts as off. That hides the button and the form, but cards for links
  // that already exist are still drawn.
  const { api, allowed } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    allowed: Boolean(workspace.capabilities.publicLinks),
  }));
  // `links` is undefined until the first answer, which is why the spinner, the empty text and the
  // cards each test it in their own way.
  const { value: links, error, reload, change } = useLoaded(id, shareApi.fileLinks);
  useFileChanges(id, ['links'], reload);
  // Covers fetching the file before the form opens. If that fails, `shared` stays undefined and
  // the button is still there to press again.
  const { busy, run } = useBusy();
  /** The file as it was when the form was opened: that is what the link shows. */
  const [shared, setShared] = useState<WorkspaceFile>();

  // The edit makes the result visible without waiting, and the reload then lets the server's list
  // have the last word.
  const settle = (edit: (links: PublicLink[]) => PublicLink[]) => {
    change(edit);
    // Others may have changed something since the server answered.
    reload();
  };
  // Keeps the link's place in the list. If a reload has already dropped it, nothing matches and it
  // isn't brought back.
  const replace = (changed: PublicLink) =>
    settle((now) => now.map((link) => (link.id === changed.id ? changed : link)));
  // The new link goes first, and a copy that an event has already brought in is taken out. With
  // links a and b loaded, adding b gives b, a and not b, a, b, which would also repeat a React
  // key.
  const add = (made: PublicLink) => settle((now) => [made, ...now.filter(({ id }) => id !== made.id)]);

  return (
    <View style={layout.panel}>
      <Hint style={{ marginTop: 0 }}>
        A link anyone can open without signing in: a read-only snapshot of one version of this file. Nothing
        is public until you make a link.
      </Hint>
      {!allowed && (
        <Note icon="lock">
          Public links are off in this workspace. A workspace owner turns them on in Settings › Public links
          on the desktop.
        </Note>
      )}
      {error !== undefined && <ErrorLine style={{ marginTop: 0 }}>{error}</ErrorLine>}
      {!links && error === undefined && <Spinner size={16} />}
      {links?.length === 0 && <Text style={styles.none}>No links yet.</Text>}
      {links?.map((link) => (
        <LinkCard key={link.id} link={link} onChanged={replace} />
      ))}
      {allowed && !shared && (
        <Button
          icon="globe"
          busy={busy}
          // The list that this file was pressed in may know an older version.
          onPress={() => run(async () => setShared((await api.fileInfo(id)).file))}
        >
          Make a public link
        </Button>
      )}
      {allowed && shared && (
        <MakeLink
          file={shared}
          links={links}
          onDone={(made) => {
            // Closes the form whether or not a link was made, so the next one starts from a newly
            // fetched file.
            setShared(undefined);
            // Cancelling passes no link, and then the list is neither changed nor reloaded.
            if (made) add(made);
          }}
        />
      )}
    </View>
  );
}

const layout = StyleSheet.create({ panel: { gap: 14 } });

const useStyles = createStyles((c) => ({
  none: { ...type.small, marginHorizontal: 2, color: c.textMuted },
}));
