/*
 * Shows the address of a public link as text that can be selected, and offers a button that copies
 * it. The two are separate, so that a card can put the button in a row with others.
 */
import { Text, View } from 'react-native';
import { copyText } from '#/platform/clipboard';
import { Button, type ButtonSize } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';

/** Where a public link leads. */
export function Address({ url }: { url: string }) {
  const styles = useStyles();
  return (
    <View style={styles.box}>
      <Text selectable numberOfLines={2} style={styles.address}>
        {url}
      </Text>
    </View>
  );
}

/**
 * The caller gives the label, and the outcome is told in a toast.
 */
export function CopyLink({ url, size, label }: { url: string; size?: ButtonSize; label: string }) {
  const toast = useToast();
  // Both outcomes are handled in the one `then`, so a clipboard failure ends in a toast and not in
  // an unhandled rejection.
  const copy = () =>
    copyText(url).then(
      () => toast.show('Link copied'),
      (error) => toast.fail(error),
    );
  return (
    <Button variant="secondary" size={size} icon="copy" onPress={copy}>
      {label}
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  box: { padding: 12, borderRadius: 12, backgroundColor: c.surfaceSunken },
  address: { fontFamily: fonts.mono, fontSize: 13, lineHeight: 19, color: c.textStrong },
}));
