/*
 * A form that makes a public link to one version of a file, with a lifetime, a choice about
 * downloads and, for files outside the workspace scope, an explicit confirmation. The chosen terms
 * go through a guard before the server is asked to create anything, so a retry can find the link
 * that an earlier try made. The parent gets the finished link through `onDone`, or nothing when
 * the person cancels.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { PublicLink, WorkspaceFile } from '#/core/records/files';
import { createFormOnce, isSameTime } from '#/core/workspace/once';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { ErrorLine } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { useFileAccess } from '../access';
import { daysFromNow } from '../publicLinks';
import { useFileShareApi } from '../shareApi';
import { Downloads, Lifetime, PrivateWarning } from './terms';

interface MakeLinkProps {
  file: WorkspaceFile;
  /** Those that the file has already. */
  links: readonly PublicLink[] | undefined;
  /** Without a link when the person changed their mind. */
  onDone: (made?: PublicLink) => void;
}

export function MakeLink({ file, links, onDone }: MakeLinkProps) {
  // A file without a version number counts as version 1, in the title and in the request alike.
  const { id, name, version = 1 } = file;
  const styles = useStyles();
  const toast = useToast();
  const api = useFileShareApi();
  const { scope, where } = useFileAccess(file);
  // Every scope other than the whole workspace counts as closed, so a scope added later asks for
  // confirmation until someone decides otherwise.
  const closed = scope !== 'workspace';
  // The function itself is passed, so React calls it once, on the first render. Called anew on
  // each render, the guard would forget the earlier try that a retry depends on.
  const [once] = useState(createFormOnce);
  const [days, setDays] = useState(7);
  const [allowDownload, setAllowDownload] = useState(true);
  const [confirmed, setConfirmed] = useState(false);
  const [problem, setProblem] = useState<string>();
  // Failures of `run` go to `setProblem` and appear inside the form, where the chosen terms are
  // still in place for another try.
  const { busy, run } = useBusy(setProblem);

  // The end is worked out when the button is pressed, not when the form opens, so a form left open
  // for long still gives the full number of days.
  const make = async () => {
    const expiresAt = daysFromNow(days).toISOString();
    const terms = { version, expiresAt, allowDownload };
    // A link counts as the one asked for only if version, end and downloads all agree. The times
    // go through `isSameTime`, because two texts can write the same moment differently.
    const isIt = (link: PublicLink) =>
      link.version === version &&
      isSameTime(link.expiresAt, expiresAt) &&
      link.allowDownload === allowDownload;
    // Other terms make another question: after changing 7 days to a different lifetime, the next
    // press asks for a new link. The file's id isn't in the key, as the guard belongs to this one
    // form.
    const made = await once({
      asked: JSON.stringify(terms),
      known: links,
      // The lookup asks the server and not `links`, which may have been loaded before the lost
      // request made its link.
      look: async () => (await api.fileLinks(id)).filter(isIt),
      // The button is disabled until a closed file is confirmed, so `closed` alone is enough here.
      // For an open file, spreading false adds no field at all.
      make: () => api.createFileLink(id, { ...terms, ...(closed && { confirmPrivate: true }) }),
    });
    toast.show('Public link made');
    // Comes last, since the parent takes the form away in answer to it.
    onDone(made);
  };

  return (
    <View style={styles.form}>
      <Text style={styles.title}>Share version {version} publicly</Text>
      <Text style={styles.text}>
        Anyone with the link can see {name} as it is now, with no account. Later versions aren't in it.
      </Text>
      <Lifetime days={days} onChange={setDays} />
      <Downloads on={allowDownload} onChange={setAllowDownload} />
      {closed && (
        <PrivateWarning
          text={`This file is in ${where}, a private place. A public link shows it to anyone who has the address, outside the workspace.`}
          confirmed={confirmed}
          onConfirm={setConfirmed}
        />
      )}
      {problem !== undefined && <ErrorLine style={{ marginTop: 0 }}>{problem}</ErrorLine>}
      <View style={styles.buttons}>
        <Button variant="ghost" disabled={busy} onPress={() => onDone()}>
          Cancel
        </Button>
        <Button
          icon="globe"
          busy={busy}
          disabled={closed && !confirmed}
          onPress={() => run(make)}
          style={{ flexGrow: 1 }}
        >
          Make the link
        </Button>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  form: {
    gap: 14,
    padding: 14,
    borderWidth: 1,
    borderRadius: 18,
    borderColor: c.line,
    backgroundColor: c.surfaceRoom,
  },
  title: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 21, fontWeight: '600', color: c.textStrong },
  text: { ...type.body, color: c.textBody },
  // With large letters they don't fit beside each other.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}));
