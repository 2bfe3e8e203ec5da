/*
 * Draws one week of the calendar: its days side by side and, laid over them, bars for the tasks.
 * Each bar comes from weekBars with a column, a span and a lane; the first three lanes are drawn,
 * and what lies in further ones is counted under each day. Bars are positioned absolutely and take
 * up no room, so the height of the row is worked out from the lanes. They let touches through,
 * which leaves the day below to take the tap.
 */
import { Text, View } from 'react-native';
import { useStageColour } from '#/content/cards/statusMark';
import type { WorkItem } from '#/core/records/work';
import { plural } from '#/core/text/format';
import { formatDate, sameDay } from '#/ui/dateSheet/moments';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { type WeekBar, weekBars } from '../../rules/calendar';
import { stageOf } from '../../rules/stages';

/**
 * Where the first lane begins. A day's top padding and circle take 3 + 28 = 31 of it, which keeps
 * the bars 3 clear of the circle.
 */
const HEAD = 34;
/**
 * From one lane to the next. A bar is 5 high, so 2 stay free between them.
 */
const LANE = 7;
const MOST_LANES = 3;
/** Room for a count like "+2". */
const MORE = 15;

interface WeekProps {
  days: Date[];
  tasks: readonly WorkItem[];
  /** Counted from 0. Days of others are faint. */
  month: number;
  today: Date;
  selected: Date;
  onSelect: (day: Date) => void;
}

export function Week({ days, tasks, month, today, selected, onSelect }: WeekProps) {
  const styles = useStyles();
  const bars = weekBars(tasks, days);
  const shown = bars.filter(({ lane }) => lane < MOST_LANES);
  const hidden = bars.filter(({ lane }) => lane >= MOST_LANES);
  // Lanes count from 0, hence the + 1: with lanes 0 and 2 drawn this is 3. The minimum of two
  // gives quiet weeks the same height as those with two lanes.
  const lanes = Math.max(2, ...shown.map(({ lane }) => lane + 1));
  // A week without tasks is 34 + 14 + 4 = 52 high, and one with three lanes and hidden tasks 34 +
  // 21 + 15 = 70.
  const height = HEAD + LANE * lanes + (hidden.length > 0 ? MORE : 4);
  return (
    <View style={[styles.week, { height }]}>
      {days.map((day, column) => (
        <Day
          key={day.getDate()}
          day={day}
          count={covering(bars, column)}
          more={covering(hidden, column)}
          faint={day.getMonth() !== month}
          isToday={sameDay(day, today)}
          selected={sameDay(day, selected)}
          onPress={() => onSelect(day)}
        />
      ))}
      {shown.map((bar) => (
        <Bar key={bar.item.task.id} bar={bar} />
      ))}
    </View>
  );
}

/**
 * Counts the bars over one column. The end is exclusive: column 2 with a span of 3 covers 2, 3 and
 * 4, but not 5.
 */
function covering(bars: readonly WeekBar[], day: number): number {
  return bars.filter(({ column, span }) => column <= day && day < column + span).length;
}

interface DayProps {
  day: Date;
  /** How many tasks it has, and how many of them there was no room for. */
  count: number;
  more: number;
  faint: boolean;
  isToday: boolean;
  selected: boolean;
  onPress: () => void;
}

/**
 * The label speaks the number of all tasks, as the bars have no text. Later styles win over
 * earlier ones: a selected today loses its border to the filled circle, and a selected faint day
 * gets its full opacity back.
 */
function Day({ day, count, more, faint, isToday, selected, onPress }: DayProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={`${formatDate(day, 'longDay')}, ${plural(count, 'task')}`}
      aria-selected={selected}
      onPress={onPress}
      style={({ pressed }) => [styles.day, pressed && styles.pressed]}
    >
      <View style={[styles.circle, isToday && styles.today, selected && styles.selected]}>
        {/* Larger ones wouldn't fit into the circle. */}
        <Text
          maxFontSizeMultiplier={1.3}
          style={[
            styles.number,
            faint && styles.faint,
            (isToday || selected) && styles.strong,
            selected && styles.selectedNumber,
          ]}
        >
          {day.getDate()}
        </Text>
      </View>
      {more > 0 && (
        <Text allowFontScaling={false} style={styles.more}>
          {`+${more}`}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * The width of a day in percent, which holds because the days share the row equally. Column 2 with
 * a span of 3 starts at about 28.6% and is 42.9% wide.
 */
const SEVENTH = 100 / 7;

/**
 * An end with before or after set is square and runs to the edge of its column. Other ends are
 * round and stand 4 in, which keeps neighbours in a lane apart.
 */
function Bar({ bar: { item, column, span, lane, before, after } }: { bar: WeekBar }) {
  const stageColour = useStageColour();
  return (
    <View
      style={{
        position: 'absolute',
        top: HEAD + lane * LANE,
        left: `${column * SEVENTH}%`,
        width: `${span * SEVENTH}%`,
        paddingLeft: before ? 0 : 4,
        paddingRight: after ? 0 : 4,
        pointerEvents: 'none',
      }}
    >
      <View
        style={{
          height: 5,
          borderTopLeftRadius: before ? 0 : 2.5,
          borderBottomLeftRadius: before ? 0 : 2.5,
          borderTopRightRadius: after ? 0 : 2.5,
          borderBottomRightRadius: after ? 0 : 2.5,
          backgroundColor: stageColour(stageOf(item.task)),
        }}
      />
    </View>
  );
}

/**
 * Some sizes depend on the constants above: the padding and circle of a day have to fit into HEAD,
 * and the count needs 2 + 12 = 14 of the 15 in MORE.
 */
const useStyles = createStyles((c) => ({
  week: { flexDirection: 'row', borderTopWidth: 1, borderTopColor: c.lineFaint },
  day: { flex: 1, alignItems: 'center', paddingTop: 3 },
  pressed: { backgroundColor: c.surfaceHover },
  circle: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  today: { borderWidth: 1.5, borderColor: c.actionPrimaryBg },
  selected: { borderWidth: 0, backgroundColor: c.actionPrimaryBg },
  number: { fontFamily: fonts.sans, fontSize: 13.5, color: c.textBody },
  faint: { color: c.textFaint, opacity: 0.7 },
  strong: { fontWeight: '700' },
  selectedNumber: { color: c.actionPrimaryText, opacity: 1 },
  more: {
    position: 'absolute',
    bottom: 2,
    fontFamily: fonts.mono,
    fontSize: 9.5,
    lineHeight: 12,
    color: c.textFaint,
  },
}));
