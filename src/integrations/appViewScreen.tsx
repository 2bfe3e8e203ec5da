/*
 * Runs one app in a web view that fills the screen, as its live release, its draft or a given
 * version. The address says which. The screen first makes sure that the server has apps, then
 * finds the app, and only then launches the chosen release and hands the result to the web view.
 * Which release is shown is state from there on, so later changes to the app's record don't swap
 * the page under the person.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { KeyboardAvoidingView } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { readContext } from '#/content/cards/appContext';
import { useLoaded } from '#/core/loaded';
import type { WorkspaceApp } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { IconButton } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack, openConversation } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useApp, useAppsApi } from './apps/apps';
import { AppWebView } from './apps/page/appWebView';
import { releaseLabel } from './apps/release';
import { useRoomName } from './roomName';

/**
 * All of them come from the address and so are strings: only `draft=1` asks for the draft.
 */
type Params = { id: string; draft?: string; version?: string; context?: string };

export function AppViewScreen() {
  const hasApps = useWorkspaceValue((workspace) => serverHas(workspace, 'apps'));
  const params = useLocalSearchParams<Params>();
  if (!hasApps) return <NeedsNewerServer feature="apps" icon="app-window" />;
  const { id, draft, version, context } = params;
  // The release is read from the address only when the view mounts, so another address needs
  // another key. As JSON the parts stay apart: "a" and "bc" can't be taken for "ab" and "c".
  return <AppView key={JSON.stringify([id, draft, version, context])} {...params} />;
}

function AppView(params: Params) {
  const styles = useStyles();
  const { app, gone, error } = useApp(params.id);
  // An app that is there wins over an error, so a later failure doesn't close an open page.
  if (app) return <OpenApp app={app} {...params} />;
  // An error is told before the app counts as gone. With neither, it is still loading, and the
  // spinner shows.
  const words = error ?? (gone && "You can't open this app, or it was archived or deleted.");
  return (
    <View style={styles.screen}>
      <NavBar title="App" onBack={goBack} />
      <View style={styles.centre}>
        {words ? <Hint style={styles.hint}>{words}</Hint> : <Spinner size={18} />}
      </View>
    </View>
  );
}

/** One app, as large as the phone. */
function OpenApp({ app, draft, version, context }: Params & { app: WorkspaceApp }) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const api = useAppsApi();
  const { id, name, live, draftChanged, canManage, roomId } = app;
  // The draft or version that was opened stays until the person leaves or switches. When a draft is first
  // published, the page would otherwise load anew, and what they typed there would be gone.
  const [opened] = useState({ draft: draft === '1' || (!live && !version), versionId: version });
  // An app without a live release opens as its draft even when the address doesn't ask for it,
  // unless a version is named.
  const [shown, setShown] = useState(opened);
  const showsDraft = shown.draft;
  // The id, the release and the context make up the key, so a switch launches anew. The context
  // isn't sent with the launch; it goes to the web view below.
  const opening = useLoaded({ id, ...shown, context }, () => api.launch(id, shown), { fixed: true });

  // Opened at version "v3", the first switch leads to the draft and the next to the live app, not
  // back to "v3". Opened as a draft, it goes to the live app and then back to that same draft.
  const switchRelease = () => {
    // Switching shows the current live app, or the draft that was opened at first, if one was.
    if (showsDraft) setShown({ draft: false, versionId: undefined });
    else setShown(opened.draft ? opened : { draft: true, versionId: undefined });
  };

  // Without a name for the conversation, the title can't be pressed and only the release stands
  // below it.
  const place = useRoomName(roomId);
  const launched = opening.value?.number;
  // A launch answer without a number is read as 0, which counts as unknown here. The label then
  // comes from the app's record, as it does until the launch has answered.
  const release = showsDraft ? 'Draft' : launched ? `v${launched}` : releaseLabel(app);

  return (
    <KeyboardAvoidingView behavior="padding" style={styles.screen}>
      <NavBar
        title={name}
        sub={place ? `${place} · ${release}` : release}
        onBack={goBack}
        onTitle={place === undefined ? undefined : () => openConversation(roomId)}
        actions={
          canManage &&
          live &&
          (draftChanged || showsDraft) && (
            <IconButton
              icon={showsDraft ? 'eye' : 'eye-off'}
              label={showsDraft ? 'See the live app' : 'See the draft'}
              onPress={switchRelease}
            />
          )
        }
      />
      {showsDraft && (
        <View style={styles.band}>
          <Text style={styles.bandText}>
            This is the draft, with its own test data. People see it only after it's published.
          </Text>
        </View>
      )}
      <View style={[styles.page, { paddingBottom: insets.bottom }]}>
        <AppWebView appId={id} title={name} opening={opening} context={readContext(context)} />
      </View>
    </KeyboardAvoidingView>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  page: { flex: 1 },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  hint: { textAlign: 'center' },
  band: {
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: c.warningLine,
    backgroundColor: c.warningSoft,
  },
  bandText: { ...type.small, color: c.warningText },
}));
