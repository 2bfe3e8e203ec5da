/*
 * Shows a conversation's details in a sheet with tabs, of which only the chosen one is mounted.
 * The outer component works out the title and the line beneath it, then hands everything but the
 * close callback to an inner one, which holds the chosen tab. What the server supports decides
 * whether a room gets a tab for follows, and the same check inside that tab picks its sections.
 * Rooms and direct messages differ in title, counts and settings.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { RoomFeeds } from '#/integrations/follows/roomFeeds';
import { RoomGithub } from '#/integrations/follows/roomGithub';
import { Segmented, type SegmentedOption } from '#/ui/controls/segmented';
import { Label } from '#/ui/controls/text';
import { RoomTitle } from '#/ui/navBar';
import { Sheet } from '#/ui/sheet';
import { SheetScroll } from '#/ui/sheetScroll';
import { Files } from './infoSheet/files';
import { Members } from './infoSheet/members';
import { Pins } from './infoSheet/pins';
import { DmSettings, RoomSettings } from './infoSheet/settings';
import { useConversationAgents, useConversationMembers } from './infoSheet/takingPart';

export type InfoTab = 'members' | 'files' | 'pins' | 'github' | 'settings';

interface InfoSheetProps {
  conversation: ConversationRecord;
  initialTab?: InfoTab;
  onClose: () => void;
  /** Brings in an agent, where that is needed for it to take part. */
  onBring?: () => void;
  /** Shows a pinned message; `parentId` is its thread's root. */
  onJump: (messageId: string, parentId: string | null) => void;
}

/** A conversation's details: who is in it, what it holds and how it is set up. */
export function InfoSheet({ onClose, ...info }: InfoSheetProps) {
  const { conversation } = info;
  // Asked for rooms too, though only other conversations show it: a hook can't be called on a
  // condition.
  const title = useWorkspaceValue(({ conversationTitle }) => conversationTitle(conversation));
  const room = conversation.kind === 'room';
  return (
    <Sheet
      full
      // Each tab scrolls by itself, and starts at its top.
      scroll={false}
      title={room ? <RoomTitle name={conversation.name ?? ''} locked={conversation.private} /> : title}
      sub={room ? roomKind(conversation) : 'Only the people here can see this'}
      onClose={onClose}
    >
      <Info {...info} />
    </Sheet>
  );
}

/**
 * The field is renamed because private is a reserved word in a module and can't name a variable.
 */
function roomKind({ private: hidden }: ConversationRecord): string {
  return hidden ? 'Private room' : 'Public room';
}

function Info({ conversation, initialTab = 'members', onBring, onJump }: Omit<InfoSheetProps, 'onClose'>) {
  // The prop counts on the first render only. A later change of it doesn't move the person to
  // another tab.
  const [tab, setTab] = useState(initialTab);
  const room = conversation.kind === 'room';
  const members = useConversationMembers(conversation).length;
  const agents = useConversationAgents(conversation).length;
  const follows = useFollows();

  // In a public room the first number leaves the agents out: 4 members and 2 agents give 4 there,
  // but 6 in a private room or a direct message. The entry for follows is false outside rooms, or
  // where the server has neither kind, and is filtered out before the control gets the options.
  const tabs: (SegmentedOption<InfoTab> | false)[] = [
    ['members', 'Members', room && !conversation.private ? members : members + agents],
    ['files', 'Files'],
    ['pins', 'Pinned', conversation.pinCount],
    room && (follows.github || follows.feeds) && ['github', follows.feeds ? 'Follows' : 'GitHub'],
    ['settings', 'Settings'],
  ];

  return (
    <View style={{ flex: 1, gap: 12 }}>
      <Segmented
        value={tab}
        onChange={setTab}
        options={tabs.filter((option) => option !== false)}
        uneven
        style={{ marginHorizontal: 0 }}
      />
      {tab === 'members' && <Members conversation={conversation} onBring={onBring} />}
      {tab === 'files' && <Files conversation={conversation} />}
      {tab === 'pins' && <Pins conversation={conversation} onJump={onJump} />}
      {tab === 'github' && <Follows room={conversation} />}
      {tab === 'settings' &&
        (room ? <RoomSettings conversation={conversation} /> : <DmSettings conversation={conversation} />)}
    </View>
  );
}

/** What the rooms of this workspace can follow. */
function useFollows() {
  return useWorkspaceValue((workspace) => ({
    github: serverHas(workspace, 'github-notifications'),
    feeds: serverHas(workspace, 'feeds'),
  }));
}

/**
 * The heading is needed only when both kinds stand below each other. With GitHub alone, the tab
 * itself already bears that name.
 */
function Follows({ room }: { room: ConversationRecord }) {
  const { github, feeds } = useFollows();
  return (
    <SheetScroll style={{ flex: 1 }}>
      {github && feeds && <Label>GitHub</Label>}
      {github && <RoomGithub room={room} />}
      {feeds && <RoomFeeds room={room} />}
    </SheetScroll>
  );
}
