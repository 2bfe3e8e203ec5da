/*
 * Shows the person's linked login with its status, or an invitation to link one, above a field for
 * naming a login. The typed text goes to github.claim together with a callback that clears the
 * field. The callback runs only once the request has succeeded, so a refused login stays in the
 * field to be corrected. The links are reloaded after a claim, which is how the new login reaches
 * the card through mine.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { GithubLink } from '#/core/records/github';
import { Button } from '#/ui/controls/button';
import { Card } from '#/ui/controls/card';
import { Input } from '#/ui/controls/input';
import { Label, Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { GithubCare } from './useGithub';

interface ClaimProps {
  /** The person's own login, if it is known. */
  mine: GithubLink | undefined;
  github: GithubCare;
}

/** Lets the person name their login where nobody can sign in with GitHub. */
export function Claim({ mine, github }: ClaimProps) {
  const styles = useStyles();
  // Starts empty even when a login is linked: the field is for a replacement, and the current
  // login stands above it.
  const [typed, setTyped] = useState('');
  // Only the trimmed text is sent, while the field keeps its spaces: " anna " claims "anna", and
  // blanks alone give '', which disables the button.
  const login = typed.trim();
  // Also false without a link. It drops the words about waiting and turns the status from the
  // warning to the success colour.
  const confirmed = mine?.status === 'confirmed';
  // What was typed meanwhile stays.
  const empty = () => setTyped((now) => (now === typed ? '' : now));
  return (
    <>
      <Label style={styles.label}>People on GitHub</Label>
      <Card pad style={styles.card}>
        {mine ? (
          <View style={styles.words}>
            <Text style={styles.text}>
              You're <Strong>{`@${mine.login}`}</Strong>
              {!confirmed && ', waiting for a workspace owner to confirm it'}
            </Text>
            <Text style={[styles.status, confirmed && styles.confirmed]}>{mine.status}</Text>
          </View>
        ) : (
          <Text style={styles.text}>
            Link your GitHub login, so your name shows on what you do there and your issues can ask agents for
            work.
          </Text>
        )}
        <View style={styles.line}>
          <Input
            value={typed}
            onChangeText={setTyped}
            autoCapitalize="none"
            autoCorrect={false}
            placeholder="your-github-login"
            aria-label="Your GitHub login"
            style={styles.field}
          />
          <Button
            disabled={github.busy || !login}
            onPress={() => github.claim(login, empty)}
            style={styles.button}
          >
            {mine ? 'Change' : 'Link'}
          </Button>
        </View>
      </Card>
    </>
  );
}

const useStyles = createStyles((c) => ({
  label: { marginHorizontal: 18 },
  card: { gap: 12 },
  words: { gap: 3 },
  text: { ...type.body, color: c.textBody },
  status: { ...type.small, fontWeight: '600', color: c.warningText },
  confirmed: { color: c.successText },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  field: { flex: 1 },
  button: { alignSelf: 'center' },
}));
