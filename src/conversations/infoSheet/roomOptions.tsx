/*
 * Offers the reader to edit, archive or leave a room. The list of actions and the editor take
 * turns in the same place, while archiving opens a sheet of its own. Leaving takes two presses of
 * the same button, and its label warns in between. Saving and leaving both wait for their request
 * before they close anything.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ArchiveRoomSheet } from '#/account/archiveRoomSheet';
import { useRoomLifecycle } from '#/account/roomLifecycle';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceNow } from '#/core/workspace/context';
import { markLeaving } from '#/core/workspace/leaving';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { Label } from '#/ui/controls/text';
import { useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { useSecondTap } from '#/ui/secondTap';
import { useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { TOPIC_MAX } from '../rooms/names';

/** Renaming, archiving and leaving a room. */
export function RoomOptions({ room }: { room: ConversationRecord }) {
  // Archiving is offered only to those who are allowed to, and not for a room that is archived
  // already.
  const { allowed, archived } = useRoomLifecycle(room);
  const leave = useLeaveRoom(room);
  // `editing` swaps the list for the editor; `archiving` adds a sheet and leaves the list where it
  // is.
  const [editing, setEditing] = useState(false);
  const [archiving, setArchiving] = useState(false);

  return (
    <>
      <Label>Room</Label>
      {editing ? (
        <RoomEditor room={room} onClose={() => setEditing(false)} />
      ) : (
        <ActionList>
          <Action icon="pencil" label="Edit name and topic" onPress={() => setEditing(true)} />
          {allowed && !archived && (
            <Action
              icon="archive"
              label="Archive room"
              sub="Read-only, restorable"
              onPress={() => setArchiving(true)}
            />
          )}
          <Action
            tone="danger"
            icon={leave.armed ? 'triangle-alert' : 'log-out'}
            label={leave.armed ? lastWarning(room) : `Leave #${room.name}`}
            onPress={leave.press}
          />
        </ActionList>
      )}
      {archiving && <ArchiveRoomSheet room={room} onClose={() => setArchiving(false)} />}
    </>
  );
}

/**
 * Names what the second press costs, which depends on the room: a private one can't be joined
 * again without somebody in it.
 */
function lastWarning(room: ConversationRecord): string {
  return room.private
    ? 'Tap again: someone in it has to add you back'
    : 'Tap again: you can join again from Browse rooms';
}

/** The first press only asks for the second. */
function useLeaveRoom({ id }: ConversationRecord) {
  const workspaceNow = useWorkspaceNow();
  const { close } = useSheet();
  const { run } = useBusy();

  // The sheet closes only when `markLeaving` is through, so an error on the way leaves it open.
  // The workspace is loaded again from the callback of `close`. A failure of that is swallowed,
  // since the room has been left by then.
  const leave = async () => {
    const { api, reload } = workspaceNow();
    await markLeaving(id, api.leaveRoom(id));
    close(() => reload().catch(() => {}));
  };

  // The caller gets `armed` for the label and icon, and `press` for the button; `run` starts with
  // the second press only.
  return useSecondTap(() => run(leave));
}

/**
 * A missing name or topic starts as an empty string, because both inputs are given their value by
 * the form. The form's key holds the room's id, so each room has its own.
 */
function RoomEditor({ room, onClose }: { room: ConversationRecord; onClose: () => void }) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  // A field that the person hasn't changed follows the room, or saving would undo what others changed.
  const form = useForm(
    `room:${room.id}:name`,
    { name: room.name ?? '', topic: room.topic ?? '' },
    { edits: true },
  );
  const { name, topic } = form.fields;
  const { busy, run } = useSubmit(form);
  // A name of nothing but spaces counts as empty and disables Save. The topic may be empty.
  const typedName = name.trim();

  // The toast and the closing come after the update, so a failed request leaves the editor open.
  const save = async () => {
    const { api, upsertConversation } = workspaceNow();
    // Trimming comes first, or spaces at the ends would turn into hyphens: " Team  News " becomes
    // "team-news".
    const fields = { name: typedName.toLowerCase().replace(/\s+/g, '-'), topic: topic.trim() };
    await upsertConversation(api.updateRoom(room.id, fields));
    toast.show('Saved');
    onClose();
  };

  return (
    <View style={{ gap: 8 }}>
      <FormFields form={form} gap={8}>
        <Input
          value={name}
          onChangeText={(text) => form.set({ name: text })}
          autoCapitalize="none"
          autoCorrect={false}
          placeholder="name"
          aria-label="Room name"
        />
        <Input
          value={topic}
          onChangeText={(text) => form.set({ topic: text })}
          maxLength={TOPIC_MAX}
          placeholder="What it's for"
          aria-label="Topic"
        />
      </FormFields>
      <View style={{ flexDirection: 'row', justifyContent: 'flex-end', gap: 8 }}>
        <Button
          variant="ghost"
          onPress={() => {
            // Closing only takes the editor off the screen, so the form is cleared on its own
            // before that.
            form.clear();
            onClose();
          }}
        >
          Cancel
        </Button>
        <Button busy={busy} disabled={typedName === ''} onPress={() => run(save)}>
          Save
        </Button>
      </View>
    </View>
  );
}
