/*
 * Draws five radio buttons in a row, as stars or faces, from the value in its props. It keeps no
 * state: a press hands the rate to `settle` as a string, and the row looks different only once a
 * new value comes in.
 */
import { Text, View } from 'react-native';
import { text } from '#/core/records/check';
import { Pressable } from '#/ui/pressable';
import { useTheme } from '#/ui/theme';
import { fonts, palette } from '#/ui/tokens';
import type { ElementProps } from './types';

/**
 * A face's place gives its rate, and the face is also the React key, so no two may be alike.
 */
const FACES = ['😞', '🙁', '😐', '🙂', '😄'];

export function Rating({ element, value, disabled, settle }: ElementProps<'rating'>) {
  const { c } = useTheme();
  const { scale, label } = element;
  // Before a pick this is 0, which matches no rate, so nothing is checked.
  const current = Number(value?.value ?? 0);
  return (
    <View role="radiogroup" aria-label={text(label) || 'Rating'} style={{ flexDirection: 'row', gap: 6 }}>
      {FACES.map((face, index) => {
        const rate = index + 1;
        // With 3 picked, the first three stars are amber. For 'emoji', every face but the picked
        // one fades, so all five do before a pick.
        const look =
          scale === 'stars'
            ? { color: rate <= current ? palette.amber400 : c.lineStrong }
            : { opacity: scale === 'emoji' && rate !== current ? 0.45 : 1 };
        return (
          <Pressable
            key={face}
            role="radio"
            aria-label={`${rate} of 5`}
            aria-checked={rate === current}
            disabled={disabled}
            hitSlop={{ top: 8, bottom: 8, left: 3, right: 3 }}
            onPress={() => settle({ value: String(rate) })}
            style={disabled && { opacity: 0.4 }}
          >
            <Text style={[{ fontFamily: fonts.sans, fontSize: 24 }, look]}>
              {scale === 'stars' ? '★' : face}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}
