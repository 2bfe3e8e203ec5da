import { View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { useTheme } from '#/ui/theme';

/** The colour for the name and the mark of a task's stage. */
export function useStageColour(): (stage: string) => string {
  const { c, dark } = useTheme();
  return (stage) => {
    if (stage === 'doing') return dark ? '#9DB5D6' : '#3F5D86';
    if (stage === 'review') return c.warningText;
    if (stage === 'blocked') return c.dangerText;
    return stage === 'done' ? c.successText : c.textFaint;
  };
}

interface StatusMarkProps {
  stage: string;
  colour: string;
  /** The colour behind the mark. */
  ground: string;
  size: number;
}

/** How far a task has come. Screen readers skip the mark and read the words beside it. */
export function StatusMark({ stage, colour, ground, size }: StatusMarkProps) {
  return (
    <View aria-hidden>
      <Svg width={size} height={size} viewBox="0 0 16 16">
        {stage === 'done' ? (
          <>
            <Circle cx={8} cy={8} r={6.8} fill={colour} />
            <Path
              d="M5 8.2L7.1 10.3L11 6.4"
              fill="none"
              stroke={ground}
              strokeWidth={1.7}
              strokeLinecap="round"
              strokeLinejoin="round"
            />
          </>
        ) : (
          <>
            <Circle cx={8} cy={8} r={6} fill="none" stroke={colour} strokeWidth={1.6} />
            {stage === 'doing' && <Path d="M8 3.5A4.5 4.5 0 0 1 8 12.5Z" fill={colour} />}
            {stage === 'review' && <Path d="M8 8V3.5A4.5 4.5 0 1 1 3.5 8Z" fill={colour} />}
            {stage === 'blocked' && (
              <Path d="M5 8H11" stroke={colour} strokeWidth={1.9} strokeLinecap="round" />
            )}
          </>
        )}
      </Svg>
    </View>
  );
}
