import { LinearGradient } from 'expo-linear-gradient';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

export interface GradientProps {
  /** Two colours or more, evenly spread from the start to the end unless `at` says where, from 0 to 1. */
  colours: readonly [string, string, ...string[]];
  at?: readonly [number, number, ...number[]];
  to: 'right' | 'bottom';
  style?: StyleProp<ViewStyle>;
}

/** A wash of colour that lets touches through. Without a style it fills its parent. */
export function Gradient({ colours, at, to, style = StyleSheet.absoluteFill }: GradientProps) {
  return (
    // On a phone the wash itself would take touches, also those for the links below it.
    <View style={[style, { pointerEvents: 'none' }]}>
      <LinearGradient
        colors={colours}
        locations={at}
        start={{ x: 0, y: 0 }}
        end={to === 'right' ? { x: 1, y: 0 } : { x: 0, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}
