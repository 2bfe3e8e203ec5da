/*
 * Shows the sheet for creating a room and sees the request through. The form's text becomes a
 * slug, which is checked against the known room names on each render, while the ids picked in the
 * list are split into people and agents. Pressing the button calls `create` with a `finish`
 * function that comes from the button itself. `create` stops at a name problem, or else sends the
 * request, stores the resulting room in the workspace and then calls `finish`. That closes the
 * sheet, shows a toast and hands the room to the caller.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import { useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { ConversationRecord } from '#/core/records/conversations';
import type { RoomFields } from '#/core/server/api/conversations';
import { firstName, joinNames } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { toggled } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Icon } from '#/ui/icon';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { callableAgents } from '../rules';
import { MemberPicker } from './memberPicker';
import { ROOM_NAME_MAX, roomNameProblem, roomSlug, TOPIC_MAX } from './names';
import { PrivacyCard } from './privacyCard';
import { SmallNote } from './smallNote';

interface CreateRoomSheetProps {
  onClose: () => void;
  /**
   * Called from the callback given to the sheet's `close`, after the toast. The room has been put
   * into the workspace by then.
   */
  onCreated: (room: ConversationRecord) => void;
}

export function CreateRoomSheet({ onClose, onCreated }: CreateRoomSheetProps) {
  // Read at the moment of sending, so that `create` works with the workspace as it is then and not
  // as it was at the last render.
  const workspaceNow = useWorkspaceNow();
  const taken = useTakenNames();
  // The person is left out, since they are in the room anyway: the footer names them as "You", and
  // `isMade` adds their id itself.
  const people = useWorkspaceValue((workspace) =>
    workspace.people.filter(({ id }) => id !== workspace.me.id),
  );
  const agents = useWorkspaceValue(callableAgents);
  // `selected` holds the ids of people and agents together. They are told apart later by the list
  // in which an id is found.
  const form = useForm('new room', { name: '', topic: '', isPrivate: false, selected: [] as string[] });
  const { name, topic, isPrivate, selected } = form.fields;
  // Set by the first press of the button. Until then an untouched, empty name shows the hint and
  // not "Give it a name."
  const [tried, setTried] = useState(false);
  // The reason why a send failed. It takes precedence over the problem found here, and typing
  // another name clears it.
  const [refusal, setRefusal] = useState<string>();
  const list = useRef<LegendListRef>(null);
  // The reason stands under the name, which is out of sight when the list was scrolled down.
  const showName = () => void list.current?.scrollToOffset({ offset: 0, animated: true });
  // A call without a reason clears the old refusal and leaves the list where it is.
  const { busy: sending, run } = useBusy((reason) => {
    setRefusal(reason);
    if (reason) showName();
  });
  const busy = sending || form.busy;

  /**
   * The name as it was last sent: it was free then. If it is taken now, that may be by the new room itself,
   * whose answer got lost.
   */
  const [sentName, setSentName] = useState<string>();

  // The field keeps the text as typed, and the slug is what gets checked and sent: "Launch Plan"
  // is sent as "launch-plan".
  const slug = roomSlug(name);
  // After a try with "launch-plan" whose answer was lost, that name may be among the taken ones.
  // Leaving it out here lets the same press go through to `form.once` again, which can look for
  // the room.
  const problem = roomNameProblem(
    slug,
    taken.filter((other) => other !== sentName),
  );
  // While the sheet closes, the new room itself has the name.
  const error = refusal ?? ((name.trim() || tried) && !busy ? problem : undefined);
  const isSelected = ({ id }: { id: string }) => selected.includes(id);
  // Agents picked for a private room wait in the selection while the room is public.
  const offered = isPrivate ? agents : [];
  // Worked out from the lists on each render, so an id that is in neither list is not sent. With
  // "ben" and the agent "scout" selected, a public room gets ben alone. Switching to private
  // brings scout back without another pick.
  const added = { people: people.filter(isSelected), agents: offered.filter(isSelected) };

  // Takes `finish` from the button, because the button is what gets `close` from `useSheet`.
  // `tried` is set before the check, so that a press with an empty name brings up its error.
  const create = async (finish: (room: ConversationRecord) => void) => {
    setTried(true);
    if (problem) return showName();
    const make = async () => {
      const { api, upsertConversation, state, me } = workspaceNow();
      // Set before the request goes out, so that the name is remembered even when the request
      // fails.
      setSentName(slug);
      // Built once for each send, so that the search for an existing room compares with exactly
      // what `createRoom` is given.
      const fields = {
        name: slug,
        topic: topic.trim(),
        private: isPrivate,
        memberIds: added.people.map(({ id }) => id),
        agentIds: added.agents.map(({ id }) => id),
      };
      // Gets the conversations known at this moment, a way to find a room that fits this request,
      // and the request itself. The search is there for a try that made the room although its
      // answer never arrived.
      const room = await form.once({
        known: [...state.conversations.values()],
        // A room counts when all its details fit, not just its name. Otherwise somebody else's
        // room of the same name would pass for the new one.
        look: async () => (await api.conversations()).filter((one) => isMade(one, fields, me.id)),
        make: () => api.createRoom(fields),
        named: slug,
      });
      // The workspace has to know the room before `finish` runs, since `onCreated` may go on to
      // use it.
      upsertConversation(room);
      finish(room);
    };
    await run(() => form.send(make, () => true));
  };

  return (
    <Sheet
      full
      scroll={false}
      title="Create a room"
      sub="Where people and agents work together"
      onClose={onClose}
      foot={
        <CreateButton
          isPrivate={isPrivate}
          busy={busy}
          names={[...added.people, ...added.agents].map(({ displayName }) => displayName)}
          onCreate={create}
          onCreated={onCreated}
        />
      }
    >
      <MemberPicker
        list={list}
        people={people}
        agents={offered}
        selected={selected}
        onToggle={(id) => busy || form.set((now) => ({ selected: toggled(now.selected, id) }))}
        note={
          isPrivate ? (
            <SmallNote
              icon="eye"
              text="Agents added now can read everything said here. Others can be brought in later."
            />
          ) : (
            <SmallNote
              icon="agent"
              text="Agents need no adding: anyone they're shared with can mention them here."
            />
          )
        }
      >
        <FormFields form={form}>
          <Label>Name</Label>
          <NameInput
            name={name}
            isPrivate={isPrivate}
            invalid={Boolean(error)}
            onChange={(next) => {
              form.set({ name: next });
              // The refusal was about the name sent before. If it stayed, it would hide any
              // problem of the new name, as `error` looks at it first.
              setRefusal(undefined);
            }}
          />
          {error ? <ErrorLine>{error}</ErrorLine> : <NameHint slug={slug} />}
          <Label>Topic</Label>
          <Input
            value={topic}
            onChangeText={(text) => form.set({ topic: text })}
            maxLength={TOPIC_MAX}
            placeholder="What it's for (optional)"
            aria-label="Topic"
          />
          <Label>Who can find it</Label>
          <View role="radiogroup" aria-label="Who can find it" style={{ gap: 8 }}>
            <PrivacyCard isPrivate={false} on={!isPrivate} onPress={() => form.set({ isPrivate: false })} />
            <PrivacyCard isPrivate on={isPrivate} onPress={() => form.set({ isPrivate: true })} />
          </View>
          <Hint>You can't change this once it's created.</Hint>
        </FormFields>
        <Label>{isPrivate ? 'Add people and agents' : 'Add people'}</Label>
      </MemberPicker>
    </Sheet>
  );
}

