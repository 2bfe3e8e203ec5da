/*
 * Lays out one version of an agent: its number with a badge, a line that tells its story, what it
 * contains, and a button to take it. Both the agent's own history and the list of a copied agent's
 * source use it, so the parts that one of them lacks are optional. The caller decides by taking
 * whether there is a button, and what a press does.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { ConfigVersion } from '#/core/records/agentSetup';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Button } from '#/ui/controls/button';
import type { IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

/** How the agent's owner has it take a version. */
export interface Taking {
  /**
   * Shared by the rows of a list, so while one version is being taken the buttons of the others
   * are off too.
   */
  busy: boolean;
  take: (version: ConfigVersion) => void;
}

interface VersionRowProps {
  version: ConfigVersion;
  /**
   * May be false as well as an element: React renders nothing for it.
   */
  badge: ReactNode;
  publisher?: string;
  evaluation?: string | null;
  /** What the agent is in this version. */
  about?: string;
  /** Null where there is nothing to take. */
  taking: Taking | null;
  /** The words and the icon of the button that takes it. */
  label: string;
  /**
   * The button's words repeat from row to row, so its accessibility label adds the number, as in
   * "Go back to this: version 3".
   */
  icon?: IconName;
}

export function VersionRow({
  version,
  badge,
  publisher,
  evaluation,
  about,
  taking,
  label,
  icon,
}: VersionRowProps) {
  const styles = useStyles();
  const today = useToday();
  const { summary, publishedAt, changes } = version;
  // Missing parts are undefined, null, false or empty, and the filter below removes them before
  // the dots go in between. A version with a summary, no publisher and no changes shows just the
  // summary and the day.
  const story = [
    summary,
    publisher,
    formatDay(publishedAt, today),
    changes.length > 0 && `changed ${changes.join(', ')}`,
    evaluation,
  ];
  return (
    <View style={styles.row}>
      <View style={styles.head}>
        <Text style={styles.name}>Version {version.version}</Text>
        {badge}
      </View>
      <Text style={styles.story}>{story.filter(Boolean).join(' · ')}</Text>
      {about && <Text style={styles.about}>{about}</Text>}
      {taking && (
        <Button
          size="sm"
          variant="secondary"
          icon={icon}
          disabled={taking.busy}
          accessibilityLabel={`${label}: version ${version.version}`}
          onPress={() => taking.take(version)}
          style={styles.take}
        >
          {label}
        </Button>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  row: { gap: 4, paddingVertical: 12, paddingHorizontal: 16 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  story: { ...type.small, color: c.textMuted },
  about: { ...type.small, color: c.textFaint },
  take: { marginTop: 6 },
}));
