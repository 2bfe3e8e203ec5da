/*
 * Provides two levels of headings for lists of meetings: a section title at level 2, with an
 * optional dot, and a day at level 3. Screen readers rely on these levels to tell a day from its
 * section.
 */
import { Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** `live`: what stands below it is going on right now. */
export function Heading({ title, live }: { title: string; live?: boolean }) {
  const styles = useStyles();
  return (
    <View style={styles.heading}>
      {live && <View style={styles.dot} />}
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
    </View>
  );
}

/** Stands over what happens on one day. */
export function DayLabel({ children }: { children: string }) {
  return (
    <Text role="heading" aria-level={3} style={useStyles().day}>
      {children}
    </Text>
  );
}

/**
 * A `borderRadius` of half the size makes `dot` a circle. Change the three numbers together.
 */
const useStyles = createStyles((c) => ({
  heading: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: c.success },
  title: { ...type.bodyLg, flex: 1, fontWeight: '700', color: c.textStrong },
  day: { ...type.label, marginVertical: 10, color: c.textFaint },
}));
