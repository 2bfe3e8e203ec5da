/*
 * Shows the sections of a bio that have text, in the order of SECTIONS, or a hint when none has.
 * The texts are drawn as Markdown, and links in them to other pages are opened through the pages
 * of the knowledge overview.
 */
import { Text, View } from 'react-native';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { useKnowledge } from '../knowledge';
import { useOpenSlug } from '../page/openSlug';
import { PageBody } from '../page/pageBody';
import { SECTIONS, type Texts } from './sections';

interface BioTextProps {
  memberId: string;
  texts: Texts;
  /** The name of the bio's own page in links. */
  slug: string | undefined;
}

/** A bio to read. */
export function BioText({ memberId, texts, slug }: BioTextProps) {
  const styles = useStyles();
  const { overview } = useKnowledge();
  // The index is held apart from the other pages, so it is added here for links to reach it. Until
  // the overview is there the list is empty, and the text is shown all the same.
  const pages = overview ? [overview.index, ...overview.pages] : [];
  const openSlug = useOpenSlug(pages);
  const written = SECTIONS.filter(({ key }) => texts[key]);
  if (written.length === 0) return <Nothing memberId={memberId} />;
  return written.map(({ key, heading }) => (
    <View key={key} style={styles.section}>
      <Text role="heading" aria-level={2} style={styles.heading}>
        {heading}
      </Text>
      <PageBody
        markdown={texts[key]}
        pages={pages}
        // A link to this same bio would open it over itself.
        onOpenSlug={(other) => other !== slug && openSlug(other)}
      />
    </View>
  ));
}

function Nothing({ memberId }: { memberId: string }) {
  // A member who isn't found gives no name, and a name of nothing but spaces is trimmed to an
  // empty one; both end in "They hasn't" being avoided for a known name such as "Ada Moss", which
  // is shortened by firstName.
  const { own, name } = useWorkspaceValue(({ me, member }) => ({
    own: me.id === memberId,
    name: member(memberId)?.displayName.trim(),
  }));
  return (
    <Hint style={{ marginTop: 0 }}>
      {own
        ? "Tell the team (and their agents) what you look after and what you're working on."
        : `${name ? firstName(name) : 'They'} hasn't written a bio yet.`}
    </Hint>
  );
}

const useStyles = createStyles((c) => ({
  section: { gap: 6 },
  heading: { fontFamily: fonts.sans, fontSize: 17, lineHeight: 23, fontWeight: '700', color: c.textStrong },
}));
