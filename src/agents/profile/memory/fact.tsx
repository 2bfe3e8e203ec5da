/*
 * Draws one remembered fact, a line about its history and the buttons that the viewer may use. The
 * rights come in as props and are combined with the fact's own scope and state to choose the
 * buttons. Changes go through the shared actions, while editing is left to the parent.
 */
import { Text, View } from 'react-native';
import type { MemoryFact } from '#/core/records/agents';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import type { IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { mayForget, memoryScopeLabel } from '../../vocabulary/memory';
import type { FactActions } from './factActions';

interface FactProps {
  fact: MemoryFact;
  /**
   * Worked out by the parent from the clock. It fades the text and changes the wording of the end,
   * but no button depends on it.
   */
  expired: boolean;
  /** Whether the viewer owns the agent, or may at least change its settings. */
  owns: boolean;
  manages: boolean;
  actions: FactActions;
  onEdit: () => void;
}

/** Something that the agent remembers, and what the viewer may do about it. */
export function Fact({ fact, expired, owns, manages, actions, onEdit }: FactProps) {
  const styles = useStyles();
  const today = useToday();
  // The actions reject when their call fails, so each goes through `run` with the words for that
  // failure.
  const { busy, run } = useBusy();
  // A fact without a scope counts as the owner's, which is what offers Share for it.
  const { id, content, scope = 'owner', needsReview, updatedAt } = fact;
  // Decides on Keep, Edit and Forget. Sharing goes by `owns` alone, so managing the settings isn't
  // enough for it.
  const mine = mayForget(fact, owns, manages);

  // The buttons share one `busy`, so while one action is under way the others on this fact are off
  // too.
  const button = (label: string, icon: IconName, onPress: () => void) => (
    <Button size="sm" variant="ghost" icon={icon} disabled={busy} onPress={onPress} style={styles.button}>
      {label}
    </Button>
  );
  // True moves the fact to the "workspace" scope and false back to "owner". The buttons test for
  // exactly these two, so a fact with another scope gets neither.
  const share = (shared: boolean) => run(() => actions.share(id, shared), "Couldn't change it.");
  return (
    <View style={styles.fact}>
      <Text selectable style={[styles.text, expired && styles.expired]}>
        {needsReview && '(check it) '}
        {content}
      </Text>
      <Text style={styles.about}>{storyOf(fact, expired, today)}</Text>
      <View style={styles.buttons}>
        {mine &&
          needsReview &&
          button('Keep', 'check', () =>
            run(() => actions.review(id, { reviewed: true }), "Couldn't save it."),
          )}
        {mine && updatedAt !== undefined && button('Edit', 'pencil', onEdit)}
        {owns && scope === 'owner' && button('Share', 'users', () => share(true))}
        {owns && scope === 'workspace' && button('Make private', 'lock', () => share(false))}
        {mine && button('Forget', 'eraser', () => run(() => actions.forget(fact), "Couldn't forget it."))}
      </View>
    </View>
  );
}

/**
 * Times are compared up to the second, the first 19 characters: ones ending in 10:00:05.120 and
 * 10:00:05.124 count as the same, and the line doesn't say "corrected".
 */
function storyOf(fact: MemoryFact, expired: boolean, today: Date): string {
  const { createdAt, updatedAt, expiresAt } = fact;
  // Older servers set both times when a fact is saved, a few milliseconds apart.
  const corrected = updatedAt && updatedAt.slice(0, 19) !== createdAt.slice(0, 19);
  // Worked out even for a fact without an end; the list below takes it in only when `expiresAt` is
  // set.
  const end = expired ? 'expired: no run gets it' : `expires ${formatDay(expiresAt, today)}`;
  return [
    `Saved ${formatDay(createdAt, today)}`,
    memoryScopeLabel(fact),
    corrected && `corrected ${formatDay(updatedAt, today)}`,
    expiresAt && end,
  ]
    .filter(Boolean)
    .join(' · ');
}

const useStyles = createStyles((c) => ({
  fact: { gap: 4, paddingTop: 12, paddingBottom: 6, paddingHorizontal: 14 },
  text: { ...type.bodyLg, color: c.textStrong },
  expired: { color: c.textFaint },
  about: { ...type.small, color: c.textMuted },
  // So that the buttons' words line up with the text above.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -10 },
  button: { paddingHorizontal: 10 },
}));
