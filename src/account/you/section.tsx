/*
 * Holds the building blocks that the sections of this page share: a titled card, a row that leads
 * to a screen, and a row with a switch. They keep no state of their own, so what a row shows comes
 * from its props. The link row is built on the general Row, while the switch row lays itself out
 * and draws its own dividing line.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Card } from '#/ui/controls/card';
import { Row } from '#/ui/controls/lists';
import { Dot, type Presence } from '#/ui/controls/marks';
import { Switch } from '#/ui/controls/switch';
import { Icon, type IconName } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

/** A card of rows under its name. */
export function Section({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      <Card>{children}</Card>
    </View>
  );
}

interface LinkRowProps {
  icon?: IconName;
  /** Stands in place of the icon. */
  lead?: ReactNode;
  name: string;
  sub: string;
  /** Stands before the line below the name. */
  dot?: Presence;
  /**
   * Goes to openScreen as it is.
   */
  to: string;
  trail?: ReactNode;
  /** The first row of a card has no line above it. */
  first?: boolean;
}

/** Leads to a screen. */
export function LinkRow({ icon, lead, name, sub, dot, to, trail, first }: LinkRowProps) {
  const { c } = useTheme();
  // The icon is used only when lead is null or undefined. With neither of them the row has nothing
  // in front of its name.
  return (
    <Row
      compact
      chevron
      divider={!first}
      lead={lead ?? (icon && <Icon name={icon} size={20} color={c.textMuted} />)}
      name={name}
      sub={
        <>
          {dot && <Dot status={dot} />}
          <Detail>{sub}</Detail>
        </>
      }
      trail={trail}
      onPress={() => openScreen(to)}
    />
  );
}

/** The second line of a row. It is never cut off. */
export function Detail({ children }: { children: string }) {
  // The style's flex gives the text the width left beside a dot, so that a long line wraps there.
  return <Text style={useStyles().sub}>{children}</Text>;
}

interface SwitchRowProps {
  icon: IconName;
  title: string;
  sub: string;
  on: boolean;
  /**
   * Gets the state that is wanted, not just word of a press. The caller has to bring it back
   * through on, or the switch won't stay where it was put.
   */
  onChange: (on: boolean) => void;
  /**
   * Off unless asked for, the other way round from LinkRow, which draws its line unless first is
   * set.
   */
  divider?: boolean;
}

export function SwitchRow({ icon, title, sub, on, onChange, divider }: SwitchRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      {divider && <View style={styles.divider} />}
      <View style={styles.icon}>
        <Icon name={icon} size={20} color={c.textMuted} />
      </View>
      <View style={styles.texts}>
        <Text style={styles.name}>{title}</Text>
        <Text style={styles.switchSub}>{sub}</Text>
      </View>
      <Switch label={title} on={on} onChange={onChange} />
    </View>
  );
}

/**
 * The divider begins where the words do: 16 of padding, 28 for the icon and a gap of 12 make its
 * left of 56. Changing one of the three means changing that number too. Because it is positioned
 * absolutely, it takes no room in the row and adds no gap.
 */
const useStyles = createStyles((c) => ({
  title: { ...type.label, marginHorizontal: 18, marginBottom: 8, color: c.textFaint },
  sub: { flex: 1, fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, color: c.textMuted },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  divider: { position: 'absolute', top: 0, left: 56, right: 0, height: 1, backgroundColor: c.lineFaint },
  icon: { width: 28, alignItems: 'center' },
  texts: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  switchSub: { fontFamily: fonts.sans, fontSize: 13.5, lineHeight: 18, color: c.textMuted },
}));
