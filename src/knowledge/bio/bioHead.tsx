import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Avatar } from '#/ui/controls/avatar';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';

interface BioHeadProps {
  person: Member;
  /** Absent for a bio that was never written. */
  updatedAt: string | undefined;
}

export function BioHead({ person, updatedAt }: BioHeadProps) {
  const styles = useStyles();
  // Passed to formatDay with the date, so that the day is worded as seen from today.
  const today = useToday();
  const { displayName, handle, title, kind, photoUrl } = person;
  return (
    <View style={styles.head}>
      <Avatar name={displayName} handle={handle} kind={kind} photo={photoUrl} size={56} />
      <View style={styles.words}>
        <Text role="heading" aria-level={1} style={styles.name}>
          {displayName}
        </Text>
        <Text style={styles.about}>
          @{handle}
          {title ? ` · ${title}` : ''}
          {updatedAt && ` · Updated ${formatDay(updatedAt, today)}`}
        </Text>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  head: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  words: { flex: 1, gap: 4 },
  name: { ...serif(26, 1.15), color: c.textStrong },
  about: { ...type.small, color: c.textMuted },
}));
