import { type ReactNode, useEffect, useState } from 'react';
import { type LayoutChangeEvent, type StyleProp, Text, type TextStyle, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { Gradient } from '#/platform/gradient';
import { useMotion } from './motion';
import { palette, withAlpha } from './tokens';

// `useMotion` decides whether anything moves. The animation library's own check reads the phone's setting
// once, at start, and would keep a loop still after the person has allowed motion again.
const reduceMotion = ReduceMotion.Never;

interface Loop {
  /** Milliseconds from 0 to 1. */
  duration: number;
  /** Go back and forth; without it each round starts again at 0. */
  reverse?: boolean;
  /** Milliseconds of rest at 0 before each round. */
  pause?: number;
}

/** A value that runs between 0 and 1 for as long as `running` holds, and eases back to 0 after it. */
export function useLoop(
  running: boolean,
  { duration, reverse = false, pause = 0 }: Loop,
): SharedValue<number> {
  const progress = useSharedValue(0);
  useEffect(() => {
    if (!running) return;
    const leg = withTiming(1, { duration, easing: Easing.inOut(Easing.ease), reduceMotion });
    const round = pause
      ? withSequence(
          reduceMotion,
          withTiming(0, { duration: 0, reduceMotion }),
          withDelay(pause, leg, reduceMotion),
        )
      : leg;
    progress.set(0);
    progress.set(withRepeat(round, -1, reverse && !pause, undefined, reduceMotion));
    return () => {
      cancelAnimation(progress);
      progress.set(withTiming(0, { duration: 180, reduceMotion }));
    };
  }, [running, duration, reverse, pause, progress]);
  return progress;
}

interface BreathingProps {
  size: number;
  radius?: number;
  colour?: string;
  /** How far the halo reaches beyond each side at its fullest. */
  spread?: number;
  active?: boolean;
  children?: ReactNode;
}

/** A halo that grows and fades behind something at work. */
export function Breathing({ size, active, children, ...halo }: BreathingProps) {
  return (
    <View style={{ width: size, height: size }}>
      {active && <Halo size={size} {...halo} />}
      {children}
    </View>
  );
}

function Halo({
  size,
  radius,
  colour = palette.signal400,
  spread = 4,
}: Omit<BreathingProps, 'active' | 'children'>) {
  const progress = useLoop(useMotion(), { duration: 900, reverse: true });
  const breath = useAnimatedStyle(() => ({
    opacity: progress.get() * 0.85,
    transform: [{ scale: 1 + (progress.get() * spread * 2) / size }],
  }));
  return (
    <Animated.View
      style={[
        {
          position: 'absolute',
          top: 0,
          left: 0,
          width: size,
          height: size,
          borderRadius: radius ?? size / 2,
          backgroundColor: withAlpha(colour, 0.4),
          pointerEvents: 'none',
        },
        breath,
      ]}
    />
  );
}

interface LiveDotProps {
  size?: number;
  active?: boolean;
  colour?: string;
}

export function LiveDot({ size = 8, active = true, colour = palette.signal500 }: LiveDotProps) {
  return (
    <Breathing size={size} spread={3} active={active}>
      <View style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: colour }} />
    </Breathing>
  );
}

export function Blink({ active = true, children }: { active?: boolean; children: ReactNode }) {
  const progress = useLoop(useMotion(active), { duration: 700, reverse: true });
  const blink = useAnimatedStyle(() => ({ opacity: 1 - progress.get() * 0.65 }));
  return <Animated.View style={blink}>{children}</Animated.View>;
}

function useWidth(): [number, (event: LayoutChangeEvent) => void] {
  const [width, setWidth] = useState(0);
  return [width, (event) => setWidth(event.nativeEvent.layout.width)];
}

interface ShimmerProps {
  text: string;
  style?: StyleProp<TextStyle>;
  colour: string;
  highlight: string;
  active?: boolean;
}

// Three windows over one another: the highlight is strongest where all of them overlap.
const BANDS = [
  { width: 96, opacity: 0.35 },
  { width: 60, opacity: 0.45 },
  { width: 28, opacity: 0.7 },
];

