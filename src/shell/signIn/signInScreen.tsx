/*
 * Collects an email and a password, and a name for a new account, sends them to the server chosen
 * before, and completes the session with the token and person that come back. `mode` switches one
 * form between signing in and signing up, so it decides the fields, the rules in `valid` and the
 * request in `enter`. The button and the keyboard both go through `submit`, while `useLeave`
 * clears the chosen server when the screen is removed.
 */
import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { Text, type TextInput, View } from 'react-native';
import { serverHost } from '#/core/server/address';
import { createApi } from '#/core/server/api';
import { useSession } from '#/core/session/context';
import { useBusy } from '#/ui/busy';
import { Button, IconButton } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Dot } from '#/ui/controls/marks';
import { Segmented } from '#/ui/controls/segmented';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { AuthFrame } from './authFrame';

type Mode = 'in' | 'up';

/**
 * `as const` keeps the values as the literals 'in' and 'up', where a plain array would widen them
 * to string.
 */
const MODES = [
  ['in', 'Sign in'],
  ['up', 'Create account'],
] as const;

/**
 * Serves twice: thrown by `enter` when an answer lacks its token or person, and given to `run`
 * along with the request.
 */
const FAILED = "That didn't work. Try again.";

/** Signs in to the chosen server, or makes an account on it. */
export function SignInScreen() {
  const styles = useStyles();
  const { pendingServer, completeSignIn } = useSession();
  const params = useLocalSearchParams<{ mode?: string }>();
  // Signing in clears `pendingServer` while this screen still shows.
  const [server] = useState(pendingServer ?? '');
  // Any `mode` in the route other than 'up' opens the sign-in form. The parameter sets only the
  // start; afterwards the switch decides.
  const [mode, setMode] = useState<Mode>(params.mode === 'up' ? 'up' : 'in');
  const [name, setName] = useState('');
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  // Undefined means no error. The text also carries the answer to "Forgot password?", so it isn't
  // always a failed request.
  const [error, setError] = useState<string>();
  const { busy, run } = useBusy(setError);
  const emailField = useRef<TextInput>(null);
  const passwordField = useRef<TextInput>(null);
  const navigation = useNavigation();
  const leave = useLeave();

  const making = mode === 'up';
  // A new account needs 8 characters and a name that isn't blank: "a@b" with 8 characters and the
  // name "  " is refused. Signing in asks for one character only, so the server judges the rest.
  // Spaces in a password count, as it is never trimmed.
  const valid = email.includes('@') && password.length >= (making ? 8 : 1) && (!making || name.trim() !== '');

  // Runs inside `run`, so it throws on failure rather than setting the error itself. The name and
  // email are trimmed here, not while typing, which leaves the fields as the person wrote them.
  async function enter() {
    const api = createApi(server, null, null);
    const { token, me } = await (making
      ? api.signup(name.trim(), email.trim(), password)
      : api.login(email.trim(), password));
    // A person who went back during the request has changed their mind.
    if (!navigation.isFocused()) return;
    // An answer without either part stops here, before the session is touched.
    if (!token || !me) throw new Error(FAILED);
    // The session is completed before the route changes, so that the screen at '/' finds the new
    // account. Replacing instead of pushing keeps the finished form out of the way back.
    completeSignIn(server, token, me, making ? 'signup' : 'login');
    router.replace('/');
  }

  // The check of `valid` is repeated here because the keyboard's go key doesn't pass through the
  // disabled button.
  const submit = () => valid && run(enter, FAILED);

  return (
    <AuthFrame
      keepVisible={making ? 210 : 140}
      top={
        <>
          <IconButton icon="chevron-left" label="Back" dark onPress={leave} />
          <View style={styles.welcome}>
            <Text role="heading" style={styles.heading}>
              {making ? 'Make an account.' : 'Welcome back.'}
            </Text>
            <View style={styles.server}>
              <Dot status="on" />
              <Text numberOfLines={1} style={styles.host}>
                {serverHost(server)}
              </Text>
            </View>
          </View>
        </>
      }
    >
      <Segmented
        value={mode}
        options={MODES}
        style={styles.modes}
        onChange={(next) => {
          setMode(next);
          // An error from one form would make no sense in the other. The typed name, email and
          // password stay, so switching back and forth loses nothing.
          setError(undefined);
        }}
      />
      {making && (
        <Input
          aria-label="Your name"
          placeholder="Your name"
          value={name}
          onChangeText={setName}
          autoComplete="name"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => emailField.current?.focus()}
        />
      )}
      <Input
        ref={emailField}
        aria-label="Email"
        placeholder="Email"
        value={email}
        onChangeText={setEmail}
        invalid={error !== undefined}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        keyboardType="email-address"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => passwordField.current?.focus()}
      />
      <Input
        ref={passwordField}
        aria-label="Password"
        placeholder={making ? 'Password · 8 characters or more' : 'Password'}
        value={password}
        onChangeText={setPassword}
        invalid={error !== undefined}
        secureTextEntry
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete={making ? 'new-password' : 'current-password'}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
      {making && password !== '' && password.length < 8 && (
        <Hint style={styles.rule}>8 characters or more</Hint>
      )}
      {error !== undefined && <ErrorLine style={styles.error}>{error}</ErrorLine>}
      <Button full size="lg" disabled={!valid} busy={busy} onPress={submit} style={styles.button}>
        {making ? 'Create account' : 'Sign in'}
      </Button>
      {!making && (
        <Button
          full
          variant="ghost"
          onPress={() =>
            setError(
              "Wickloft doesn't email password resets. Ask a workspace owner on this server to reset it.",
            )
          }
        >
          Forgot password?
        </Button>
      )}
    </AuthFrame>
  );
}

/** However the person leaves, the server that they chose is forgotten with this screen. */
function useLeave(): () => void {
  const { cancelPendingServer } = useSession();
  const navigation = useNavigation();
  // `beforeRemove` also fires for the system's back gesture, which never calls the function
  // returned below. `addListener` returns its own unsubscribe, which becomes the effect's cleanup.
  useEffect(
    () => navigation.addListener('beforeRemove', cancelPendingServer),
    [navigation, cancelPendingServer],
  );
  // Only navigates. Forgetting the server is left to the listener above, so that each way out does
  // it alike.
  return () => {
    // With no screen below to return to, the address screen takes this one's place.
    if (router.canGoBack()) router.back();
    else router.replace('/server');
  };
}

const useStyles = createStyles((c) => ({
  welcome: { flexGrow: 1, justifyContent: 'flex-end', paddingTop: 48, paddingHorizontal: 12, gap: 12 },
  heading: { ...serif(36), color: '#FFFFFF' },
  server: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  host: { ...type.meta, color: c.hallwayTextFaint, flexShrink: 1 },
  modes: { marginHorizontal: 0 },
  rule: { marginTop: -4 },
  error: { marginTop: 0 },
  button: { marginTop: 8 },
}));
