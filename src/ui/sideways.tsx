import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gradient } from '#/platform/gradient';
import { SidewaysScroll } from './sidewaysScroll';
import { useTheme } from './theme';
import { withAlpha } from './tokens';

/** So few points are just the content's edge. */
const SLACK = 8;

/** What may be wider than its box, such as a table, and then scrolls in it. A shade at the edge tells of more. */
export function Sideways({ children }: { children: ReactNode }) {
  const { c } = useTheme();
  const [more, setMore] = useState(false);
  const sizes = useRef({ content: 0, box: 0, offset: 0 });
  const measure = (changed: Partial<typeof sizes.current>) => {
    const { content, box, offset } = Object.assign(sizes.current, changed);
    setMore(box > 0 && content - box - offset > SLACK);
  };
  return (
    <View>
      <SidewaysScroll
        scrollEventThrottle={16}
        onLayout={({ nativeEvent }) => measure({ box: nativeEvent.layout.width })}
        onContentSizeChange={(content) => measure({ content })}
        onScroll={({ nativeEvent }) => measure({ offset: nativeEvent.contentOffset.x })}
      >
        {children}
      </SidewaysScroll>
      {more && (
        <Gradient
          to="right"
          colours={[withAlpha(c.textStrong, 0), withAlpha(c.textStrong, 0.18)]}
          style={styles.edge}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  edge: { position: 'absolute', top: 0, right: 0, bottom: 0, width: 28 },
});
