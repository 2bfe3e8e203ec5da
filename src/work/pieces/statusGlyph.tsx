import { Text, View } from 'react-native';
import { StatusMark, useStageColour } from '#/content/cards/statusMark';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface StatusGlyphProps {
  /** A newer server may know more stages. */
  stage: string;
  size?: number;
}

/** How far a task has come, on the ground of a screen. */
export function StatusGlyph({ stage, size = 15 }: StatusGlyphProps) {
  const { c } = useTheme();
  const stageColour = useStageColour();
  return <StatusMark stage={stage} colour={stageColour(stage)} ground={c.surfaceRoom} size={size} />;
}

/** The same with the name of the status. */
export function StatusPill({ stage, name }: { stage: string; name: string }) {
  const styles = useStyles();
  const stageColour = useStageColour();
  return (
    <View style={styles.pill}>
      <StatusGlyph stage={stage} size={13} />
      <Text numberOfLines={1} style={[styles.name, { color: stageColour(stage) }]}>
        {name}
      </Text>
    </View>
  );
}

const useStyles = createStyles(() => ({
  pill: { flexDirection: 'row', alignItems: 'center', gap: 5, flexShrink: 1 },
  name: { ...type.small, fontWeight: '600', flexShrink: 1 },
}));
