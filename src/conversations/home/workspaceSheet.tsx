/*
 * Lists the workspaces of the known servers and lets the person switch, join, create or add a
 * server. The entries come from the session's directory, which is refreshed once when the list
 * appears, with the active account standing in while the directory is empty. A press goes through
 * the sheet's close, which is given the switch or the navigation as a callback. The rows put
 * reachability, mentions and unread messages into words and marks.
 */
import { useEffect, useEffectEvent } from 'react';
import { Text, View } from 'react-native';
import type { WorkspaceSummary } from '#/core/records/workspace';
import { serverHost } from '#/core/server/address';
import { type DirectoryEntry, type SessionContext, useSession } from '#/core/session/context';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { WorkspaceTile } from '#/ui/controls/avatar';
import { Count, Dot } from '#/ui/controls/marks';
import { Icon, type IconName } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';

export function WorkspaceSheet({ onClose }: { onClose: () => void }) {
  return (
    <Sheet dark title="Workspaces" sub="Switch between teams and servers" onClose={onClose}>
      <WorkspaceList />
    </Sheet>
  );
}

/**
 * The route is also the React key, so no two actions may share one; the query keeps the two
 * '/join' routes apart.
 */
const ACTIONS: { icon: IconName; label: string; route: string }[] = [
  { icon: 'ticket', label: 'Join with an invite code', route: '/join' },
  { icon: 'plus', label: 'Create a workspace', route: '/join?create=1' },
  { icon: 'server', label: 'Add another server', route: '/server?add=1' },
];

/**
 * Apart from WorkspaceSheet, since useSheet must be called beneath the Sheet.
 */
function WorkspaceList() {
  const styles = useStyles();
  const { close } = useSheet();
  const session = useSession();
  const { id: activeId, connection } = useWorkspaceValue(({ state, connection }) => ({
    id: state.workspace.id,
    connection,
  }));
  const { account, me, switchWorkspace } = session;
  // An effect event calls the session's current refreshDirectory without being a dependency, so
  // the effect below runs on mount and not whenever the session changes.
  const refreshDirectory = useEffectEvent(session.refreshDirectory);
  useEffect(() => {
    // A failed refresh stays silent, because the list can still show the entries it has; the catch
    // keeps it from becoming an unhandled rejection.
    refreshDirectory().catch(() => {});
  }, []);

  // A server that answers but has no workspaces offers to join or create one, by switching to it
  // with null as the workspace. One that can't be reached gets no such offer, as its empty list
  // may not be the truth.
  return (
    <>
      {entriesOf(session, connection === 'online').map(({ account: { server, userId }, ...entry }) => (
        <View key={`${server}|${userId}`} style={styles.server}>
          <View style={styles.host}>
            <Dot status={entry.reachable ? 'on' : 'off'} />
            <Text numberOfLines={1} style={styles.hostText}>
              {serverHost(server)}
            </Text>
          </View>
          {entry.workspaces.map((workspace) => {
            // The server is compared as well as the id, because ids from different servers may
            // coincide. Pressing the selected workspace closes the sheet without switching.
            const selected = workspace.id === activeId && server === account?.server;
            return (
              <WorkspaceRow
                key={workspace.id}
                workspace={workspace}
                reachable={entry.reachable}
                selected={selected}
                onPress={() => close(selected ? undefined : () => switchWorkspace(server, workspace.id))}
              />
            );
          })}
          {entry.reachable && entry.workspaces.length === 0 && (
            <Action
              icon="plus"
              label="Join or create a workspace"
              onPress={() => close(() => switchWorkspace(server, null))}
            />
          )}
        </View>
      ))}
      <View style={styles.divider} />
      {ACTIONS.map(({ icon, label, route }) => (
        <Action key={route} icon={icon} label={label} onPress={() => close(() => openScreen(route))} />
      ))}
      {me && <Text style={styles.person}>Signed in as {me.user.name}</Text>}
    </>
  );
}

/** Until the servers have answered for the first time, only the active account's workspaces are known. */
function entriesOf({ directory, account, me }: SessionContext, online: boolean): DirectoryEntry[] {
  // Without an account there is nothing to stand in, so the empty directory is returned as it is.
  if (directory.length > 0 || !account) return directory;
  // For this one entry, the workspace's own connection tells whether the server is reachable. If
  // me isn't there yet, the entry has no workspaces.
  return [{ account, workspaces: me?.workspaces ?? [], reachable: online, lastSeenAt: null }];
}

