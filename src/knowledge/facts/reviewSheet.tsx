/*
 * Draws the form in which a member picks how a fact stands and writes down the evidence. The
 * form's fields hold the action, the text and the evidence, and the rest follows from them: the
 * text input appears for an update alone, and the words of the submit button come from the chosen
 * action. Sending hands these to the knowledge API in one `review` call.
 */
import { View } from 'react-native';
import type { ReviewAction } from '#/core/records/knowledge';
import { Choice } from '#/ui/controls/choice';
import { Label } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { FormSheet } from '#/ui/formSheet';
import { useKnowledgeApi } from '../knowledge';
import { AboutFact } from './aboutFact';
import { FactInput } from './factSheets';
import { REVIEW_ACTIONS, wordsOf } from './reviewActions';
import type { FactFormProps } from './typed';

/** Somebody says how a fact stands, and how they know. */
export function ReviewSheet({ fact, ...sheet }: FactFormProps) {
  const api = useKnowledgeApi();
  // The text starts as the fact's own wording, so an update begins from what stands there and not
  // from an empty input.
  const start = { action: 'confirm' as ReviewAction, text: fact.text, evidence: '' };
  const form = useForm(`fact:${fact.id}:review`, start, { edits: true });
  const { action, text, evidence } = form.fields;
  const now = text.trim();
  // Blank text or a difference in outer spaces alone is no change: with the fact "Ships Monday",
  // typing "Ships Monday " keeps this false, and an update isn't ready to send.
  const changed = now !== '' && now !== fact.text.trim();
  // Words typed before switching to another action stay in the form, but the call leaves them out.
  const updates = action === 'update';
  return (
    <FormSheet
      form={form}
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
            onPress={() => form.set({ action: one.action })}
          />
        ))}
      </View>
      {updates && (
        <>
          <Label>What it is now</Label>
          <FactInput
            aria-label="What it is now"
            value={text}
            onChangeText={(next) => form.set({ text: next })}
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
        onChangeText={(next) => form.set({ evidence: next })}
      />
    </FormSheet>
  );
}
