/*
 * Shows one proposal in full and lets those who may edit the page approve it, approve their own
 * version of it or turn it down. The live proposal feeds the header, the diff and the buttons,
 * while the member's own text, their reason and the two modes `editing` and `refusing` are kept in
 * a form. Both decisions run through `decide`, call the API, show a toast and then set `decided`.
 * That closes the sheet, and after it has gone `onDecided` tells the caller.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Proposal } from '#/core/records/knowledge';
import { onDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { CloseWhen } from '#/ui/closeWhen';
import { Avatar } from '#/ui/controls/avatar';
import { Note } from '#/ui/controls/card';
import { Input } from '#/ui/controls/input';
import { Hint, Label, Strong } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet } from '#/ui/sheet';
import { Steady } from '#/ui/steady';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { useKnowledgeApi } from '../knowledge';
import { DiffView } from '../page/diffView';
import { useProposer } from '../page/proposalCard';
import { Decision } from './decision';

interface ProposalSheetProps {
  /** The proposal as it was when the sheet opened. */
  proposal: Proposal;
  /** The open proposals as they are now: when the page changes under this one, the sheet has to say so. */
  open: readonly Proposal[];
  onClose: () => void;
  /** With the page that was made or changed, or null when it was turned down. The sheet has gone by then. */
  onDecided: (pageId: string | null) => void;
}

/** An edit or a new page that somebody proposed, for those who may edit the page to decide. */
export function ProposalSheet({ proposal: opened, open, onClose, onDecided }: ProposalSheetProps) {
  const api = useKnowledgeApi();
  const toast = useToast();
  const { busy, run } = useBusy();
  // Prefers the live record, so a change to the page shows up while the sheet is open. Once the
  // proposal has left the list, for instance because it was decided, the opened copy keeps the
  // sheet filled.
  const proposal = open.find(({ id }) => id === opened.id) ?? opened;
  const { id, pageId, title, body, current, canDecide } = proposal;
  // The key holds the proposal's id, so each proposal has a form of its own. Title and body start
  // out as proposed, which gives the member that text to work from in "Edit first".
  const form = useForm(
    `proposal:${id}`,
    {
      /** Whether the member writes a version of their own. */
      editing: false,
      title,
      body,
      /** Whether they are asked why not. */
      refusing: false,
      note: '',
    },
    { edits: true },
  );
  // `mine` is what remains: the title and body of the member's own version.
  const { editing, refusing, note, ...mine } = form.fields;
  // Undefined means not decided yet. A refusal is an object whose `pageId` is null, so the two
  // can't be mixed up.
  const [decided, setDecided] = useState<{ pageId: string | null }>();

  const approve = async () => {
    // Undefined asks for the proposal as it stands, so text typed into the form counts only in
    // editing mode. A title of nothing but spaces falls back to the proposed one, while an empty
    // body is kept from getting here by `ready`, which turns the button off.
    const changed = editing ? { body: mine.body, title: mine.title.trim() || title } : undefined;
    // A failure here leaves the lines below undone: no toast, and the sheet stays open for another
    // try.
    const answer = await api.approve(id, changed);
    toast.show(pageId ? 'Approved: the page is updated.' : 'Approved: the page is made.');
    // The answer carries the page's id, which for a new page isn't known before this point.
    setDecided(answer);
  };
  const reject = async () => {
    // The reason is optional: with nothing typed, an empty text is sent.
    await api.reject(id, note.trim());
    toast.show('Turned down. The page stays as it was.');
    setDecided({ pageId: null });
  };
  // Either one may be under way, and the buttons have to wait for both.
  const working = busy || form.busy;
  // Joins the two wrappers, so that approving and rejecting can't differ in how they report being
  // busy or failing.
  const decide = (work: () => Promise<void>) => run(() => form.send(work, () => true));

  // The footer is tied to the page's version by the `order` text: going from "version 1" to
  // "version 2" makes the buttons pause before they take a tap again. For a new page there is no
  // current version, so the text stays the same. `CloseWhen` reacts to `decided` and not to the
  // API call itself, which keeps `onDecided` until after the closing.
  return (
    <Sheet
      full
      title={pageId ? `Edit to ${current?.title ?? title}` : `New page: ${title}`}
      onClose={onClose}
      foot={
        canDecide ? (
          // Approving replaces the page: a tap must be meant for the version that is shown.
          <Steady order={`version ${current?.version}`}>
            <Decision
              busy={working}
              mine={editing ? { ready: mine.body.trim() !== '' } : undefined}
              onEdit={() => form.set({ editing: true })}
              onApprove={() => decide(approve)}
              refusing={refusing}
              onRefuse={(asked) => form.set({ refusing: asked })}
              onReject={() => decide(reject)}
            />
          </Steady>
        ) : (
          <Hint>Only people who can edit this page decide.</Hint>
        )
      }
      bodyStyle={{ gap: 14 }}
    >
      <CloseWhen now={decided !== undefined} then={() => decided && onDecided(decided.pageId)} />
      <Head proposal={proposal} />
      <FormFields form={form} gap={14}>
        {editing ? (
          <View>
            <Label style={{ marginTop: 0 }}>Title</Label>
            <Input
              aria-label="Title"
              maxLength={120}
              value={mine.title}
              onChangeText={(text) => form.set({ title: text })}
            />
            <Label>Page text</Label>
            <Input
              multiline
              aria-label="Page text"
              autoCapitalize="sentences"
              value={mine.body}
              onChangeText={(text) => form.set({ body: text })}
              style={{ minHeight: 220, maxHeight: 340 }}
            />
          </View>
        ) : (
          <Change proposal={proposal} />
        )}
        {refusing && (
          <Input
            autoFocus
            multiline
            aria-label="Why not"
            placeholder="Why not (optional, for the record)"
            maxLength={2000}
            value={note}
            onChangeText={(text) => form.set({ note: text })}
          />
        )}
      </FormFields>
    </Sheet>
  );
}

