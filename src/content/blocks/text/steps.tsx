/*
 * Lists steps, each with a mark, a label and an optional detail. The state of a step is a plain
 * string that decides the mark, the dots after a running label and the fainter colour of a skipped
 * one. Nothing here can be pressed or changes a state.
 */
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useBlockPalette } from '../palette';
import type { BlockProps } from '../types';

/** How far something has come that goes step by step. */
export function Steps({ block: { title, steps } }: BlockProps<'steps'>) {
  const styles = useStyles();
  // For a screen reader each row is one element with a label such as "Build: running", since the
  // mark tells the state by shape and colour alone.
  return (
    <View role="list" style={styles.steps}>
      {title ? <Text style={styles.title}>{title}</Text> : null}
      {inOrder(steps, ({ label, state, detail }) => (
        <View accessible role="listitem" aria-label={`${label}: ${state}`} style={styles.step}>
          <Mark state={state} />
          <View style={styles.words}>
            <Text style={[styles.label, state === 'skipped' && styles.skipped]}>
              {label}
              {state === 'running' && '…'}
            </Text>
            {detail ? <Text style={styles.detail}>{detail}</Text> : null}
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * A filled mark with an icon stands for 'done' and 'failed'. 'running' is an empty ring in the
 * accent colour, and any other state, 'skipped' or an unknown one, an empty ring in the colour of
 * lines.
 */
function Mark({ state }: { state: string }) {
  const styles = useStyles();
  const { success, danger, accent, c } = useBlockPalette();
  if (state === 'done' || state === 'failed') {
    const colour = state === 'done' ? success : danger;
    return (
      <View style={[styles.mark, { borderColor: colour, backgroundColor: colour }]}>
        <Icon name={state === 'done' ? 'check' : 'x'} size={11} strokeWidth={3} color="#FFFFFF" />
      </View>
    );
  }
  return <View style={[styles.mark, { borderColor: state === 'running' ? accent : c.lineStrong }]} />;
}

const useStyles = createStyles((c) => ({
  steps: { gap: 6 },
  title: { ...type.body, fontWeight: '600', color: c.textStrong },
  step: { flexDirection: 'row', gap: 10 },
  mark: {
    width: 18,
    height: 18,
    marginTop: 1.5,
    borderRadius: 9,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1 },
  label: { ...type.body, color: c.textBody },
  skipped: { color: c.textFaint },
  detail: { ...type.small, color: c.textFaint },
}));
