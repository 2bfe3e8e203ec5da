/*
 * Draws the menus for mentions, rooms and commands from entries that were found and ordered
 * beforehand. Each row passes a bare word to `onPick`, without its "@", "#" or "/"; whoever
 * supplies the callback adds the sign and edits the text. The menus share the row and heading
 * components and keep no state of their own.
 */
import { Text, View } from 'react-native';
import type { RoomRef } from '#/core/text/rooms';
import { Avatar } from '#/ui/controls/avatar';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import type { MenuRow } from '../slash/commands';
import type { Mentionable } from '../types';
import { CommandIcon } from './commandIcon';
import type { MentionOptions } from './mentions';
import { MenuHead, MenuItem } from './menuItem';

/**
 * Limits what is drawn, not what is found: of 20 matching rows the first 12 appear, so the order
 * of the rows decides which ones can be picked.
 */
const MOST_COMMANDS = 12;

interface MentionMenuProps {
  options: MentionOptions;
  onPick: (handle: string) => void;
}

/**
 * The entry for the whole room hands over its word through the same callback as a handle, so
 * picking it needs no special case. Each heading depends on its own list, so a query that matches
 * only people shows no heading for agents. Only agents get a second line.
 */
export function MentionMenu({ options: { room, agents, people }, onPick }: MentionMenuProps) {
  const styles = useStyles();
  return (
    <>
      {room && (
        <MenuItem
          lead={
            <View style={styles.everyone}>
              <Text style={styles.everyoneSign}>@</Text>
            </View>
          }
          title={room.label}
          label="Mention the whole room"
          onPress={() => onPick(room.word)}
        />
      )}
      {agents.length > 0 && <MenuHead>Agents · they'll start working</MenuHead>}
      {agents.map((agent) => (
        <MemberItem key={agent.id} member={agent} sub={agentLine(agent)} onPick={onPick} />
      ))}
      {people.length > 0 && <MenuHead>People</MenuHead>}
      {people.map((person) => (
        <MemberItem key={person.id} member={person} onPick={onPick} />
      ))}
    </>
  );
}

/**
 * An empty purpose also falls back to "Agent", which `??` wouldn't do. A purpose of "Plans trips"
 * with the computer offline gives "Plans trips · computer offline, will wait".
 */
function agentLine({ purpose, offline }: Mentionable): string {
  return `${purpose || 'Agent'} · ${offline ? 'computer offline, will wait' : 'ready'}`;
}

interface MemberItemProps {
  member: Mentionable;
  sub?: string;
  onPick: (handle: string) => void;
}

/**
 * The handle is nested in the name's text, so both share one line and are cut together when too
 * long. The handle is what gets picked, since names may contain spaces and a typed mention can't.
 */
function MemberItem({ member, sub, onPick }: MemberItemProps) {
  const styles = useStyles();
  const { name, handle, kind, photo, offline } = member;
  return (
    <MenuItem
      lead={<Avatar kind={kind} name={name} handle={handle} photo={photo} offline={offline} size={32} />}
      title={
        <Text numberOfLines={1} style={styles.name}>
          {name} <Text style={styles.handle}>@{handle}</Text>
        </Text>
      }
      sub={sub}
      label={`${name}, @${handle}`}
      onPress={() => onPick(handle)}
    />
  );
}

/**
 * Picks by name, not by id, because the name is what goes into the text. The heading is drawn even
 * above an empty list; `useSuggestions` offers this menu only when at least one room was found.
 */
export function RoomMenu({ rooms, onPick }: { rooms: RoomRef[]; onPick: (name: string) => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <>
      <MenuHead>Rooms</MenuHead>
      {rooms.map((room) => (
        <MenuItem
          key={room.id}
          lead={
            <View style={styles.roomLead}>
              {room.private ? (
                <Icon name="lock" size={16} color={c.warningText} />
              ) : (
                <Text style={styles.hash}>#</Text>
              )}
            </View>
          }
          title={
            <Text numberOfLines={1} style={styles.name}>
              {room.name}
            </Text>
          }
          sub={roomLine(room)}
          label={`#${room.name}`}
          onPress={() => onPick(room.name)}
        />
      ))}
    </>
  );
}

/**
 * Membership is tested first, so a room that isn't joined reads as public whatever `private` says.
 * That holds only as long as unjoined private rooms are kept out of the list. A joined public room
 * needs no second line.
 */
function roomLine(room: RoomRef): string | undefined {
  if (!room.joined) return 'Public room · not joined';
  return room.private ? 'Private room' : undefined;
}

/**
 * `state` is either true or the reason why the command can't be used. A reason is a truthy text as
 * well, hence the strict comparisons: it must disable the row and take the place of the
 * description. The key includes the source, so a built-in and a custom command of the same name
 * don't clash.
 */
export function CommandMenu({ rows, onPick }: { rows: MenuRow[]; onPick: (name: string) => void }) {
  const styles = useStyles();
  return (
    <>
      <MenuHead>Commands</MenuHead>
      {rows.slice(0, MOST_COMMANDS).map(({ command, state }) => (
        <MenuItem
          key={`${command.source} ${command.name}`}
          lead={<CommandIcon command={command} />}
          title={<Text style={styles.command}>/{command.name}</Text>}
          sub={state === true ? command.description : state}
          label={`/${command.name}`}
          disabled={state !== true}
          onPress={() => onPick(command.name)}
        />
      ))}
    </>
  );
}

/**
 * The sign for everyone and the box for a room's sign are 32 wide, like the avatars and command
 * tiles, so the titles of all rows start at the same place.
 */
const useStyles = createStyles((c) => ({
  everyone: {
    width: 32,
    height: 32,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.warningLine,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.warningSoft,
  },
  everyoneSign: { fontFamily: fonts.sans, fontSize: 15, fontWeight: '600', color: c.warningText },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  handle: { fontWeight: '400', color: c.textFaint },
  roomLead: { width: 32, alignItems: 'center' },
  hash: { fontFamily: fonts.mono, fontSize: 17, color: c.textMuted },
  command: { fontFamily: fonts.mono, fontSize: 14, lineHeight: 19, fontWeight: '600', color: c.textStrong },
}));
