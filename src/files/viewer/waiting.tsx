import { StyleSheet, View } from 'react-native';
import { Spinner } from '#/ui/controls/marks';

/** Fills a page until its file is there. */
export function Waiting() {
  return (
    <View style={styles.waiting}>
      <Spinner size={24} color="#FFFFFF" />
    </View>
  );
}

const styles = StyleSheet.create({ waiting: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
