/*
 * Shows the form for a new page: its title, whom it is for, its tags and who may edit it. The
 * fields live in `useForm`, and sending them runs `create`, which keeps the resulting page in
 * `made`. `FormSheet` gets `then` to pass that page on to `onCreated`, so that the caller can go
 * on with it.
 */
import { useState } from 'react';
import type { KnowledgePage, KnowledgePageRow } from '#/core/records/knowledge';
import { useWorkspaceNow } from '#/core/workspace/context';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { FormSheet } from '#/ui/formSheet';
import { PillPicker } from '#/ui/pillPicker';
import { useKnowledge, useKnowledgeApi } from '../knowledge';
import { parseTags } from '../text/tags';
import { roomOptions } from './options';
import { PolicyChoices } from './policyChoices';

/**
 * Holds for typing, through the input's `maxLength`, and for a title passed in, which is cut.
 */
const LONGEST_TITLE = 120;

interface NewPageSheetProps {
  /** The sheet has gone, also before `onCreated`. */
  onClose: () => void;
  /** Not called when the person closed the sheet before the server had answered. */
  onCreated: (page: Pick<KnowledgePage, 'id'>) => void;
  /**
   * Fills the title field at first; the person can still change it.
   */
  initialTitle?: string;
}

export function NewPageSheet({ onClose, onCreated, initialTitle = '' }: NewPageSheetProps) {
  const api = useKnowledgeApi();
  const { overview } = useKnowledge();
  const workspaceNow = useWorkspaceNow();
  // As they were when the sheet opened: every message changes the conversations, and there may be thousands.
  const [rooms] = useState(() => roomOptions(workspaceNow().state.conversations));
  // Cut before it is used, so the field and the form's key begin with the same text: of 130
  // characters the first 120 stay.
  const start = initialTitle.slice(0, LONGEST_TITLE);
  // What was typed for the page of one link has nothing to do with the page of the next.
  const form = useForm(`new page:${start}`, {
    title: start,
    roomId: '',
    tags: '',
    editPolicy: 'members' as KnowledgePage['editPolicy'],
  });
  const { title, roomId, tags, editPolicy } = form.fields;
  // Undefined until `create` has a page; `then` does not call `onCreated` without one.
  const [made, setMade] = useState<Pick<KnowledgePage, 'id'>>();
  const create = async () => {
    // Brought into the form that is sent and compared: " Tea " becomes "Tea", and the empty value
    // that the picker has for everyone becomes null. With an empty string, the strict comparison
    // below would miss a page whose `roomId` is null.
    const page = { title: title.trim(), roomId: roomId || null, tags: parseTags(tags), editPolicy };
    // Tells whether a listed page matches this one by title, room and edit policy. Tags are not
    // compared, so a page that differs only in them still matches.
    const isIt = (other: KnowledgePageRow) =>
      other.title === page.title && other.roomId === page.roomId && other.editPolicy === editPolicy;
    // `once` is given the pages known so far, a way to look for matching ones and the call that
    // creates the page; what it returns is kept as the page made. If it throws, `made` stays as it
    // was.
    setMade(
      await form.once({
        known: overview?.pages,
        // Asks through the api instead of using the overview at hand, which may be older than the
        // latest pages.
        look: async () => (await api.overview()).pages.filter(isIt),
        make: async () => (await api.create(page)).page,
      }),
    );
  };

  // `ready` trims the title just as `create` does, so spaces alone don't count as one. The other
  // fields may stay as they are: no room means everyone, and tags are optional. The hint under the
  // picker changes with `roomId`, to say who will be able to read the page.
  return (
    <FormSheet
      form={form}
      full
      title="New page"
      submit="Create and write it"
      ready={title.trim() !== ''}
      send={create}
      onClose={onClose}
      then={() => made && onCreated(made)}
    >
      <Label style={{ marginTop: 0 }}>Title</Label>
      <Input
        autoFocus
        aria-label="Title"
        maxLength={LONGEST_TITLE}
        placeholder="Title, e.g. How we deploy"
        value={title}
        onChangeText={(next) => form.set({ title: next })}
      />
      <PillPicker
        label="Who it's for"
        options={rooms}
        value={roomId}
        onChange={(id) => form.set({ roomId: id })}
        hint={
          roomId
            ? "Only the room's members see it, and agents working there or for them."
            : 'Every person and agent in the workspace can read it.'
        }
      />
      <Label>Tags</Label>
      <Input
        aria-label="Tags"
        autoCapitalize="none"
        placeholder="Tags, separated by commas (optional)"
        value={tags}
        onChangeText={(next) => form.set({ tags: next })}
      />
      <PolicyChoices owner="you" value={editPolicy} onChange={(policy) => form.set({ editPolicy: policy })} />
      <Hint>You write the page next, in Markdown. [[Another page]] links to it.</Hint>
    </FormSheet>
  );
}
