/*
 * Draws the versions of a page as a sideways row of cards that say how each came about, who wrote
 * it and when. No selection is kept here: the caller passes the selected version and gets a
 * pressed one back through `onSelect`. Being current and being selected are separate marks, so one
 * card can carry both.
 */
import { Text } from 'react-native';
import type { PageRevision } from '#/core/records/knowledge';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Pressable } from '#/ui/pressable';
import { SidewaysList } from '#/ui/sidewaysList';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface VersionCardsProps {
  revisions: PageRevision[];
  /** The version that the page has now. */
  current: number;
  selected: number;
  onSelect: (version: number) => void;
}

/**
 * `extraData` names the two numbers that the cards depend on besides their own items. Without it,
 * a list that only redraws for new items could keep the old highlight.
 */
export function VersionCards({ revisions, current, selected, onSelect }: VersionCardsProps) {
  return (
    <SidewaysList
      items={revisions}
      keyOf={({ version }) => String(version)}
      isChosen={({ version }) => version === selected}
      extraData={[current, selected]}
      height={100}
      width={160}
      draw={(revision) => (
        <VersionCard
          revision={revision}
          now={revision.version === current}
          on={revision.version === selected}
          onPress={() => onSelect(revision.version)}
        />
      )}
    />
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
  // Without an `editedBy` there is no name to look up, and the card's filter drops the empty value
  // along with its separator: "Edited · Ana" becomes "Edited".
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
      // A new `via` in the type stops compiling here until it gets its own case. At run time an
      // unknown one gives an empty string, which the card leaves out.
      via satisfies never;
      return '';
  }
}

/**
 * The selected card trades padding for border, 10 + 2 against 11 + 1, so its content doesn't shift
 * when it is picked.
 */
const useStyles = createStyles((c) => ({
  card: {
    width: 160,
    flex: 1,
    gap: 4,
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
