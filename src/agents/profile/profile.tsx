/*
 * Draws an agent's page: a header, a row of tabs, the section of the shown tab and a save bar at
 * the foot. The state that has to outlive a tab lives here, such as the settings draft and the
 * loaded facts and stats, and is handed to whichever section is mounted. The bar comes from the
 * section itself through FooterContext, or else from the draft's changes on the shown tab. Leaving
 * the page is guarded by the unsaved changes of the visible tabs together, not just the shown one.
 */
import { type ComponentType, type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLoaded } from '#/core/loaded';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PageWithFields } from '#/platform/pageWithFields';
import { AboveKeyboard } from '#/ui/aboveKeyboard';
import { Icon } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { TabRow } from '#/ui/tabRow';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useUnsavedBack } from '#/ui/unsavedBack';
import { AbilitiesSection } from './abilities/abilitiesSection';
import { ActivitySection } from './activity/activitySection';
import { useAgentStats } from './activity/agentStats';
import { type Agent, SAVE_GROUPS, type SaveGroup } from './draft';
import { MemorySection } from './memory/memorySection';
import { OverviewSection } from './overview/overviewSection';
import { OwnershipSection } from './ownership/ownershipSection';
import { PickRoomSheet } from './pickRoomSheet';
import { ProfileHeader } from './profileHeader';
import { FooterContext, SaveBar, type SaveFooter } from './saveFooter';
import type { SectionProps } from './section';
import { SharingSection } from './sharing/sharingSection';
import { TAB_LABELS, type TabId, visibleTabs } from './tabs';
import { ToolsSection } from './tools/toolsSection';
import { useToolForm } from './tools/useToolEdits';
import { UsageSection } from './usage/usageSection';
import { type DraftEditor, useAgentDraft } from './useAgentDraft';
import { VersionsSection } from './versions/versionsSection';
import { RunsOnSection } from './whereItRuns/runsOnSection';

/**
 * Typed as a full record, so a new TabId doesn't compile until it has a section here.
 */
const SECTIONS: Record<TabId, ComponentType<SectionProps>> = {
  overview: OverviewSection,
  'runs-on': RunsOnSection,
  abilities: AbilitiesSection,
  tools: ToolsSection,
  sharing: SharingSection,
  ownership: OwnershipSection,
  versions: VersionsSection,
  memory: MemorySection,
  activity: ActivitySection,
  usage: UsageSection,
};

/**
 * Under these tabs DesktopNote is shown, and only to viewers who can edit.
 */
const SET_ON_DESKTOP: readonly TabId[] = ['runs-on', 'tools', 'abilities'];

/**
 * Counts the children of Page: 0 is the header, 1 the view with the tabs. Starting at 1 keeps the
 * tabs in place when the header grows or shrinks, so a child added before them would have to move
 * this number.
 */
const BELOW_HEADER = { minIndexForVisible: 1 };

interface ProfileProps {
  agent: Agent;
  /** The tab to begin with. */
  tab?: TabId;
}

/** One agent: who it is, and a tab for each part of it. */
export function Profile({ agent, tab = 'overview' }: ProfileProps) {
  const styles = useStyles();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const canEdit = useWorkspaceValue(({ canManageAgent }) => canManageAgent(agent));
  // Depends on the agent, the viewer and what the server supports, so a tab can vanish while the
  // profile is open.
  const tabs = useWorkspaceValue((workspace) =>
    visibleTabs(agent.agent, workspace.me, (feature) => serverHas(workspace, feature)),
  );
  const draft = useAgentDraft(agent, canEdit);
  const tools = useToolForm(agent);
  const facts = useLoaded(agent.id, api.memories);
  const stats = useAgentStats(agent.id);
  // The `tab` prop only sets the first value; a later change of the prop doesn't switch tabs.
  const [selected, setSelected] = useState<TabId>(tab);
  // Set by the mounted section through FooterContext; null when it has no unsaved changes of its
  // own.
  const [footer, setFooter] = useState<SaveFooter | null>(null);
  const [picking, setPicking] = useState(false);

  // Falls back to the overview when the selected tab isn't visible. `selected` is left as it is,
  // so the tab is shown again should it return.
  const shown = tabs.includes(selected) ? selected : 'overview';
  const select = (next: TabId) => {
    setSelected(next);
    // No event tells what the agent has learned since, and a load that was refused may be allowed by now.
    if (next === 'memory') facts.reload();
    if (next === 'activity') stats.reload();
  };
  const Section = SECTIONS[shown];
  // The two counts are undefined until their loads have a value, and the tabs then carry no
  // number.
  const badges: Badges = {
    ...recordBadges(agent),
    memory: facts.value?.length,
    activity: stats.value?.runsThisWeek,
  };
  // A footer registered by the section wins over the draft's, as there is room for one bar only.
  const bar = footer ?? draftFooter(draft, shown);
  // Left out while the tool form is busy, so going back during its save isn't held up as a loss of
  // changes.
  const toolsUnsaved = canEdit && tools.changed && !tools.busy;
  // Every visible tab is checked, because a draft edited on one tab is still there after moving to
  // another.
  const unsaved = footer !== null || toolsUnsaved || tabs.some((id) => unsavedIn(draft, id) > 0);
  // The guard is off while the bar is saving. Its callback has to drop all three places that can
  // hold changes: the draft, the tool form and the section's own footer.
  const back = useUnsavedBack(unsaved && !bar?.saving, () => {
    draft.discard();
    tools.clear();
    footer?.cancel();
  });

  return (
    <View style={styles.screen}>
      <NavBar onBack={back} />
      <Page bottomOffset={bar ? 96 : 24}>
        <ProfileHeader agent={agent} onUseInRoom={() => setPicking(true)} onMemory={() => select('memory')} />
        <View collapsable={false}>
          <TabRow
            reveals
            tabs={tabs.map((id) => {
              // An unsaved mark takes the place of the usual badge: a memory count of 12 would
              // give way to "unsaved" if that tab had draft changes.
              const warns = unsavedIn(draft, id) > 0;
              return { id, label: TAB_LABELS[id], badge: warns ? 'unsaved' : badges[id], warns };
            })}
            shown={shown}
            onSelect={select}
            style={styles.tabs}
          />
          <FooterContext value={setFooter}>
            <Section agent={agent} canEdit={canEdit} draft={draft} facts={facts} stats={stats} />
          </FooterContext>
          {canEdit && SET_ON_DESKTOP.includes(shown) && <DesktopNote />}
        </View>
      </Page>
      {bar && <BarOverKeyboard {...bar} />}
      {picking && <PickRoomSheet agent={agent} onClose={() => setPicking(false)} />}
    </View>
  );
}

