/*
 * Shows whether a token for the buttons on one service's messages is saved, and lets an owner
 * save, replace or remove it. An entry in `FEED_BUTTONS` decides first: without one there is a
 * single sentence and no controls. Otherwise `buttons` from the server and the local `replacing`
 * choose between the saved token's ending and a field to type one. Saving and removing go through
 * `care`, which shares its busy flag with the rest of the card.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { FEED_NAME, type FeedSource } from '#/core/records/feeds';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { SecretField } from './secretField';
import { FEED_BUTTONS } from './setup';
import type { SourceCare } from './useSource';

/** The token with which the buttons on a service's messages work. */
export function MessageButtons({ source, care }: { source: FeedSource; care: SourceCare }) {
  const styles = useStyles();
  // True while a new token is typed over a saved one. Cancel only turns this back; nothing has
  // been sent by then.
  const [replacing, setReplacing] = useState(false);
  const { service, buttons, tokenHint } = source;
  const { busy } = care;
  const words = FEED_BUTTONS[service];
  // Stripe ends here, as it has no entry. The hooks have run by now, so their order is the same
  // either way.
  if (!words) {
    return (
      <Text style={styles.text}>
        {`Messages open ${FEED_NAME[service]}. Nothing that moves money is a button.`}
      </Text>
    );
  }
  // Both steps wait until the server has taken the token. After a failed save the field stays open
  // with its text, ready for another try.
  const save = (token: string, empty: () => void) =>
    care.saveToken(token, () => {
      empty();
      setReplacing(false);
    });
  return (
    <View style={styles.block}>
      <View style={styles.words}>
        <Text style={styles.title}>Buttons</Text>
        <Text style={styles.text}>{`${words.does} Anyone in a room that follows it can use them.`}</Text>
      </View>
      {buttons && !replacing ? (
        <>
          <Text style={styles.text}>{`Token saved, ends …${tokenHint ?? ''}`}</Text>
          <View style={styles.row}>
            <Button size="sm" variant="secondary" disabled={busy} onPress={() => setReplacing(true)}>
              Replace
            </Button>
            <Button
              size="sm"
              variant="ghost"
              disabled={busy}
              accessibilityLabel={`Remove the ${FEED_NAME[service]} token`}
              onPress={care.askToRemoveToken}
            >
              Remove
            </Button>
          </View>
        </>
      ) : (
        <>
          <Text style={styles.text}>{words.hint}</Text>
          <SecretField
            label={`${FEED_NAME[service]} token`}
            placeholder={words.placeholder}
            busy={busy}
            onSave={save}
          />
          {replacing && (
            <Button size="sm" variant="ghost" disabled={busy} onPress={() => setReplacing(false)}>
              Cancel
            </Button>
          )}
        </>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  block: { gap: 10 },
  words: { gap: 2 },
  title: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  text: { ...type.small, color: c.textMuted },
  row: { flexDirection: 'row', gap: 8 },
}));
