import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import type { PageRevision } from '#/core/records/knowledge';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface VersionCardsProps {
  revisions: PageRevision[];
  /** The version that the page has now. */
  current: number;
  selected: number;
  onSelect: (version: number) => void;
}

export function VersionCards({ revisions, current, selected, onSelect }: VersionCardsProps) {
  const styles = useStyles();
  // Once: afterwards the row stays where the finger left it.
  const [start] = useState(() =>
    Math.max(
      0,
      revisions.findIndex(({ version }) => version === selected),
    ),
  );
  return (
    <View style={styles.row}>
      <LongList
        horizontal
        data={revisions}
        extraData={[current, selected]}
        keyExtractor={({ version }) => String(version)}
        estimatedItemSize={168}
        initialScrollIndex={start}
        showsHorizontalScrollIndicator={false}
        style={styles.list}
        renderItem={({ item }) => (
          <VersionCard
            revision={item}
            now={item.version === current}
            on={item.version === selected}
            onPress={() => onSelect(item.version)}
          />
        )}
      />
    </View>
  );
}

interface VersionCardProps {
  revision: PageRevision;
  now: boolean;
  on: boolean;
  onPress: () => void;
}

function VersionCard({ revision, now, on, onPress }: VersionCardProps) {
  const styles = useStyles();
  const today = useToday();
  const { version, editedBy, createdAt } = revision;
  const writer = useWorkspaceValue(({ displayName }) => editedBy && displayName(editedBy));
  return (
    <Pressable role="button" aria-selected={on} onPress={onPress} style={[styles.card, on && styles.on]}>
      <Text numberOfLines={1} style={styles.version}>
        v{version}
        {now && '  now'}
      </Text>
      <Text numberOfLines={2} style={styles.via}>
        {[viaWord(revision), writer].filter(Boolean).join(' · ')}
      </Text>
      <Text numberOfLines={1} style={styles.day}>
        {formatDay(createdAt, today)}
      </Text>
    </Pressable>
  );
}

function viaWord({ via, restoredVersion }: PageRevision): string {
  switch (via) {
    case 'create':
      return 'Created';
    case 'edit':
      return 'Edited';
    case 'agent':
      return 'Written by an agent';
    case 'proposal':
      return 'Approved a proposal';
    case 'restore':
      return restoredVersion ? `Restored v${restoredVersion}` : 'Restored';
    default:
      return '';
  }
}

const useStyles = createStyles((c) => ({
  // It runs out to the edges of the sheet around it.
  row: { height: 96, marginHorizontal: -16 },
  list: { height: 96 },
  card: {
    width: 160,
    height: 94,
    gap: 4,
    margin: 1,
    marginLeft: 8,
    padding: 11,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  on: { padding: 10, borderWidth: 2, borderColor: c.controlChecked },
  version: { fontFamily: fonts.mono, fontSize: 13, fontWeight: '600', color: c.textStrong },
  via: { ...type.small, flex: 1, color: c.textBody },
  day: { ...type.meta, color: c.textFaint },
}));