/** Whether a room is as it was asked for. An earlier try may have made it before the form was corrected. */
function isMade(room: ConversationRecord, wanted: Required<RoomFields>, myId: string): boolean {
  const { name, topic, memberIds, agents, createdBy } = room;
  // People and agents stand in separate lists of the record, and the agents may be absent. One
  // list of ids is enough for the comparison.
  const inside = [...memberIds, ...(agents ?? []).map(({ memberId }) => memberId)];
  // The creator belongs to the room without being part of the request, so their id is added here.
  const picked = [myId, ...wanted.memberIds, ...wanted.agentIds];
  // A missing topic equals an empty one. If ana asked for a room with ben, one holding ana, ben
  // and cleo fits when it is public. When it is private, cleo shows that it is another room.
  return (
    name === wanted.name &&
    (topic ?? '') === wanted.topic &&
    Boolean(room.private) === wanted.private &&
    createdBy === myId &&
    picked.every((id) => inside.includes(id)) &&
    // Anybody may have joined a public room by now.
    (!wanted.private || inside.every((id) => picked.includes(id)))
  );
}

/** The names of the rooms that the person is in or could find. The server knows of others too. */
function useTakenNames(): string[] {
  const api = useWorkspaceValue((workspace) => workspace.api);
  // Direct messages and rooms without a name contribute nothing.
  const own = useWorkspaceValue(({ state }) =>
    [...state.conversations.values()].flatMap(({ kind, name }) => (kind === 'room' && name ? [name] : [])),
  );
  // Until the rooms have loaded, this list is empty and a taken name may pass the check. The
  // server's refusal then appears under the name.
  const { value: open = [] } = useLoaded('rooms', api.browseRooms);
  // A name may occur twice here. That does no harm, as the list is only filtered and searched.
  return [...own, ...open.map(({ name }) => name)];
}

