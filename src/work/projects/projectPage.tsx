import { Children, type ReactElement, type ReactNode } from 'react';
import { Text, View } from 'react-native';
import { LongList } from '#/platform/longList';
import type { RefreshProps } from '#/platform/types';
import { Row } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface ProjectPageProps {
  refreshControl: ReactElement<RefreshProps>;
  children: ReactNode;
}

/**
 * The scrolling body of a project. Only the children in view are drawn, so what may be long, such as a project's
 * people, stands among them line by line.
 */
export function ProjectPage({ refreshControl, children }: ProjectPageProps) {
  return (
    <LongList
      data={Children.toArray(children) as ReactElement[]}
      keyExtractor={({ key }) => String(key)}
      renderItem={({ item }) => item}
      estimatedItemSize={48}
      refreshControl={refreshControl}
      style={{ flex: 1 }}
      contentContainerStyle={{ paddingTop: 8, paddingBottom: 48 }}
    />
  );
}

/** Names what follows, and says how many there are once that is known. */
export function Heading({ title, count }: { title: string; count?: number }) {
  const styles = useStyles();
  return (
    <View role="heading" aria-level={2} accessible style={styles.heading}>
      <Text style={styles.title}>{title}</Text>
      {count !== undefined && <Text style={styles.count}>{count}</Text>}
    </View>
  );
}

interface LineProps {
  lead: IconName | ReactElement;
  name: ReactNode;
  sub?: string;
  /** Stands at the end of the line. Pressing it doesn't press the line. */
  trail?: ReactNode;
  onPress?: () => void;
}

export function Line({ lead, name, sub, trail, onPress }: LineProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <View style={styles.main}>
        <Row
          compact
          lead={typeof lead === 'string' ? <Icon name={lead} size={18} color={c.textMuted} /> : lead}
          name={name}
          sub={sub}
          onPress={onPress}
        />
      </View>
      {trail}
    </View>
  );
}

/** A word at the end of a line. */
export function TrailWord({ children }: { children: string }) {
  const styles = useStyles();
  return (
    <Text numberOfLines={1} style={styles.trailWord}>
      {children}
    </Text>
  );
}

/** Explains what stands above it. */
export function Note({ children }: { children: ReactNode }) {
  return <Hint style={useStyles().note}>{children}</Hint>;
}

export function ButtonRow({ children }: { children: ReactNode }) {
  return <View style={useStyles().buttons}>{children}</View>;
}

export function Loading() {
  return (
    <View style={{ alignItems: 'center', padding: 16 }}>
      <Spinner size={20} />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  heading: {
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 8,
    paddingTop: 22,
    paddingBottom: 4,
    paddingHorizontal: 16,
  },
  title: { ...type.label, color: c.textFaint },
  count: { ...type.meta, color: c.textFaint },
  line: { flexDirection: 'row', alignItems: 'center' },
  main: { flex: 1 },
  trailWord: { ...type.small, maxWidth: 150, paddingRight: 16, color: c.textMuted },
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 8,
    columnGap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  note: { marginTop: 4, marginBottom: 4, marginHorizontal: 16 },
}));
