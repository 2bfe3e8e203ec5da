import { View } from 'react-native';
import { Choice } from '#/ui/controls/choice';
import { Label } from '#/ui/controls/text';
import { FormSheet } from '#/ui/formSheet';
import { useKnowledgeApi } from '../knowledge';
import { AboutFact } from './aboutFact';
import { FactInput } from './factSheets';
import { REVIEW_ACTIONS, wordsOf } from './reviewActions';
import type { FactFormProps } from './typed';

/** Somebody says how a fact stands, and how they know. */
export function ReviewSheet({ fact, typed, onType, ...sheet }: FactFormProps) {
  const api = useKnowledgeApi();
  const { action = 'confirm', evidence = '' } = typed;
  const text = typed.text ?? fact.text;
  const now = text.trim();
  const changed = now !== '' && now !== fact.text.trim();
  const updates = action === 'update';
  return (
    <FormSheet
      full
      title="Review this fact"
      submit={wordsOf(action)?.submit ?? ''}
      danger={action === 'remove'}
      ready={evidence.trim() !== '' && (!updates || changed)}
      send={() => api.review(fact.id, { action, evidence: evidence.trim(), ...(updates && { text: now }) })}
      {...sheet}
    >
      <AboutFact text={fact.text} />
      <View role="radiogroup" aria-label="How it stands" style={{ gap: 8 }}>
        {REVIEW_ACTIONS.map((one) => (
          <Choice
            key={one.action}
            on={one.action === action}
            label={one.label}
            detail={one.detail}
            onPress={() => onType({ action: one.action })}
          />
        ))}
      </View>
      {updates && (
        <>
          <Label>What it is now</Label>
          <FactInput
            aria-label="What it is now"
            value={text}
            onChangeText={(next) => onType({ text: next })}
          />
        </>
      )}
      <Label>Evidence</Label>
      <FactInput
        aria-label="Evidence"
        placeholder={
          action === 'remove'
            ? "Why it's no longer true"
            : 'What you checked: a document, a person, the system itself'
        }
        value={evidence}
        onChangeText={(next) => onType({ evidence: next })}
      />
    </FormSheet>
  );
}
