/*
 * Draws a section with a single row that sums up the computers as a count and leads to their
 * screen. The counts come from computersOf. One computer online is enough to turn the dot on: 1 of
 * 3 is on, 0 of 3 is off, and with no computers at all the dot is off and words replace the count.
 */
import { Text } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Row, SectionHead } from '#/ui/controls/lists';
import { Dot, RoomGlyph } from '#/ui/controls/marks';
import { openScreen } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { computersOf } from '../computers';

/** Where agents run, and whether there is anywhere that they can at the moment. */
export function ComputersRow() {
  const styles = useStyles();
  const { all, online } = useWorkspaceValue(computersOf);
  return (
    <>
      <SectionHead title="Where they run" />
      <Row
        lead={<RoomGlyph icon="monitor" />}
        name="Computers"
        sub={
          <>
            <Dot status={online > 0 ? 'on' : 'off'} />
            <Text numberOfLines={1} style={styles.state}>
              {all > 0 ? `${online} of ${all} online` : 'None connected yet'}
            </Text>
          </>
        }
        chevron
        onPress={() => openScreen('/computers')}
      />
    </>
  );
}

const useStyles = createStyles((c) => ({
  state: { flex: 1, fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, color: c.textMuted },
}));