/**
 * Takes the hallway colours, as it sits on the dark sheet.
 */
function Action({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.action, pressed && styles.lit]}
    >
      <Icon name={icon} size={19} color={c.hallwayTextMuted} />
      <Text style={styles.actionLabel}>{label}</Text>
    </Pressable>
  );
}

interface WorkspaceRowProps {
  workspace: WorkspaceSummary;
  reachable: boolean;
  selected: boolean;
  onPress: () => void;
}

function WorkspaceRow({ workspace, reachable, selected, onPress }: WorkspaceRowProps) {
  const styles = useStyles();
  const { name, logoUrl, role, agents } = workspace;
  // The type check lets a count of 0 through, which a plain truth test would drop. A missing count
  // becomes false and is filtered out before joining, so a workspace with just a role shows the
  // role without a dot.
  const about = [role, typeof agents === 'number' && plural(agents, 'agent')];
  return (
    <Pressable
      role="button"
      aria-selected={selected}
      onPress={onPress}
      style={({ pressed }) => [styles.workspace, (selected || pressed) && styles.lit]}
    >
      <WorkspaceTile name={name} logoUrl={logoUrl} size={40} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text numberOfLines={1} style={styles.detail}>
          {reachable ? about.filter(Boolean).join(' · ') : "Can't reach server"}
        </Text>
      </View>
      <RowEnd workspace={workspace} reachable={reachable} selected={selected} />
    </Pressable>
  );
}

/**
 * Shows a single mark, the first that applies: the check for the selected workspace, then
 * mentions, then unread messages, then the sign for an unreachable server. With 2 mentions and 5
 * unread, the row shows the 2.
 */
function RowEnd({ workspace, reachable, selected }: Omit<WorkspaceRowProps, 'onPress'>) {
  const { c } = useTheme();
  const styles = useStyles();
  // Being selected outranks the counts, so the active workspace shows none here.
  if (selected) return <Icon name="check" size={19} color={c.agent} />;
  if (workspace.mentions > 0) {
    return <Count at n={workspace.mentions} label={plural(workspace.mentions, 'mention')} />;
  }
  // The bare number would say little to a screen reader, so the view is announced as one image
  // with the label “5 unread”.
  if (workspace.unread > 0) {
    return (
      <View role="img" aria-label={`${workspace.unread} unread`} style={styles.unread}>
        <Text style={styles.unreadText}>{workspace.unread}</Text>
      </View>
    );
  }
  // An unreachable workspace with unread messages has already returned its count above; the row's
  // second line still says that the server can't be reached.
  return reachable ? null : <Icon name="wifi-off" size={17} color={c.hallwayTextFaint} />;
}

/**
 * “lit” is shared: it marks a pressed action, and a workspace row that is pressed or selected. In
 * “words”, flex: 1 takes the free width, so long names are cut off and the mark stays at the row's
 * end.
 */
const useStyles = createStyles((c) => ({
  server: { marginBottom: 10 },
  host: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 8, paddingHorizontal: 10 },
  hostText: { ...type.meta, flexShrink: 1, color: c.hallwayTextFaint },
  workspace: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingHorizontal: 10,
    borderRadius: 14,
  },
  lit: { backgroundColor: 'rgba(255,255,255,0.06)' },
  words: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 20, fontWeight: '600', color: '#FFFFFF' },
  detail: { ...type.small, color: c.hallwayTextFaint },
  unread: {
    minWidth: 20,
    height: 20,
    paddingHorizontal: 6,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.14)',
  },
  unreadText: { fontFamily: fonts.mono, fontSize: 11, fontWeight: '600', color: c.hallwayText },
  divider: { height: 1, marginBottom: 6, backgroundColor: c.hallwayLine },
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    minHeight: 48,
    paddingHorizontal: 12,
    borderRadius: 14,
  },
  actionLabel: { fontFamily: fonts.sans, fontSize: 15, fontWeight: '500', color: c.hallwayText },
  person: { ...type.meta, marginTop: 10, textAlign: 'center', color: c.hallwayTextFaint },
}));
