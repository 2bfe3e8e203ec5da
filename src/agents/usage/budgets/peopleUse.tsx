/*
 * Lists the first people of a budget that counts each person apart, with a bar for each and a
 * closing line on the rest. The limit is one person's, so each bar is that person's use against
 * the whole limit. percentOf stops at 100, so the bar of someone over the limit is merely full
 * while the text still gives the real amount.
 */
import { Text, View } from 'react-native';
import type { Budget } from '#/core/records/usage';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Bar } from '../bar';
import { formatAmount, formatReset } from '../formats';
import { percentOf } from '../percent';
import { stateLook } from './stateLook';

const SHOWN = 5;

interface PeopleUseProps {
  budget: Budget;
  people: NonNullable<Budget['people']>;
}

/** How much of their own budget the first few people have used. */
export function PeopleUse({ budget: { metric, limit, period, resetsAt }, people }: PeopleUseProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const shown = people.slice(0, SHOWN);
  // Built from the same slice and in the same order as the rows, which pick their name by index.
  const names = useWorkspaceValue(({ member }) =>
    shown.map(({ memberId }) => firstName(member(memberId)?.displayName)),
  );
  // With 7 people, 5 are shown and this is 2; at 0 the sentence about the others is left out.
  const others = people.length - shown.length;
  return (
    <>
      {shown.map(({ memberId, used, state }, index) => (
        <View key={memberId} style={styles.person}>
          <Text style={styles.use}>{`${names[index]} · ${formatAmount(metric, used)}`}</Text>
          <Bar percent={percentOf(used, limit)} colour={stateLook(state, c).bar} />
        </View>
      ))}
      <Text style={styles.rest}>
        {others > 0 && `And ${others} more. `}
        {`Each has ${formatAmount(metric, limit)} this ${period}. Starts again ${formatReset(resetsAt)}`}
      </Text>
    </>
  );
}

const useStyles = createStyles((c) => ({
  person: { gap: 5 },
  use: { ...type.small, color: c.textBody },
  rest: { ...type.small, color: c.textFaint },
}));
