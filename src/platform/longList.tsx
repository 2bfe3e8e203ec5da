import { LegendList } from '@legendapp/list/react-native';
import type { ScrollViewProps } from 'react-native';
import { FieldsScroll } from './pageWithFields';
import { ScrollView } from './scrollView';
import { useSteadyPlace } from './steadyPlace';
import type { LongListProps } from './types';

/**
 * A list that draws only the rows in view. They take taps while the keyboard is up. Rows are drawn anew for
 * each item unless the list asks for `recycleItems`.
 */
export function LongList<Item>({ holdsField, ...props }: LongListProps<Item>) {
  return (
    <LegendList
      keyboardShouldPersistTaps="handled"
      recycleItems={false}
      renderScrollComponent={holdsField ? aboveKeyboard : props.horizontal ? row : undefined}
      {...props}
      {...useSteadyPlace(props)}
    />
  );
}

const aboveKeyboard = (props: ScrollViewProps) => <FieldsScroll {...props} bottomOffset={96} />;
const row = (props: ScrollViewProps) => <ScrollView {...props} />;
