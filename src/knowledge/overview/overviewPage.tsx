/*
 * Draws the body of the knowledge start: a search input, and below it either the hits or the tabs
 * with their list. The typed text goes to `useKnowledgeSearch`, and when that gives hits, they
 * take the place of the tabs. Otherwise `linesOf` builds the lines of the chosen tab, `keyOf`
 * names them and `draw` picks what to show for each kind. A proposal opened from its card is kept
 * in state and shown in a sheet.
 */
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { KnowledgeOverview, Proposal } from '#/core/records/knowledge';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { SearchInput } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { openScreen } from '#/ui/navigation';
import { useShortPull } from '#/ui/pull';
import { TabRow } from '#/ui/tabRow';
import { ProposalCard } from '../page/proposalCard';
import { ProposalSheet } from '../proposals/proposalSheet';
import { encoded } from '../text/encoded';
import { Found } from './found';
import { duePages, type Line, linesOf, type Tab } from './lines';
import { PageRow, PersonRow } from './rows';
import { useKnowledgeSearch } from './search';

interface OverviewPageProps {
  overview: KnowledgeOverview;
  refresh: () => void;
}

/** What waits for the member, every page and every person, and a search through all of it. */
export function OverviewPage({ overview, refresh }: OverviewPageProps) {
  const people = useWorkspaceValue((workspace) => workspace.people);
  // Kept above the switch between hits and tabs, so the same tab is still chosen when the list
  // comes back after a search.
  const [tab, setTab] = useState<Tab>('all');
  const [typed, setTyped] = useState('');
  const { hits, answered, error } = useKnowledgeSearch(typed);
  // Holds the proposal itself and not its id, so the sheet can still draw it after a refresh has
  // taken it out of the overview.
  const [opened, setOpened] = useState<Proposal>();
  const pull = useShortPull(refresh);
  const { proposals, pages } = overview;
  // Counts pages, not facts: one page with 4 due facts and another with 1 give "Review due · 2".
  const due = duePages(pages).length;

  // An empty array of hits is still truthy, so a search without matches draws `Found` and not the
  // tabs.
  return (
    <>
      <View style={{ paddingVertical: 10, paddingHorizontal: 16 }}>
        <SearchInput
          aria-label="Search knowledge"
          placeholder="Search pages, people and facts"
          autoCorrect={false}
          value={typed}
          onChangeText={setTyped}
        />
        {error && <ErrorLine>{error}</ErrorLine>}
      </View>
      {hits ? (
        <Found hits={hits} answered={answered} />
      ) : (
        <>
          <TabRow
            tabs={[
              { id: 'all', label: 'All' },
              { id: 'due', label: due > 0 ? `Review due · ${due}` : 'Review due' },
              { id: 'people', label: 'People' },
            ]}
            shown={tab}
            onSelect={setTab}
            style={{ marginBottom: 10 }}
          />
          <LongList
            // Another tab begins at its top.
            key={tab}
            data={linesOf(tab, overview, people)}
            keyExtractor={keyOf}
            getItemType={({ kind }) => kind}
            renderItem={({ item }) => draw(item, setOpened)}
            estimatedItemSize={86}
            refreshControl={pull}
            style={{ flex: 1 }}
            contentContainerStyle={{ paddingBottom: 48 }}
          />
        </>
      )}
      {opened && (
        <ProposalSheet
          proposal={opened}
          open={proposals}
          onClose={() => setOpened(undefined)}
          onDecided={(pageId) => {
            // A decision changes what is waiting, so the overview is loaded again whether or not
            // there is a page to go to.
            refresh();
            if (pageId) openScreen(`/knowledge/${encoded(pageId)}`);
          }}
        />
      )}
    </>
  );
}

function keyOf(line: Line): string {
  switch (line.kind) {
    case 'proposal':
      return line.proposal.id;
    case 'page':
      return line.page.id;
    case 'person':
      return line.person.id;
    // Labels and hints have no id, so their text is the key. This needs the texts within one list
    // to differ, as "Waiting for you", "Pages" and "People" do.
    default:
      return line.text;
  }
}

/**
 * `renderItem` calls this as a plain function, so hooks belong in the components that it returns
 * and not in here.
 */
function draw(line: Line, onOpen: (proposal: Proposal) => void): ReactNode {
  switch (line.kind) {
    case 'label':
      return <Label style={{ marginHorizontal: 18, marginBottom: 4 }}>{line.text}</Label>;
    case 'hint':
      return <Hint style={{ margin: 24, textAlign: 'center' }}>{line.text}</Hint>;
    case 'proposal':
      return (
        <View style={{ paddingHorizontal: 16, paddingVertical: 4 }}>
          <ProposalCard proposal={line.proposal} onOpen={() => onOpen(line.proposal)} />
        </View>
      );
    case 'page':
      return <PageRow page={line.page} />;
    case 'person':
      return <PersonRow person={line.person} excerpt={line.excerpt} />;
  }
}
