/*
 * Edits a remembered fact's text and expiry in a form sheet and sends the difference through
 * `review`. `memoryChange` works that difference out, both to tell whether there is anything to
 * save and to build what is sent.
 */
import { View } from 'react-native';
import type { MemoryFact } from '#/core/records/agents';
import { FactInput } from '#/knowledge/facts/factSheets';
import { Choice } from '#/ui/controls/choice';
import { Label } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { FormSheet } from '#/ui/formSheet';
import { EXPIRY_CHOICES, type ExpiryChoice, memoryChange } from '../../vocabulary/memory';
import type { FactActions } from './factActions';

interface CorrectionSheetProps {
  fact: MemoryFact;
  /**
   * Puts the corrected fact into the list and shows the toast itself, so the sheet does neither.
   */
  review: FactActions['review'];
  onClose: () => void;
}

export function CorrectionSheet({ fact, review, onClose }: CorrectionSheetProps) {
  // The fact's id in the key gives each fact a form of its own. Expiry starts at "keep" whatever
  // end the fact has now.
  const form = useForm(
    `memory:${fact.id}:correction`,
    { text: fact.content, expiry: 'keep' as ExpiryChoice },
    { edits: true },
  );
  const { text, expiry } = form.fields;
  // `ready` is false in exactly the case where the `{}` in `send` would be used.
  return (
    <FormSheet
      form={form}
      full
      title="Correct a fact"
      submit="Save"
      ready={memoryChange(fact, text, expiry) !== null}
      send={() => review(fact.id, memoryChange(fact, text, expiry) ?? {})}
      failure="Couldn't save it."
      onClose={onClose}
    >
      <FactInput autoFocus aria-label="Fact" value={text} onChangeText={(next) => form.set({ text: next })} />
      <Label>When it expires</Label>
      <View role="radiogroup" aria-label="When it expires" style={{ gap: 8 }}>
        {EXPIRY_CHOICES.map(({ value, label }) => (
          <Choice
            key={value}
            on={value === expiry}
            label={label}
            onPress={() => form.set({ expiry: value })}
          />
        ))}
      </View>
    </FormSheet>
  );
}
