/*
 * Shows a token that has just been made, with its secret as text that can be selected and a button
 * that copies it. The secret comes in with the props and is put nowhere but on the screen and, on
 * a press, the clipboard. The only state is whether a copy has succeeded, which changes the
 * button's icon and words.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import type { NewApiToken } from '#/core/records/account';
import { copyText } from '#/platform/clipboard';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { scopeLine } from './choices';

/** The whole token, for the person to take along: nobody sees it again. */
export function TokenSecret({ made: { token, secret } }: { made: NewApiToken }) {
  const styles = useStyles();
  const { run } = useBusy();
  // Isn't set back while the component stays mounted, so the button keeps saying "Copied".
  // Pressing it again still copies.
  const [copied, setCopied] = useState(false);
  // The mark is set only after the clipboard call has resolved. If that call fails, the button
  // keeps offering the copy and the failure goes on to run.
  const copy = async () => {
    await copyText(secret);
    setCopied(true);
  };
  return (
    <>
      <Text style={styles.text}>{`“${token.name}” is ready: ${scopeLine(token).toLowerCase()}.`}</Text>
      <Text selectable style={styles.secret}>
        {secret}
      </Text>
      <Button variant="secondary" icon={copied ? 'check' : 'copy'} onPress={() => run(copy)}>
        {copied ? 'Copied' : 'Copy the token'}
      </Button>
      <Note tone="warn" icon="key-round" style={styles.note}>
        This token is shown only once. Copy it now. It acts as you: keep it out of shared files and chats. If
        you lose it, revoke it and make another.
      </Note>
    </>
  );
}

const useStyles = createStyles((c) => ({
  text: { ...type.body, color: c.textBody },
  secret: {
    marginVertical: 14,
    padding: 14,
    borderRadius: 14,
    fontFamily: fonts.mono,
    fontSize: 13,
    lineHeight: 19,
    color: c.textStrong,
    backgroundColor: c.surfaceSunken,
    overflow: 'hidden',
  },
  note: { marginTop: 18 },
}));
