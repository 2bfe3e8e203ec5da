/*
 * Builds the second step of the meeting form, with its content in `WhoStep` and its save button in
 * `WhoFoot`. Both read the same `form`, which is what keeps the foot's words and its disabled
 * button in line with the people picked above. Edits to the plan go through `choose`, one field at
 * a time, and the same components serve a new meeting and the change of an existing one.
 */
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { Pills } from '#/ui/pills';
import { createStyles } from '#/ui/theme';
import { Foot, PASSED } from '../foot';
import type { MeetingForm } from '../useMeetingForm';
import { NotifyCheck } from './notifyCheck';
import { People } from './people';
import { Summary } from './summary';

/**
 * Each `id` is the value stored in `plan.remindMinutes`, in minutes, with null for no reminder.
 * `as const` keeps the ids as exact literals instead of widening them to any number.
 */
const REMINDERS = [
  { id: null, label: 'Off' },
  { id: 5, label: '5 min before' },
  { id: 10, label: '10 min before' },
  { id: 15, label: '15 min before' },
  { id: 30, label: '30 min before' },
  { id: 60, label: '1 hour before' },
] as const;

/** Who comes, and what they are told. */
export function WhoStep({ form, onWhen }: { form: MeetingForm; onWhen: () => void }) {
  const styles = useStyles();
  // `meeting` is set when an existing one is edited. The notify box then also appears with nobody
  // invited, as long as `tellsOthers` holds. For a new meeting it needs at least one invited
  // person.
  const { meeting, plan, choose, place, invited, tellsOthers } = form;
  return (
    <>
      <Summary form={form} onPress={onWhen} />
      <Note icon={place?.conversation.kind === 'room' ? 'hash' : 'users'} style={styles.place}>
        {place
          ? `It lives in ${place.name}: everyone there sees it and can join. Invite people to remind them.`
          : 'It gets its own conversation with you and the people you invite, for its chat and notes.'}
      </Note>
      <People form={form} />
      <Label>Remind everyone</Label>
      <Pills
        small
        label="Remind everyone"
        options={REMINDERS}
        value={plan.remindMinutes}
        onPress={(remindMinutes) => choose({ remindMinutes })}
      />
      {(invited.length > 0 || (meeting && tellsOthers)) && (
        <NotifyCheck
          title={meeting ? 'Let everyone invited know about the change' : 'Notify everyone invited'}
          on={form.notify}
          onPress={() => form.setNotify(!form.notify)}
        />
      )}
      <Label>Note</Label>
      <Input
        multiline
        aria-label="Note"
        placeholder="An agenda, a link, what to bring (optional)"
        maxLength={2000}
        value={plan.note}
        onChangeText={(note) => choose({ note })}
        style={styles.note}
      />
    </>
  );
}

interface WhoFootProps {
  form: MeetingForm;
  busy: boolean;
  onSave: () => void;
}

export function WhoFoot({ form, busy, onSave }: WhoFootProps) {
  // `passed` wins over `needsPeople` in the title, since picking people would not help any more.
  // Either of them disables the button.
  const { meeting, invited, needsPeople, passed } = form;
  // Nobody invited is not an error in itself. Only `needsPeople` turns it into a request to pick
  // someone.
  const guests = invited.length > 0 ? `${invited.length} invited` : 'Nobody invited by name';
  const words = needsPeople ? 'Pick at least one person.' : guests;
  return (
    // The time may pass while people are picked.
    <Foot title={passed ? PASSED : words} problem={passed}>
      <Button
        icon={meeting ? 'check' : 'calendar-plus'}
        busy={busy}
        disabled={needsPeople || passed}
        onPress={onSave}
      >
        {meeting ? 'Save' : 'Schedule it'}
      </Button>
    </Foot>
  );
}

/**
 * The note field starts at 72 and may grow with its text up to 240.
 */
const useStyles = createStyles(() => ({
  place: { marginTop: 12, marginBottom: 16 },
  note: { minHeight: 72, maxHeight: 240 },
}));
