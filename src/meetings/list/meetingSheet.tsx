/*
 * Shows a planned meeting in a sheet with what the person may do with it: open its conversation,
 * edit it or call it off. The actions are a component of their own inside `Sheet`, where
 * `useSheet` gives them `close`. Each action hands its next step to `close` instead of running it
 * beside the sheet.
 */
import type { Meeting } from '#/core/records/meetings';
import { query } from '#/core/server/calls';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { CloseWhen } from '#/ui/closeWhen';
import { Action, ActionList } from '#/ui/controls/lists';
import { openConversation, openScreen } from '#/ui/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { isAhead } from '../answers';
import { clockOf, dayHeading } from '../times/words';
import { usePlace } from './place';

interface MeetingSheetProps {
  meeting: Meeting;
  /** It was called off, or is over. */
  gone: boolean;
  now: Date;
  onClose: () => void;
  onCancel: () => Promise<void>;
}

/**
 * `gone` goes to `CloseWhen`, so a meeting that ends or is called off elsewhere takes the sheet
 * with it.
 */
export function MeetingSheet({ gone, onClose, ...actions }: MeetingSheetProps) {
  const { meeting, now } = actions;
  const { title, startsAt, roomId } = meeting;
  const place = usePlace(roomId);
  return (
    <Sheet
      title={title}
      sub={`${dayHeading(startsAt, now)}, ${clockOf(startsAt)} · ${place.name}`}
      onClose={onClose}
    >
      <CloseWhen now={gone} />
      <MeetingActions {...actions} />
    </Sheet>
  );
}

function MeetingActions({ meeting, onCancel }: Omit<MeetingSheetProps, 'gone' | 'onClose' | 'now'>) {
  const { close } = useSheet();
  const toast = useToast();
  const { id, title, roomId, hostId, canManage, status } = meeting;
  const place = usePlace(roomId);
  // `canManage` decides whenever it is set: a plain false holds even for the host. Being the host
  // counts just when it is null or undefined.
  const mayManage = useWorkspaceValue(({ me }) => canManage ?? hostId === me.id);
  const manages = mayManage && status !== 'cancelled';

  // `onCancel` has to reject when it fails, as the toast of success follows as soon as it
  // resolves.
  const cancel = async () => {
    try {
      await onCancel();
      toast.show(`Cancelled ${title}.`);
    } catch (error) {
      toast.fail(error);
    }
  };
  // Nothing is cancelled yet: `cancel` runs from the second button alone.
  const ask = () =>
    askAlert({
      title: `Cancel ${title}?`,
      message: meeting.repeat
        ? 'It repeats: this one and all that follow are off. Everyone invited is told.'
        : "Everyone invited is told it's off.",
      buttons: [
        { text: 'Keep it', style: 'cancel' },
        { text: 'Cancel it', style: 'destructive', onPress: cancel },
      ],
    });

  return (
    <ActionList>
      {place.known && (
        <Action
          icon="message-square"
          label={`Open ${place.name}`}
          onPress={() => close(() => openConversation(roomId))}
        />
      )}
      {manages && (
        <Action
          icon="pencil"
          label="Edit"
          sub="When, who, the reminder"
          onPress={() => close(() => openScreen(`/schedule-huddle${query({ meetingId: id })}`))}
        />
      )}
      {manages && isAhead(meeting) && (
        <Action icon="trash-2" tone="danger" label="Cancel for everyone" onPress={() => close(ask)} />
      )}
    </ActionList>
  );
}
