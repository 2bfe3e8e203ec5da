/*
 * Shows one page with two forms, for joining a workspace by code or creating one, and a control
 * that switches between them. The mode and both texts are kept here, so switching back finds what
 * was typed. Requests, their errors and the way into the workspace come from useJoining, whose
 * busy state locks the fields, the button and the switch together.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { serverHost } from '#/core/server/address';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PageWithFields } from '#/platform/pageWithFields';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Segmented } from '#/ui/controls/segmented';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useJoining } from './join/useJoining';

/** The way into another workspace, by its invite code or by making it. */
export function JoinScreen() {
  const styles = useStyles();
  const given = useLocalSearchParams<{ code?: string; create?: string }>();
  // The address sets only the first state: any non-empty create value opens that form, and later
  // changes to the address don't move the person to another one.
  const [mode, setMode] = useState<'join' | 'create'>(given.create ? 'create' : 'join');
  // An address may name the code twice, which gives a list.
  const [code, setCode] = useState(typeof given.code === 'string' ? given.code : '');
  const [name, setName] = useState('');
  const { busy, problem, forgive, join, create } = useJoining();
  const open = useWorkspaceValue(({ state }) => state.workspace.name);
  const server = useWorkspaceValue(({ account }) => account.server);
  const creating = mode === 'create';

  const choose = (next: typeof mode) => {
    // The answer to a request that still runs would be told under the other form.
    if (busy) return;
    // Both forms share one problem, so it is cleared before the switch. Otherwise a refused code
    // would be explained under the workspace's name.
    forgive();
    setMode(next);
  };

  // The two fields have keys of their own because they take the same place in the tree. Without
  // them React would keep one field and swap its props, and autoFocus wouldn't act again after a
  // switch. An error takes the place of the hint, and only the code field is marked as invalid.
  // The button counts without outer spaces: a name of blanks stays disabled, and so does 'AB-12 ',
  // which has five characters left where six are needed.
  return (
    <View style={styles.screen}>
      <NavBar
        title={creating ? 'Create a workspace' : 'Join a workspace'}
        sub={serverHost(server)}
        onBack={goBack}
      />
      <PageWithFields bottomOffset={96} contentContainerStyle={styles.content}>
        <Segmented
          value={mode}
          onChange={choose}
          options={[
            ['join', 'I have a code'],
            ['create', 'Create new'],
          ]}
          style={styles.modes}
        />
        {creating ? (
          <Input
            key="name"
            autoFocus
            value={name}
            onChangeText={setName}
            editable={!busy}
            placeholder="Workspace name"
            aria-label="Workspace name"
          />
        ) : (
          <Input
            key="code"
            mono
            autoFocus
            value={code}
            shape={(typed) => typed.toUpperCase()}
            onChangeText={setCode}
            editable={!busy}
            invalid={problem !== undefined}
            autoCapitalize="characters"
            autoCorrect={false}
            placeholder="XXXX-XXXX"
            aria-label="Invite code"
          />
        )}
        {problem ? (
          <ErrorLine>{problem}</ErrorLine>
        ) : (
          <Hint>
            {creating
              ? "You'll be its owner. Invite people next."
              : "Ask a teammate: it's in You › Invite people."}
          </Hint>
        )}
        <Button
          full
          size="lg"
          busy={busy}
          disabled={creating ? !name.trim() : code.trim().length < 6}
          onPress={() => (creating ? create(name) : join(code))}
          style={styles.go}
        >
          {creating ? 'Create workspace' : 'Join workspace'}
        </Button>
        <Text style={styles.stay}>{`You stay in ${open} too.`}</Text>
      </PageWithFields>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  content: { padding: 16, paddingBottom: 48 },
  modes: { marginHorizontal: 0, marginBottom: 20 },
  go: { marginTop: 20 },
  stay: { ...type.small, marginTop: 16, textAlign: 'center', color: c.textFaint },
}));
