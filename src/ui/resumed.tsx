import { View } from 'react-native';
import { Button } from './controls/button';
import { Hint } from './controls/text';
import type { AnyForm } from './form';

/** Says that a form stands as it was left, and offers to begin it anew. */
export function Resumed({ form }: { form: Pick<AnyForm, 'resumed' | 'lostChoices' | 'busy' | 'clear'> }) {
  if (!form.resumed || form.busy) return null;
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 8 }}>
      <Hint style={{ flex: 1, marginTop: 0 }}>
        {form.lostChoices ? 'As you left it, except for your choices.' : 'As you left it.'}
      </Hint>
      <Button size="sm" variant="ghost" onPress={form.clear}>
        Start over
      </Button>
    </View>
  );
}
