/*
 * Explains what notifications are for and offers two answers. PrimingSheet keeps onClose for the
 * Sheet and hands its other props on to Answers, which fills the sheet's foot. Neither button
 * calls its answer directly: it goes to the sheet's `close` as an argument.
 */
import { Text, View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { AgentMark } from '#/ui/glyphs';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { palette, serif, type } from '#/ui/tokens';

interface PrimingSheetProps {
  onClose: () => void;
  onTurnOn: () => void;
  onNotNow: () => void;
}

/** Says what notifications are for, before the system asks its bare question. */
export function PrimingSheet({ onClose, ...answers }: PrimingSheetProps) {
  const styles = useStyles();
  return (
    <Sheet onClose={onClose} foot={<Answers {...answers} />}>
      <View style={styles.ring}>
        <AgentMark size={26} color={palette.signal400} />
      </View>
      <Text role="heading" style={styles.title}>
        Know when they answer.
      </Text>
      <Text style={styles.text}>
        Wickloft can tell you when an agent replies, someone mentions or messages you, or a request needs your
        approval. You choose which in You › Notifications.
      </Text>
    </Sheet>
  );
}

/**
 * A component of its own so that useSheet runs below the Sheet that PrimingSheet renders. Called
 * in PrimingSheet itself, the hook would run above that Sheet.
 */
function Answers({ onTurnOn, onNotNow }: Omit<PrimingSheetProps, 'onClose'>) {
  const { close } = useSheet();
  return (
    <>
      <Button size="lg" full onPress={() => close(onTurnOn)}>
        Turn on notifications
      </Button>
      <Button variant="ghost" full onPress={() => close(onNotNow)}>
        Not now
      </Button>
    </>
  );
}

/**
 * The ring is a circle because its radius of 26 is half of its 52 points.
 */
const useStyles = createStyles((c) => ({
  ring: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 26,
    borderWidth: 1.5,
    borderColor: palette.signal400,
    backgroundColor: palette.ink900,
  },
  title: { ...serif(26), marginTop: 16, color: c.textStrong },
  text: { ...type.bodyLg, marginTop: 8, marginBottom: 8, color: c.textMuted },
}));
