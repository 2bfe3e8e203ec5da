/*
 * Lists the hits of a search, each with its page's title and a snippet in which the found words
 * stand out. A snippet arrives as one string with marks around the hits; `withHits` cuts it into
 * pieces, and `Snippet` styles them by their place. Pressing a row opens its page.
 */
import { Text } from 'react-native';
import type { KnowledgeSearchHit } from '#/core/records/knowledge';
import { LongList } from '#/platform/longList';
import { Hint } from '#/ui/controls/text';
import { inOrder } from '#/ui/inOrder';
import { openScreen } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { pagePath } from '../page/openSlug';

interface FoundProps {
  hits: readonly KnowledgeSearchHit[];
  /** Whether these are the hits for the text as it is typed now. */
  answered: boolean;
}

/** The pages that a search found. */
export function Found({ hits, answered }: FoundProps) {
  const styles = useStyles();
  // While the answer to the newest text is still out, an empty list draws nothing, so "Nothing
  // matches." isn't said about older text.
  if (hits.length === 0) return answered && <Hint style={styles.nothing}>Nothing matches.</Hint>;
  return (
    <LongList
      data={hits as KnowledgeSearchHit[]}
      // A page can be found more than once: in its text, and in one of its facts.
      keyExtractor={(_, place) => String(place)}
      renderItem={({ item }) => <HitRow hit={item} />}
      estimatedItemSize={84}
      keyboardDismissMode="on-drag"
      style={{ flex: 1 }}
      contentContainerStyle={{ paddingBottom: 48 }}
    />
  );
}

function HitRow({ hit: { page, snippet } }: { hit: KnowledgeSearchHit }) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={() => openScreen(pagePath(page))}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Text numberOfLines={1} style={styles.title}>
        {page.title}
      </Text>
      {snippet ? <Snippet text={snippet} /> : null}
    </Pressable>
  );
}

/**
 * The split keeps what its group captured, which puts the hits at the odd places: "a «boat»."
 * gives "a ", "boat" and ".", and only place 1 is highlighted. A snippet that begins with a hit
 * keeps to this too, because its first piece is then an empty string.
 */
function Snippet({ text }: { text: string }) {
  const styles = useStyles();
  return (
    <Text numberOfLines={3} style={styles.snippet}>
      {inOrder(withHits(text), (piece, place) =>
        place % 2 ? <Text style={styles.hit}>{piece}</Text> : piece,
      )}
    </Text>
  );
}

/** Every second piece stood between « and ». */
export const withHits = (text: string) => text.split(/«([^»]*)»/);

const useStyles = createStyles((c) => ({
  nothing: { marginTop: 28, textAlign: 'center' },
  row: { gap: 3, paddingVertical: 12, paddingHorizontal: 16 },
  pressed: { backgroundColor: c.surfaceHover },
  title: { fontFamily: fonts.sans, fontSize: 16, fontWeight: '600', color: c.textStrong },
  snippet: { ...type.body, color: c.textMuted },
  hit: { fontWeight: '700', color: c.textStrong, backgroundColor: c.warningSoft },
}));
