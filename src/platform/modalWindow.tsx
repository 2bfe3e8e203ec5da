import { Modal, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import type { ModalWindowProps } from './types';

/** A clear window over the whole screen, bars included. Windows stack, the newest on top. */
export function ModalWindow({ onBack, children }: ModalWindowProps) {
  return (
    <Modal transparent statusBarTranslucent navigationBarTranslucent onRequestClose={onBack}>
      {/* A window is a view tree of its own, and gestures need a root in each. */}
      <GestureHandlerRootView style={styles.fill}>{children}</GestureHandlerRootView>
    </Modal>
  );
}

/** Android takes a window away while another screen covers the one that opened it. */
export const leavesWithScreen = true;

const styles = StyleSheet.create({ fill: { flex: 1 } });
