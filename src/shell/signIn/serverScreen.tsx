/*
 * Takes the address that a person types, checks its form, asks `findServer` whether a server is
 * there, and hands the answer to the session before sign-in opens. One `phase` value decides what
 * the field, the line below it and the button show. `edit` and `proceed` both move the phase, and
 * both raise the same counter, which tells a current answer from a stale one.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { PRODUCTION } from '#/core/build';
import { normalizeServerUrl, serverHost, serverProblem } from '#/core/server/address';
import { reasonOf } from '#/core/server/reason';
import { findServer } from '#/core/server/request';
import { useSession } from '#/core/session/context';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { AuthFrame, Brand } from './authFrame';

type Phase = { name: 'idle' | 'checking' } | { name: 'error'; message: string };

/** Names the server that the person's team runs. */
export function ServerScreen() {
  const styles = useStyles();
  const { account, pendingServer, chooseServer } = useSession();
  const { add } = useLocalSearchParams<{ add?: string }>();
  // Read on the first render only, so a later change of `pendingServer` doesn't overwrite what is
  // being typed.
  const [text, setText] = useState(() => serverHost(pendingServer ?? ''));
  const [phase, setPhase] = useState<Phase>({ name: 'idle' });
  const checking = phase.name === 'checking';

  // Counts the checks, so that a late answer leads nowhere once the address was edited or the screen left.
  const check = useRef(0);
  useEffect(
    () => () => {
      check.current += 1;
    },
    [],
  );

  // Ends a running check as well: the phase goes back to idle, so the new address can be sent at
  // once without waiting for the old request.
  function edit(next: string) {
    check.current += 1;
    setText(next);
    setPhase({ name: 'idle' });
  }

  async function proceed() {
    // The keyboard's go key calls this directly, past the busy button.
    if (checking) return;
    const address = normalizeServerUrl(text);
    const problem = serverProblem(address, PRODUCTION);
    if (problem) return setPhase({ name: 'error', message: problem });

    check.current += 1;
    // Say this check is 4. An edit makes the counter 5, so the answer to 4 is dropped, whether it
    // is a server or an error.
    const own = check.current;
    setPhase({ name: 'checking' });
    let server: string;
    try {
      server = await findServer(address);
    } catch (error) {
      const message = reasonOf(error, `Can't reach ${text}.`);
      if (own === check.current) setPhase({ name: 'error', message });
      return;
    }
    if (own !== check.current) return;
    // Must come before the push, because the sign-in screen reads `pendingServer` once, on its
    // first render.
    chooseServer(server);
    // This screen stays below the pushed one, and would still show "Checking…" on the way back.
    setPhase({ name: 'idle' });
    router.push(add ? '/sign-in?add=1' : '/sign-in');
  }

  return (
    <AuthFrame top={<Brand back={add && account ? router.back : undefined} />} keepVisible={140}>
      <Label style={styles.label}>Your team's server</Label>
      <Input
        aria-label="Server address"
        value={text}
        onChangeText={edit}
        onSubmitEditing={proceed}
        invalid={phase.name === 'error'}
        placeholder="wickloft.your-team.com"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="url"
        keyboardType="url"
        returnKeyType="go"
        submitBehavior="submit"
        style={styles.address}
      />
      {phase.name === 'error' ? (
        <ErrorLine style={styles.under}>{phase.message} Check the address with whoever set it up.</ErrorLine>
      ) : (
        <Hint style={styles.under}>
          Wickloft runs on your team's own server. Ask whoever set it up for the address.
        </Hint>
      )}
      <Button full size="lg" disabled={!text.trim()} busy={checking} onPress={proceed} style={styles.button}>
        {checking ? 'Checking…' : 'Continue'}
      </Button>
    </AuthFrame>
  );
}

const useStyles = createStyles(() => ({
  label: { marginTop: 0, marginBottom: -4 },
  address: { fontFamily: fonts.mono, fontSize: 15 },
  under: { marginTop: -4 },
  button: { marginTop: 8 },
}));