/**
 * The header and the tabs below. The header changes its height while a run is on: once the person has
 * scrolled, the tabs then stay where they are. At the top that would push the header out of sight.
 *
 * Neither may be `collapsable`: once the person scrolls, a phone would take their content out and put it in
 * again, and the keyboard would close.
 */
function Page({ bottomOffset, children }: { bottomOffset: number; children: ReactNode }) {
  const styles = useStyles();
  // Changes only when the offset crosses 0, so scrolling further down sets the same value and
  // causes no new layout.
  const [scrolled, setScrolled] = useState(false);
  return (
    <PageWithFields
      bottomOffset={bottomOffset}
      onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > 0)}
      maintainVisibleContentPosition={scrolled ? BELOW_HEADER : undefined}
      contentContainerStyle={styles.page}
    >
      {children}
    </PageWithFields>
  );
}

/**
 * Only tabs that are keys of SAVE_GROUPS have settings in the draft; the others count as having
 * nothing unsaved there.
 */
const isGroup = (tab: TabId): tab is SaveGroup => tab in SAVE_GROUPS;

function unsavedIn(draft: DraftEditor, tab: TabId): number {
  return isGroup(tab) ? draft.dirty(SAVE_GROUPS[tab]).length : 0;
}

/**
 * Builds the bar for the shown tab alone. With two changes here and one on another tab it says 2,
 * and both Save and Discard leave that other one untouched.
 */
function draftFooter(draft: DraftEditor, tab: TabId): SaveFooter | null {
  const count = unsavedIn(draft, tab);
  if (count === 0 || !isGroup(tab)) return null;
  return {
    count,
    saving: draft.saving,
    save: () => draft.save(tab),
    cancel: () => draft.reset(tab),
  };
}

type Badges = Partial<Record<TabId, string | number | null>>;

function recordBadges({ agent }: Agent): Badges {
  const { needsOwnerSince, ownership, copiedFrom, configVersion } = agent;
  // An agent that wasn't copied, or whose source has no known latest version, is never outdated.
  // Copied at version 3 with 5 as the latest, it gets the "update" badge; any difference counts,
  // not just a higher number.
  const outdated = copiedFrom?.latestVersion !== undefined && copiedFrom.latestVersion !== copiedFrom.version;
  // Without a configVersion this stays empty and the tab has no badge; with version 4 it reads
  // "v4".
  const version = configVersion && `v${configVersion.version}`;
  return {
    ownership: needsOwnerSince ? 'needs owner' : ownership === 'workspace' ? 'workspace' : null,
    versions: outdated ? 'update' : version,
  };
}

function DesktopNote() {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.desktop}>
      <Icon name="laptop" size={15} color={c.textFaint} style={styles.desktopIcon} />
      <Text style={styles.desktopText}>
        Other agent tools (ACP), its MCP servers' keys, evaluations and what it takes from its computer are
        set on the desktop app.
      </Text>
    </View>
  );
}

/**
 * SaveBar pads its foot by the bottom inset, or 12 if that is more. The overlap is the part beyond
 * 12: an inset of 34 gives 22, and one of 12 or less gives 0.
 */
function BarOverKeyboard(footer: SaveFooter) {
  const insets = useSafeAreaInsets();
  return (
    <AboveKeyboard overlap={Math.max(insets.bottom - 12, 0)}>
      <SaveBar {...footer} />
    </AboveKeyboard>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  page: { paddingBottom: 48 },
  tabs: { marginTop: 20 },
  desktop: { flexDirection: 'row', gap: 10, marginTop: 28, marginHorizontal: 18 },
  desktopIcon: { marginTop: 1 },
  desktopText: { ...type.small, flex: 1, color: c.textFaint },
}));