/** One line of text that a soft light sweeps across. */
export function Shimmer({ text, style, colour, highlight, active = true }: ShimmerProps) {
  const [width, onLayout] = useWidth();
  const moving = useMotion(active) && width > 0;
  const progress = useLoop(moving, { duration: 1500, pause: 700 });
  return (
    <View style={{ flexShrink: 1, minWidth: 0 }}>
      <Text numberOfLines={1} onLayout={onLayout} style={[style, { color: colour }]}>
        {text}
      </Text>
      {moving && (
        <View
          aria-hidden
          style={{
            position: 'absolute',
            top: 0,
            bottom: 0,
            left: 0,
            width,
            overflow: 'hidden',
            pointerEvents: 'none',
          }}
        >
          {BANDS.map((band) => (
            <Band key={band.width} band={band.width} textWidth={width} progress={progress}>
              <Text numberOfLines={1} style={[style, { color: highlight, opacity: band.opacity }]}>
                {text}
              </Text>
            </Band>
          ))}
        </View>
      )}
    </View>
  );
}

interface BandProps {
  band: number;
  textWidth: number;
  progress: SharedValue<number>;
  children: ReactNode;
}

/** A window that travels over the text, while the copy of the text inside it stays in place. */
function Band({ band, textWidth, progress, children }: BandProps) {
  const x = useDerivedValue(() => progress.get() * (textWidth + 96) - 48 - band / 2);
  const window = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));
  const copy = useAnimatedStyle(() => ({ transform: [{ translateX: -x.get() }] }));
  // A browser measures whole points: in a box that is a fraction too narrow the copy would end in "…".
  return (
    <Animated.View
      style={[{ position: 'absolute', top: 0, bottom: 0, left: 0, width: band, overflow: 'hidden' }, window]}
    >
      <Animated.View style={[{ width: textWidth + 1 }, copy]}>{children}</Animated.View>
    </Animated.View>
  );
}

interface SweepLineProps {
  colour: string;
  track: string;
  active?: boolean;
  duration?: number;
  height?: number;
}

/** A thin line that a streak runs along; at rest a solid, faded one. */
export function SweepLine({ colour, track, active = true, duration = 1600, height = 2 }: SweepLineProps) {
  const [width, onLayout] = useWidth();
  const moving = useMotion(active);
  const progress = useLoop(moving && width > 0, { duration });
  const streak = Math.max(60, width * 0.4);
  const run = useAnimatedStyle(() => ({
    transform: [{ translateX: progress.get() * (width + streak) - streak }],
  }));
  const clear = withAlpha(colour, 0);
  return (
    <View
      onLayout={onLayout}
      style={{ height, overflow: 'hidden', backgroundColor: moving ? track : withAlpha(colour, 0.45) }}
    >
      {moving && width > 0 && (
        <Animated.View style={[{ width: streak, height }, run]}>
          <Gradient colours={[clear, colour, clear]} to="right" style={{ flex: 1 }} />
        </Animated.View>
      )}
    </View>
  );
}

export function TypingDots({ colour, active = true }: { colour: string; active?: boolean }) {
  const moving = useMotion(active);
  return (
    <View style={{ flexDirection: 'row', gap: 4 }}>
      {[0, 150, 300].map((delay) => (
        <TypingDot key={delay} delay={delay} colour={colour} moving={moving} />
      ))}
    </View>
  );
}

function TypingDot({ delay, colour, moving }: { delay: number; colour: string; moving: boolean }) {
  const lift = useSharedValue(0);
  useEffect(() => {
    if (!moving) return;
    const hop = withSequence(
      reduceMotion,
      withTiming(1, { duration: 180, reduceMotion }),
      withTiming(0, { duration: 180, reduceMotion }),
      withDelay(840, withTiming(0, { duration: 0, reduceMotion }), reduceMotion),
    );
    lift.set(withDelay(delay, withRepeat(hop, -1, false, undefined, reduceMotion), reduceMotion));
    return () => {
      cancelAnimation(lift);
      lift.set(0);
    };
  }, [moving, delay, lift]);
  const hopping = useAnimatedStyle(() => ({
    opacity: moving ? 0.4 + 0.6 * lift.get() : 0.7,
    transform: [{ translateY: -3 * lift.get() }],
  }));
  return (
    <Animated.View style={[{ width: 6, height: 6, borderRadius: 3, backgroundColor: colour }, hopping]} />
  );
}
