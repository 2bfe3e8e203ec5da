import { Component, type ReactNode } from 'react';
import { Text } from 'react-native';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface RowBoundaryProps {
  /** What the row shows. Another message in the same row, or a new state of this one, is tried afresh. */
  item: unknown;
  children: ReactNode;
}

interface RowBoundaryState {
  item?: unknown;
  failed: boolean;
}

/** Keeps a message that can't be drawn from taking the whole screen with it. */
export class RowBoundary extends Component<RowBoundaryProps, RowBoundaryState> {
  state: RowBoundaryState = { failed: false };

  static getDerivedStateFromProps({ item }: RowBoundaryProps, state: RowBoundaryState) {
    return item === state.item ? null : { item, failed: false };
  }

  static getDerivedStateFromError() {
    return { failed: true };
  }

  render() {
    return this.state.failed ? <Undrawable /> : this.props.children;
  }
}

function Undrawable() {
  const styles = useStyles();
  return <Text style={styles.text}>This message can't be shown.</Text>;
}

const useStyles = createStyles((c) => ({
  text: { ...type.meta, color: c.textFaint, paddingVertical: 7, paddingLeft: 58, paddingRight: 16 },
}));
