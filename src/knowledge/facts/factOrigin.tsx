/*
 * Draws where a fact comes from: pills for its kind and standing, then the place in the
 * repository, the source, and a note while it isn't established. FactOrigin decides which of these
 * lines there is something to say for, and placeOf puts the line about the repository together as
 * plain text, which lets it be tested without drawing.
 */
import { Text, View } from 'react-native';
import type { FactContext } from '#/core/records/knowledge';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Pill } from '../page/pill';

/**
 * The value type includes undefined because a kind may be missing here; such a fact simply gets no
 * pill for its kind.
 */
const KINDS: Readonly<Record<string, string | undefined>> = {
  decision: 'Decision',
  convention: 'Convention',
  rejected: 'Rejected approach',
};

/** What sort of statement a fact is, how settled, and where it came from. */
export function FactOrigin({ context }: { context: FactContext }) {
  const styles = useStyles();
  const { status, branch, staleHead, repository, source, paths = [] } = context;
  const kind = KINDS[context.kind];
  const established = status === 'established';
  // An established fact with none of these has no origin to tell. Null, unlike an empty View,
  // keeps the card from leaving a gap for it.
  if (!kind && established && !repository && !source && paths.length === 0) return null;
  return (
    <View style={styles.origin}>
      {(kind || !established || staleHead) && (
        <View style={styles.pills}>
          {kind && <Pill text={kind} />}
          {status === 'proposed' && (
            <Pill tone="gold" text={`Unmerged proposal${branch ? ` · ${branch}` : ''}`} />
          )}
          {status === 'observed' && <Pill tone="gold" text="Observation, not checked" />}
          {staleHead && <Pill tone="gold" text={`Older commit · now ${staleHead.slice(0, 7)}`} />}
        </View>
      )}
      {repository ? <Text style={styles.place}>{placeOf(context)}</Text> : null}
      {source ? <Text style={styles.faint}>{source}</Text> : null}
      {!established && <Text style={styles.faint}>Checking it makes it established.</Text>}
    </View>
  );
}

/** "harbor/tides@4be81c0 · tools/icons.ts, Makefile +1" */
export function placeOf({ repository = '', commit, paths = [] }: FactContext): string {
  const at = commit ? `@${commit.slice(0, 7)}` : '';
  const files = paths.length > 0 ? ` · ${paths.slice(0, 2).join(', ')}` : '';
  // Counts the files beyond the two that are named: five paths give ' +3', and two give nothing.
  return repository + at + files + (paths.length > 2 ? ` +${paths.length - 2}` : '');
}

const useStyles = createStyles((c) => ({
  origin: { gap: 6 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  place: { ...type.meta, color: c.textMuted },
  faint: { ...type.small, color: c.textFaint },
}));
