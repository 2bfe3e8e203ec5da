/*
 * Edits the answers of an unposted poll: typing, adding, removing and reordering. The caller owns
 * the rows and receives each change as a function of them. A row is known by its key, so field and
 * text stay together when it moves. The order is held twice, in `answers` and in the shared
 * `places` that the draggable rows use, and an effect sets `places` again when the keys change.
 */
import { useEffect, useRef, useState } from 'react';
import { type TextInput, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { MAX_ANSWER, MAX_ANSWERS } from '#/core/records/polls';
import { IconButton } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { createStyles } from '#/ui/theme';
import { DraggableRow, type Places, ROW } from './draggableRow';
import { duplicateRows, moved } from './rules';

export interface WrittenAnswer {
  /** Stays the same when the answer is dragged to another place. */
  key: string;
  text: string;
}

type Rows = readonly WrittenAnswer[];

export function newAnswer(text = ''): WrittenAnswer {
  // Unlike a counter, random keys don't repeat after a restart, which unposted answers may outlive.
  return { key: Math.random().toString(36).slice(2), text };
}

/** Adds a row, up to as many as a poll may have: a key can be pressed again before the row is drawn. */
export function withAnother(rows: Rows, answer = newAnswer()): Rows {
  // When the list is already full, the new row is the one cut off and the others stay.
  return [...rows, answer].slice(0, MAX_ANSWERS);
}

interface WrittenAnswersProps {
  answers: Rows;
  setAnswers: (change: (rows: Rows) => Rows) => void;
  onDragging: (dragging: boolean) => void;
}

/** The answers of a poll while it is written, each in a field that can be dragged to another place. */
export function WrittenAnswers({ answers, setAnswers, onDragging }: WrittenAnswersProps) {
  const styles = useStyles();
  // A string compares by value, so the effect below runs when rows come, go or change places, but
  // not at each typed letter. Splitting it at spaces works because the keys from newAnswer contain
  // none.
  const keys = answers.map(({ key }) => key).join(' ');
  const places = useSharedValue(placesOf(keys));
  const dragged = useSharedValue('');
  useEffect(() => places.set(placesOf(keys)), [places, keys]);

  const fields = useRef(new Map<string, TextInput | null>());
  const [added, setAdded] = useState<string>();
  // A new row has no field until it is drawn, so goOn only notes its key and this effect moves the
  // focus after the render. If the row was cut off, no field is found and nothing happens.
  useEffect(() => {
    if (added) fields.current.get(added)?.focus();
  }, [added]);

  // Return leads to the next row, or adds one after the last while there is room. With three rows,
  // row 0 leads to row 1, and row 2 adds a fourth.
  const goOn = (row: number) => {
    const next = answers[row + 1];
    if (next) {
      fields.current.get(next.key)?.focus();
    } else if (answers.length < MAX_ANSWERS) {
      // Made here rather than left to withAnother's default, because its key is needed for the
      // focus as well.
      const answer = newAnswer();
      setAnswers((rows) => withAnother(rows, answer));
      setAdded(answer.key);
    }
  };

  // Marks the later of two equal texts: with "Yes" and " yes", row 1 is invalid and row 0 isn't.
  const repeated = duplicateRows(answers.map(({ text }) => text));
  return (
    <View style={{ height: answers.length * ROW }}>
      {answers.map(({ key, text }, row) => {
        // The last row a poll may have, not the last one drawn. Before it the return key says
        // "next", since goOn can still add a row.
        const last = row === MAX_ANSWERS - 1;
        return (
          <DraggableRow
            key={key}
            id={key}
            index={row}
            count={answers.length}
            places={places}
            dragged={dragged}
            onGrab={onDragging}
            onDrop={(order) =>
              setAnswers((rows) => [...rows].sort((a, b) => (order[a.key] ?? 0) - (order[b.key] ?? 0)))
            }
            onMove={(to) => setAnswers((rows) => moved(rows, row, to))}
          >
            <Input
              ref={(field) => {
                // React passes null when the field is removed, which is why goOn and the effect
                // use `?.` before focus().
                fields.current.set(key, field);
              }}
              aria-label={`Answer ${row + 1}`}
              placeholder={`Answer ${row + 1}`}
              maxLength={MAX_ANSWER}
              invalid={repeated.has(row)}
              returnKeyType={last ? 'done' : 'next'}
              submitBehavior={last ? 'blurAndSubmit' : 'submit'}
              value={text}
              onChangeText={(typed) =>
                setAnswers((rows) => rows.map((one) => (one.key === key ? { key, text: typed } : one)))
              }
              onSubmitEditing={() => goOn(row)}
              style={styles.field}
            />
            {answers.length > 2 && (
              <IconButton
                icon="x"
                size={17}
                label="Take out this answer"
                onPress={() => setAnswers((rows) => rows.filter((one) => one.key !== key))}
              />
            )}
          </DraggableRow>
        );
      })}
    </View>
  );
}

/**
 * Each key's position becomes its place: "x y" gives { x: 0, y: 1 }.
 */
function placesOf(keys: string): Places {
  return Object.fromEntries(keys.split(' ').map((key, place) => [key, place]));
}

const useStyles = createStyles(() => ({
  field: { flex: 1, height: 48 },
}));
