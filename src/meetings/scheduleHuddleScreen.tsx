/*
 * Opens an empty form, or, when the route names a meeting, loads that one first and then opens the
 * form with it. While it loads there is a placeholder under a bar with a way back. A load that
 * fails with nothing to show raises a toast and leaves the screen.
 */
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { useOnChange } from '#/core/onChange';
import { useLeaveWhen } from '#/ui/leaveWhen';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { useEditedMeeting } from './form/editedMeeting';
import { Form } from './form/form';
import { Loading } from './list/loading';

/** Plans a huddle, or changes one. */
export function ScheduleHuddleScreen() {
  const { meetingId, roomId } = useLocalSearchParams<{ meetingId?: string; roomId?: string }>();
  return (
    <View style={useStyles().screen}>
      {meetingId ? <Edit id={meetingId} /> : <Form roomId={roomId || undefined} />}
    </View>
  );
}

function Edit({ id }: { id: string }) {
  const toast = useToast();
  const { value: meeting, error } = useEditedMeeting(id);
  // An error beside a meeting that is already there doesn't count, so the form stays open.
  const missing = error !== undefined && !meeting;
  // The inner check keeps a change back to false from raising a toast.
  useOnChange(missing, () => missing && toast.fail(error));
  useLeaveWhen(missing);
  if (meeting) return <Form meeting={meeting} roomId={meeting.roomId} />;
  return (
    <>
      <NavBar title="Edit huddle" onBack={goBack} />
      <Loading />
    </>
  );
}

const useStyles = createStyles((c) => ({ screen: { flex: 1, backgroundColor: c.surfaceRoom } }));
