/*
 * Draws a short row of overlapping faces, each with an optional dot for the person's answer, and a
 * count of those left out. The ids set the order, and the members are looked up from the
 * workspace.
 */
import { Text, View } from 'react-native';
import type { MeetingResponse } from '#/core/records/meetings';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PersonFace } from '#/ui/faces';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, radius, type } from '#/ui/tokens';

/**
 * "none" has no entry on purpose: a person without an answer, or a row without `marks`, gets no
 * dot.
 */
const DOTS: Partial<Record<MeetingResponse, keyof Colours>> = {
  yes: 'success',
  maybe: 'warning',
  no: 'textFaint',
};

interface FaceRowProps {
  ids: readonly string[];
  max?: number;
  size?: number;
  /** What each of them answered. */
  marks?: ReadonlyMap<string, MeetingResponse>;
}

/** Faces that overlap, and how many more there are. */
export function FaceRow({ ids, max = 4, size = 26, marks }: FaceRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Cut exactly like the ids below, because the two lists are matched by index. An id without a
  // member keeps its place, so the others don't slip.
  const people = useWorkspaceValue(({ member }) => ids.slice(0, max).map((id) => member(id)));
  // Has to stay below the hooks, which must run in every render.
  if (ids.length === 0) return null;
  return (
    <View style={styles.row}>
      {ids.slice(0, max).map((id, index) => {
        const person = people[index];
        // The stacking order falls from left to right: with `max` 4 the faces get 4, 3, 2 and 1.
        // With 7 ids, "+3" follows.
        const dot = DOTS[marks?.get(id) ?? 'none'];
        return (
          <View
            key={id}
            // The next face would cover the dot.
            style={[
              styles.ring,
              { borderRadius: size * 0.28 + RING, zIndex: max - index },
              index > 0 && styles.overlapping,
            ]}
          >
            <PersonFace member={person} size={size} />
            {dot && <View style={[styles.dot, { backgroundColor: c[dot] }]} />}
          </View>
        );
      })}
      {ids.length > max && <Text style={styles.rest}>+{ids.length - max}</Text>}
    </View>
  );
}

/**
 * The ring is added to the radius of the face so that both curves run parallel: 26 * 0.28 + 2 =
 * 9.28.
 */
const RING = 2;

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center' },
  ring: { borderWidth: RING, borderColor: c.surfaceRaised, backgroundColor: c.surfaceRaised },
  overlapping: { marginLeft: -6 },
  dot: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 10,
    height: 10,
    borderWidth: RING,
    borderRadius: radius.pill,
    borderColor: c.surfaceRaised,
  },
  rest: { ...type.small, marginLeft: 4, fontWeight: '600', color: c.textMuted },
}));
