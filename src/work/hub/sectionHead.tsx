/*
 * Draws the line above a section: its title, its count and, if the section can be folded, an
 * arrow. The same words go into one of two shells, a plain heading or a button, depending on
 * whether `open` is null.
 */
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { Entry } from './entries';

interface SectionHeadProps {
  head: Extract<Entry, { kind: 'head' }>;
  onToggle: () => void;
}

export function SectionHead({ head: { title, count, tone, open }, onToggle }: SectionHeadProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // The tone colours title, count and arrow alike. Any tone but warning and danger gets the faint
  // colour.
  const colour = tone === 'warning' ? c.warningText : tone === 'danger' ? c.dangerText : c.textFaint;
  const words = (
    <>
      <Text style={[styles.title, { color: colour }]}>{title}</Text>
      <Text style={[styles.count, { color: colour }]}>{count}</Text>
      {open !== null && <Icon name={open ? 'chevron-down' : 'chevron-right'} size={15} color={colour} />}
    </>
  );
  // Read out as one phrase, such as “Done, 4”, in place of separate texts.
  const label = `${title}, ${count}`;
  // Null means that the section does not fold, which differs from false, a folded one. Testing for
  // falsy here would leave a folded section with no way to open it.
  if (open === null) {
    return (
      <View accessible role="heading" aria-level={2} aria-label={label} style={styles.head}>
        {words}
      </View>
    );
  }
  return (
    <Pressable role="button" aria-expanded={open} aria-label={label} onPress={onToggle} style={styles.head}>
      {words}
    </Pressable>
  );
}

const useStyles = createStyles(() => ({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    minHeight: 40,
    paddingTop: 14,
    paddingBottom: 4,
    paddingHorizontal: 16,
  },
  title: { ...type.label, fontSize: 11.5, lineHeight: 15, fontWeight: '600' },
  count: type.meta,
}));
