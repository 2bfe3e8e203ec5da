/*
 * Draws one audit entry as two lines: who did what, then when and through or for whom. Names are
 * looked up by id at render time, and parts that don't apply are left out of the second line,
 * separator included.
 */
import { Text, View } from 'react-native';
import { memoized } from '#/core/memoized';
import type { AuditEntry } from '#/core/records/account';
import { useWorkspaceValue } from '#/core/workspace/context';
import { languageTag } from '#/platform/locale';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { auditLine } from './actions';

interface AuditRowProps {
  entry: AuditEntry;
  divider: boolean;
}

export function AuditRow({ entry, divider }: AuditRowProps) {
  const styles = useStyles();
  const { action, at, actorKind, actorId, agentId, requesterId } = entry;
  const { actor, agent, requester } = useWorkspaceValue(({ member }) => {
    // An empty display name counts as missing too, because of the || operator.
    const nameOf = (id: string) => member(id)?.displayName || 'Someone who left';
    return {
      actor: actorKind === 'system' ? 'Wickloft' : actorId ? nameOf(actorId) : 'Someone',
      agent: agentId && nameOf(agentId),
      requester: requesterId && requesterId !== actorId && `for ${nameOf(requesterId)}`,
    };
  });
  return (
    <View accessible style={[styles.row, divider && styles.divided]}>
      <Text style={styles.line}>{auditLine(actor, action)}</Text>
      <Text style={styles.meta}>{[writtenTime(at), agent, requester].filter(Boolean).join(' · ')}</Text>
    </View>
  );
}

/**
 * Building a DateTimeFormat is slow compared with using one, so rows share one per locale. The
 * locale is the key, so another phone language gets its own formatter.
 */
const formatIn = memoized(
  (locale: string) =>
    new Intl.DateTimeFormat(locale, {
      year: 'numeric',
      month: 'short',
      day: 'numeric',
      hour: 'numeric',
      minute: '2-digit',
    }),
);

/** As the phone's language writes it. */
function writtenTime(at: string): string {
  // Formatting an invalid date would throw a RangeError and break the row. The empty string
  // returned instead is dropped by filter(Boolean), so the line starts with the next part and not
  // with a stray dot.
  const date = new Date(at);
  return Number.isNaN(date.getTime()) ? '' : formatIn(languageTag()).format(date);
}

const useStyles = createStyles((c) => ({
  row: { gap: 4, marginHorizontal: 16, paddingVertical: 12 },
  divided: { borderTopWidth: 1, borderColor: c.lineFaint },
  line: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, color: c.textStrong },
  meta: { ...type.meta, color: c.textFaint },
}));