/** Who proposes it and why, and whether they knew the page as it is now. */
function Head({ proposal }: { proposal: Proposal }) {
  const styles = useStyles();
  const { requestedBy, createdAt, summary, stale, current } = proposal;
  // The same split as on the card: what remains after `fromMessage` goes to the avatar.
  const { fromMessage, ...face } = useProposer(proposal);
  // The commas belong to the insertion: "Scout, working for Ana, proposed this" with it, and
  // "Scout proposed this" without.
  const forWhom = useWorkspaceValue(({ displayName }) =>
    requestedBy && !fromMessage ? `, working for ${displayName(requestedBy)},` : '',
  );
  const day = onDay(createdAt, useToday());
  // The quotation marks are added around a summary that isn't empty. The warning is for a proposal
  // marked `stale` and gives the page's present version, because the diff below compares with that
  // one and not with the text the agent had read.
  return (
    <>
      <View style={styles.head}>
        <Avatar {...face} size={30} />
        <View style={styles.words}>
          <Text style={styles.who}>
            <Strong>{face.name}</Strong>
            {forWhom} proposed this {day}
          </Text>
          {summary ? <Text style={styles.summary}>“{summary}”</Text> : null}
        </View>
      </View>
      {stale && (
        <Note tone="warn" icon="triangle-alert">
          {`The page changed after the agent read it (now version ${current?.version}). Below is what approving would replace now; check nothing new is lost.`}
        </Note>
      )}
    </>
  );
}

/**
 * For a new page `current` is missing: there is no line about renaming, and the diff starts from
 * an empty text, so the whole body counts as added.
 */
function Change({ proposal: { current, title, body } }: { proposal: Proposal }) {
  return (
    <>
      {current && current.title !== title && (
        <Hint style={{ marginTop: 0 }}>
          Renames it from “{current.title}” to “{title}”.
        </Hint>
      )}
      <DiffView before={current?.body ?? ''} after={body} />
    </>
  );
}

const useStyles = createStyles((c) => ({
  head: { flexDirection: 'row', gap: 10 },
  words: { flex: 1, gap: 6, paddingTop: 4 },
  who: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 20, color: c.textBody },
  summary: { ...type.body, color: c.textMuted },
}));
