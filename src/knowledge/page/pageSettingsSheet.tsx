/*
 * Shows one page's settings and sends the changed ones through the knowledge API. What is picked
 * lies over the page's own values for display, and on saving it is compared with them so that just
 * the differences go out. A topic also gets a delete button and a room picker, or a note in the
 * picker's place when the page belongs to a project. Deleting bypasses the form: it goes through
 * an alert and then the sheet's `finish`.
 */
import { useState } from 'react';
import type { KnowledgePage } from '#/core/records/knowledge';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { FormSheet } from '#/ui/formSheet';
import { PillPicker } from '#/ui/pillPicker';
import { useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import type { PageSettings } from '../api';
import { useKnowledgeApi } from '../knowledge';
import { keeperOptions, roomOptions } from './options';
import { PolicyChoices } from './policyChoices';

interface PageSettingsSheetProps {
  page: KnowledgePage;
  /** The sheet has gone, also before `onDeleted`. */
  onClose: () => void;
  onSaved: () => void;
  onDeleted: () => void;
}

/** Who sees a page, who edits it and who looks after it. */
export function PageSettingsSheet({ page, onClose, onSaved, onDeleted }: PageSettingsSheetProps) {
  const styles = useStyles();
  const api = useKnowledgeApi();
  const { me, displayName } = useWorkspaceValue(({ me, displayName }) => ({ me, displayName }));
  const options = useOptions(page);
  /** Only what was picked here: the rest may be changed by somebody else meanwhile. */
  const [picked, setPicked] = useState<PageSettings>({});
  // Merges into the latest picks, so choosing a room after an owner keeps both.
  const pick = (settings: PageSettings) => setPicked((before) => ({ ...before, ...settings }));
  // A pick wins over the page even when it is null: after "Workspace owners" is chosen, `ownerId`
  // is null here although the page still names somebody. Where nothing was picked, a newer `page`
  // shows through.
  const { ownerId, roomId, editPolicy } = { ...page, ...picked };
  // Follows the owner just picked, not the saved one, so the policy choices name the new owner
  // before anything is saved.
  const owner = ownerId === me.id ? 'you' : ownerId ? displayName(ownerId) : 'workspace owners';
  // Other kinds of page keep the owner and the edit policy, but can be neither moved nor deleted
  // from here.
  const topic = page.kind === 'topic';
  const save = () => {
    // A pick that ends where it began is dropped: on a page owned by "ana", choosing "bo" and then
    // "ana" again sends no owner. The `?? null` makes a setting that is undefined on the page
    // equal to a picked null.
    const changed = Object.entries(picked).filter(
      ([name, value]) => value !== (page[name as keyof PageSettings] ?? null),
    );
    // The promise goes back to the form sheet, so that a failed request reaches it too. With no
    // differences the object sent is empty.
    return api.pageSettings(page.id, Object.fromEntries(changed));
  };

  return (
    <FormSheet
      form={null}
      full
      ready
      title="Page settings"
      submit="Save"
      send={save}
      onSent={onSaved}
      onClose={onClose}
    >
      <PillPicker
        label="Looked after by"
        options={options.owners}
        value={ownerId ?? ''}
        onChange={(id) => pick({ ownerId: id || null })}
        hint="They decide its settings and the edits agents propose, with workspace owners."
      />
      {topic && page.projectId && (
        <Hint style={styles.project}>
          A project's page: only its members, and agents working in its rooms for them, see it.
        </Hint>
      )}
      {topic && !page.projectId && (
        <PillPicker
          label="Who it's for"
          options={options.rooms}
          value={roomId ?? ''}
          onChange={(id) => pick({ roomId: id || null })}
          hint={roomId === page.roomId ? undefined : 'Moving it changes who can see it as soon as you save.'}
        />
      )}
      <PolicyChoices owner={owner} value={editPolicy} onChange={(policy) => pick({ editPolicy: policy })} />
      {topic && <DeleteButton page={page} onDeleted={onDeleted} />}
      <Hint style={styles.slug}>Page “{page.slug}”: agents and [[links]] can name it by this.</Hint>
    </FormSheet>
  );
}

/** As they were when the sheet opened: every message changes the conversations, and there may be thousands. */
function useOptions({ roomId }: KnowledgePage) {
  const workspaceNow = useWorkspaceNow();
  // The initializer runs on the first render alone. Reading through `workspaceNow` inside it takes
  // the state at that moment.
  const [options] = useState(() => {
    const { people, me, state } = workspaceNow();
    const rooms = roomOptions(state.conversations);
    // The page's own room may be absent from the list. Without this entry none of the options
    // would stand for the room that the page is in now.
    if (roomId && !rooms.some(({ value }) => value === roomId))
      rooms.push({ value: roomId, label: 'Its room' });
    // The empty value stands for no owner of its own; the picker's `onChange` turns it into null.
    return { rooms, owners: [{ value: '', label: 'Workspace owners' }, ...keeperOptions(people, me)] };
  });
  return options;
}

function DeleteButton({ page, onDeleted }: Pick<PageSettingsSheetProps, 'page' | 'onDeleted'>) {
  const api = useKnowledgeApi();
  const toast = useToast();
  const { finish } = useSheet();
  const { busy, run } = useBusy();
  const remove = async () => {
    // If this rejects, neither the toast nor `finish` is reached, so a page that wasn't deleted is
    // not reported as gone.
    await api.remove(page.id);
    toast.show(`Deleted ${page.title}.`);
    // `onDeleted` is handed over instead of being called here, because the sheet has to be gone
    // before it runs.
    finish(onDeleted);
  };
  // Only puts the question. The deletion starts from the alert's second button, and `run` wraps it
  // there so that `busy` covers the request and not the time spent deciding.
  const ask = () =>
    askAlert({
      title: `Delete ${page.title}?`,
      message: 'Its history and facts go with it.',
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Delete page', style: 'destructive', onPress: () => run(remove) },
      ],
    });
  return (
    <Button full variant="danger" icon="trash-2" busy={busy} onPress={ask} style={{ marginTop: 20 }}>
      Delete page
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  project: { marginTop: 16 },
  slug: { marginTop: 14, color: c.textFaint },
}));
