/*
 * Asks in a sheet what should happen to a message that mentions people outside a private room. The
 * answer takes a detour: a button notes it in a ref and closes the sheet, and the sheet's
 * `onClose` then reports what the ref holds. Buttons and other ways of closing thus share one path
 * to `onAnswer`.
 */
import { useRef } from 'react';
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { firstName, joinNames } from '#/core/text/format';
import { Button } from '#/ui/controls/button';
import { PersonFace } from '#/ui/faces';
import { Icon } from '#/ui/icon';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

/**
 * With 'add' the caller adds the people before the message goes out, with 'send' it skips that
 * step, and with 'cancel' the message stays unsent.
 */
export type Answer = 'add' | 'send' | 'cancel';

/**
 * Limits the faces only: of six people four are pictured, while the names are joined from all six.
 */
const FACES = 4;
const FACE_SIZE = 34;

interface AddMentionedProps {
  /** Mentioned in the message, and not in the room. */
  people: Member[];
  /** The private room's name. */
  room: string;
  /** Told once the sheet has gone, however it was closed. */
  onAnswer: (answer: Answer) => void;
}

/** Asks whether people should get into a private room before a message there mentions them. */
export function AddMentioned({ people, room, onAnswer }: AddMentionedProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Starts as 'cancel', so a sheet closed without a button sends nothing. A ref takes the choice
  // at once, where state would leave `onClose` with the value of an earlier render.
  const answer = useRef<Answer>('cancel');
  const names = joinNames(people.map(({ displayName }) => firstName(displayName)));
  const several = people.length > 1;
  return (
    <Sheet
      title={`${names} ${several ? "aren't" : "isn't"} in #${room}. Add them?`}
      wholeTitle
      onClose={() => onAnswer(answer.current)}
      foot={
        <Answers
          onPick={(picked) => {
            answer.current = picked;
          }}
        />
      }
    >
      <View style={styles.faces}>
        {people.slice(0, FACES).map((person) => (
          <PersonFace key={person.id} member={person} size={FACE_SIZE} />
        ))}
        <View style={styles.lock}>
          <Icon name="lock" size={16} color={c.warningText} />
        </View>
      </View>
      <Text style={styles.text}>
        #{room} is private: {names} won't see this message or be notified unless added. Once added,{' '}
        {several ? 'they can all' : 'they can'} read everything said here.
      </Text>
    </Sheet>
  );
}

/**
 * A component of its own because `useSheet` has to be called inside the sheet, and `AddMentioned`
 * stands around it.
 */
function Answers({ onPick }: { onPick: (answer: Answer) => void }) {
  const { close } = useSheet();
  // The answer must be noted before the sheet closes, or `onClose` could still read 'cancel'.
  const pick = (answer: Answer) => () => {
    onPick(answer);
    close();
  };
  return (
    <>
      <Button full icon="user-plus" onPress={pick('add')}>
        Add and send
      </Button>
      <Button full variant="secondary" onPress={pick('send')}>
        Send without adding
      </Button>
      <Button full variant="ghost" onPress={pick('cancel')}>
        Cancel
      </Button>
    </>
  );
}

const useStyles = createStyles((c) => ({
  faces: { flexDirection: 'row', gap: 6, marginTop: 4, marginBottom: 12 },
  lock: {
    width: FACE_SIZE,
    height: FACE_SIZE,
    borderRadius: FACE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.warningLine,
    backgroundColor: c.warningSoft,
  },
  text: { ...type.body, color: c.textBody },
}));