interface NameInputProps {
  name: string;
  isPrivate: boolean;
  invalid: boolean;
  onChange: (name: string) => void;
}

/**
 * The field takes 50 characters although a name has at most 40, because `roomSlug` drops or joins
 * some of them before it cuts. The glyph lies over the field's left padding and lets touches
 * through to the field.
 */
function NameInput({ name, isPrivate, invalid, onChange }: NameInputProps) {
  const styles = useStyles();
  return (
    <View>
      <Input
        autoFocus
        value={name}
        onChangeText={onChange}
        invalid={invalid}
        maxLength={ROOM_NAME_MAX + 10}
        placeholder="e.g. launch-plan"
        aria-label="Room name"
        autoCapitalize="none"
        autoCorrect={false}
        style={styles.name}
      />
      <NameGlyph isPrivate={isPrivate} />
    </View>
  );
}

function NameGlyph({ isPrivate }: { isPrivate: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View aria-hidden style={styles.glyph}>
      {isPrivate ? <Icon name="lock" size={16} color={c.warningText} /> : <Text style={styles.hash}>#</Text>}
    </View>
  );
}

/**
 * Stands in the place of the error, so it shows the slug while nothing is wrong with it. The rules
 * for a name appear while there is no slug yet.
 */
function NameHint({ slug }: { slug: string }) {
  const styles = useStyles();
  if (!slug) return <Hint>Lowercase letters, numbers and dashes. Spaces become dashes.</Hint>;
  return (
    <Hint>
      People and agents mention it as <Text style={styles.reference}>#{slug}</Text>
    </Hint>
  );
}

interface CreateButtonProps {
  isPrivate: boolean;
  busy: boolean;
  /** Who will be in it besides the person. */
  names: string[];
  /** Goes on with `finish` once the room is there. */
  onCreate: (finish: (room: ConversationRecord) => void) => void;
  onCreated: (room: ConversationRecord) => void;
}

/**
 * Rendered in the sheet's foot, where `useSheet` gives it the `close` that `finish` needs. The
 * line above the button names everybody who will be in the room, starting with "You".
 */
function CreateButton({ isPrivate, busy, names, onCreate, onCreated }: CreateButtonProps) {
  const styles = useStyles();
  const toast = useToast();
  const { close } = useSheet();

  const finish = (room: ConversationRecord) =>
    close(() => {
      // Goes by the room that came back, not by the form.
      const who = room.private ? '. Only the people and agents in it can see it.' : '';
      toast.show(`Created #${room.name}${who}`);
      onCreated(room);
    });

  return (
    <>
      <Text numberOfLines={1} style={styles.who}>
        {joinNames(['You', ...names.map(firstName)])}
      </Text>
      <Button
        full
        size="lg"
        icon={isPrivate ? 'lock' : undefined}
        busy={busy}
        onPress={() => onCreate(finish)}
      >
        {isPrivate ? 'Create private room' : 'Create room'}
      </Button>
    </>
  );
}

/**
 * The glyph's box is 40 wide, so a 16 wide lock in its centre covers 12 to 28. The text starts at
 * 38, clear of it.
 */
const useStyles = createStyles((c) => ({
  name: { paddingLeft: 38, fontFamily: fonts.mono },
  glyph: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    width: 40,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  hash: { fontFamily: fonts.mono, fontSize: 17, color: c.textFaint },
  reference: { fontFamily: fonts.mono, fontWeight: '700', color: c.textBody },
  who: { ...type.small, textAlign: 'center', color: c.textMuted },
}));
