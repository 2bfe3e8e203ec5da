/*
 * Shows a page for reading: title, pills, open proposals, Markdown and facts, under a bar whose
 * buttons depend on what the person may do. Editing and sheets are left to the caller through
 * `onEdit` and `onOpen`. The page, its proposals and its facts come in `detail`, while the other
 * pages come from the knowledge overview, which may not be there yet. The body needs both, to tell
 * links to written pages from links to unwritten ones.
 */
import { Text, View } from 'react-native';
import type { PageDetail } from '#/core/records/knowledge';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ScrollView } from '#/platform/scrollView';
import { Button, IconButton } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { useShortPull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { FactsSection } from '../facts/factsSection';
import { useKnowledge } from '../knowledge';
import { useOpenSlug } from './openSlug';
import { PageBody } from './pageBody';
import type { PageSheet } from './pageSheets';
import { PageScope, Pill } from './pill';
import { ProposalCard } from './proposalCard';

interface PageViewProps {
  detail: PageDetail;
  /**
   * Run when the person pulls the page down, whether or not anything has changed.
   */
  reload: () => void;
  /** The page or its facts have changed. */
  onChanged: () => void;
  onEdit: () => void;
  /**
   * The view just says which sheet and with what content; for a proposal the whole record goes
   * along, not its id.
   */
  onOpen: (sheet: PageSheet) => void;
}

/** A page to read. */
export function PageView({ detail, reload, onChanged, onEdit, onOpen }: PageViewProps) {
  const styles = useStyles();
  const { overview } = useKnowledge();
  const { page, proposals, entries } = detail;
  // The overview keeps the index apart from the other pages, so it is put back in front here.
  // Until the overview has loaded, the list is empty.
  const pages = overview ? [overview.index, ...overview.pages] : [];
  // Gets the list as it is, while the body gets it with the current page added at the end. That
  // way a link to this page has something to match even before the overview is there, though a tap
  // on it does nothing.
  const openSlug = useOpenSlug(pages);
  const pull = useShortPull(reload);

  // `canEdit` and `canManage` are asked separately: somebody may edit the text without seeing the
  // settings button. A body of nothing but white space counts as unwritten and gives way to the
  // empty state, where "Write it" appears just for those who can edit. The facts are shown in
  // either case.
  return (
    <>
      <NavBar
        title={page.kind === 'index' ? 'The Index' : 'Knowledge'}
        onBack={goBack}
        actions={
          <>
            {page.canEdit && <IconButton icon="pencil" label="Edit" onPress={onEdit} />}
            <IconButton icon="history" label="History" onPress={() => onOpen({ name: 'history' })} />
            {page.canManage && (
              <IconButton
                icon="settings-2"
                label="Page settings"
                onPress={() => onOpen({ name: 'settings' })}
              />
            )}
          </>
        }
      />
      <ScrollView refreshControl={pull} contentContainerStyle={styles.page}>
        <Text role="heading" aria-level={1} style={styles.title}>
          {page.title}
        </Text>
        <View style={styles.pills}>
          {page.kind === 'index' && <Pill text="Start here" />}
          <PageScope {...page} />
          {page.tags.map((tag) => (
            <Pill key={tag} tone="tag" text={tag} />
          ))}
          {page.editPolicy === 'owners' && <Pill icon="lock" text="Owners edit" />}
          <VersionLine {...page} />
        </View>
        {proposals.map((proposal) => (
          <ProposalCard
            key={proposal.id}
            proposal={proposal}
            onOpen={() => onOpen({ name: 'proposal', proposal })}
          />
        ))}
        {page.body.trim() ? (
          <PageBody
            markdown={page.body}
            pages={[...pages, page]}
            // A link to this same page would open it over itself.
            onOpenSlug={(slug) => slug !== page.slug && openSlug(slug)}
            // Before the overview is there, nobody knows which pages nobody has written.
            onNewPage={overview && page.canEdit ? (title) => onOpen({ name: 'new', title }) : undefined}
          />
        ) : (
          <View style={styles.empty}>
            <Hint style={styles.unspaced}>Nothing written yet.</Hint>
            {page.canEdit && (
              <Button size="sm" icon="pencil" onPress={onEdit}>
                Write it
              </Button>
            )}
          </View>
        )}
        <FactsSection pageId={page.id} entries={entries} canEdit={page.canEdit} onChanged={onChanged} />
      </ScrollView>
    </>
  );
}

/**
 * For version 3, saved by Ana and looked after by Bo, the line starts with "v3 · Updated", then
 * the day, and ends in " by Ana · Looked after by Bo".
 */
function VersionLine({ version, updatedAt, updatedBy, ownerId }: PageDetail['page']) {
  const styles = useStyles();
  const today = useToday();
  // Each part brings its own leading space or separator, so leaving one out leaves no stray dot
  // behind. With a null id the `&&` yields null, which React draws as nothing.
  const [writer, owner] = useWorkspaceValue(({ displayName }) => [
    updatedBy && ` by ${displayName(updatedBy)}`,
    ownerId && ` · Looked after by ${displayName(ownerId)}`,
  ]);
  // The day is worded relative to `today`, which comes from a hook and not from a clock read here.
  return (
    <Text style={styles.version}>
      v{version} · Updated {formatDay(updatedAt, today)}
      {writer}
      {owner}
    </Text>
  );
}

const useStyles = createStyles((c) => ({
  page: { gap: 14, padding: 16, paddingBottom: 64 },
  title: { ...serif(28, 1.15, -0.02), color: c.textStrong },
  pills: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6, rowGap: 8 },
  // A line of its own, with nothing above it where there are no pills.
  version: { ...type.meta, width: '100%', color: c.textFaint },
  empty: { gap: 12 },
  unspaced: { marginTop: 0 },
}));
