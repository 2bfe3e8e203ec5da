/*
 * Holds the sheets for adding and editing a fact, and the inputs that they are built from. Both
 * keep the text and the keeper in a form, trim the text before sending it, and can't be sent while
 * it is blank. The keeper passes through useKeeper on the way into the request, so someone who has
 * left is sent as null.
 */
import { useState } from 'react';
import type { KnowledgeFact } from '#/core/records/knowledge';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { Input, type InputProps } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { FormSheet } from '#/ui/formSheet';
import { PillPicker } from '#/ui/pillPicker';
import { useKnowledgeApi } from '../knowledge';
import { keeperOptions } from '../page/options';
import type { FactFormProps } from './typed';

interface AddFactSheetProps {
  pageId: string;
  /** The facts that the page has already. */
  entries: readonly KnowledgeFact[];
  onSent: () => void;
  onClose: () => void;
}

export function AddFactSheet({ pageId, entries, onSent, onClose }: AddFactSheetProps) {
  const api = useKnowledgeApi();
  const myId = useWorkspaceValue(({ me }) => me.id);
  // The member who adds a fact is its first suggested keeper. The cast widens the type, so that
  // the field can later be set to null for nobody.
  const form = useForm(`page:${pageId}:new fact`, { text: '', ownerId: myId as string | null });
  const { text } = form.fields;
  // Checked on each render and not just at the start, as the chosen person may leave while the
  // sheet is open.
  const ownerId = useKeeper(form.fields.ownerId);
  const add = () => {
    // Trimmed once, for both look and make. If look compared the raw field, a trailing space would
    // keep it from matching a fact that was sent without one.
    const fact = { text: text.trim(), ownerId };
    return form.once({
      known: entries,
      // Loads the page afresh, since the entries on screen may be older than the fact. Both the
      // text and the keeper must match: the same words under another keeper are a different fact.
      look: async () =>
        (await api.page(pageId)).entries.filter(
          (other) => other.text === fact.text && other.ownerId === ownerId,
        ),
      make: () => api.addEntry(pageId, fact),
    });
  };
  return (
    <FormSheet
      form={form}
      title="Add a fact"
      sub="Something people can rely on, that someone keeps checked"
      submit="Add"
      ready={text.trim() !== ''}
      send={add}
      onSent={onSent}
      onClose={onClose}
    >
      <FactInput
        autoFocus
        aria-label="New fact"
        placeholder="e.g. Prod deploys stop at 4pm on Fridays"
        value={text}
        onChangeText={(next) => form.set({ text: next })}
      />
      <KeeperPicker value={ownerId} onChange={(id) => form.set({ ownerId: id })} />
    </FormSheet>
  );
}

/**
 * What is left of the props, such as outdated, onSent and onClose, goes on to FormSheet untouched.
 */
export function EditFactSheet({ fact, ...sheet }: FactFormProps) {
  const api = useKnowledgeApi();
  const form = useForm(
    `fact:${fact.id}:edit`,
    { text: fact.text, ownerId: useKeeper(fact.ownerId) },
    { edits: true },
  );
  const { text } = form.fields;
  // If the fact's keeper has left, the picker shows nobody, and saving even a small change to the
  // text then sends null for the keeper.
  const ownerId = useKeeper(form.fields.ownerId);
  return (
    <FormSheet
      form={form}
      title="Edit fact"
      submit="Save"
      ready={text.trim() !== ''}
      send={() => api.editEntry(fact.id, { text: text.trim(), ownerId })}
      {...sheet}
    >
      <FactInput aria-label="Fact" value={text} onChangeText={(next) => form.set({ text: next })} />
      <KeeperPicker value={ownerId} onChange={(id) => form.set({ ownerId: id })} />
      <Hint>Editing doesn't count as checking it. Use Review for that.</Hint>
    </FormSheet>
  );
}

/** A keeper who has left the workspace counts as none: the server would refuse the fact with them. */
function useKeeper(id: string | null): string | null {
  return useWorkspaceValue(({ member }) => member(id)?.id ?? null);
}

/** The text of a fact, or what somebody says about it. */
export function FactInput({ style, ...input }: InputProps) {
  // The caller's props come after the defaults and may replace them, such as maxLength. The style
  // is taken out first, so that it adds to the heights and doesn't push them out.
  return <Input multiline maxLength={2000} {...input} style={[{ minHeight: 96, maxHeight: 220 }, style]} />;
}

interface KeeperPickerProps {
  value: string | null;
  onChange: (id: string | null) => void;
}

function KeeperPicker({ value, onChange }: KeeperPickerProps) {
  const workspaceNow = useWorkspaceNow();
  // Worked out once, when the picker appears, so the options don't move under the member's finger
  // when the workspace changes.
  const [options] = useState(() => {
    const { people, me } = workspaceNow();
    // The picker works with strings, so '' stands for nobody. It is turned from null on the way in
    // and back to null on the way out.
    return [{ value: '', label: 'Nobody in particular' }, ...keeperOptions(people, me)];
  });
  return (
    <PillPicker
      label="Who looks after it"
      options={options}
      value={value ?? ''}
      onChange={(id) => onChange(id || null)}
    />
  );
}
