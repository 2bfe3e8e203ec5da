/*
 * Shows one piece of held knowledge with two ways to settle it, share or discard. Both buttons go
 * through the same function, which sends the decision, confirms it with a toast and then waits for
 * untilTold. The proposed text stands in the card, and a longer body, when there is one, can be
 * unfolded below it.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import type { HeldKnowledge } from '#/core/records/runs';
import { upperFirst } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { untilTold } from '../untilTold';
import { LeftOpenCard, Remark } from './leftOpenCard';

/** Knowledge that waits until the person shares or discards it. */
export function HeldCard({ item }: { item: HeldKnowledge }) {
  const { id, title, kind, from, audience, text, body } = item;
  const { api, agent } = useWorkspaceValue(({ api, displayName }) => ({
    api,
    agent: displayName(item.agentId),
  }));
  const toast = useToast();
  const { busy, run } = useBusy();
  const decide = (share: boolean, done: string) =>
    run(async () => {
      // Comes before the toast, so a decision that fails is never announced as done.
      await api.decideHeld(id, share);
      toast.show(done);
      // Awaited inside run, so the work isn't over when the server has answered: the card may
      // still be there then, and must not take a second decision.
      await untilTold();
    });
  const shared =
    kind === 'note' ? `Added to “${title}”, for a person to check` : `Sent to “${title}”'s reviewers`;

  // An empty audience reads as "somebody else", and the "From" sentence is left out when there is
  // no source.
  return (
    <LeftOpenCard
      icon="book-open"
      title={`${agent} wants to ${verbOf(item)} “${title}”`}
      actions={
        <>
          <Button variant="agent" size="sm" icon="share" busy={busy} onPress={() => decide(true, shared)}>
            Share
          </Button>
          <Button variant="ghost" size="sm" disabled={busy} onPress={() => decide(false, 'Discarded')}>
            Discard
          </Button>
        </>
      }
    >
      <Remark>
        {from && `From ${from}. `}
        {upperFirst(audience || 'somebody else')} reads that page, so it waits for you: nobody else sees it
        unless you share it.
      </Remark>
      <Remark quiet>“{text}”</Remark>
      {body && <Change text={body} />}
    </LeftOpenCard>
  );
}

/**
 * The kind is asked first: a note is "add to" with or without a page id. For other kinds, a
 * missing page id means the page is still to be created.
 */
function verbOf({ kind, pageId }: HeldKnowledge): string {
  if (kind === 'note') return 'add to';
  return pageId ? 'change' : 'create';
}

/**
 * Starts folded, and each card keeps its own state, so unfolding one change leaves the others
 * closed.
 */
function Change({ text }: { text: string }) {
  const styles = useStyles();
  const [shown, setShown] = useState(false);
  return (
    <>
      <Pressable role="button" aria-expanded={shown} hitSlop={8} onPress={() => setShown(!shown)}>
        <Text style={styles.link}>{shown ? 'Hide the change' : 'Show the change'}</Text>
      </Pressable>
      {shown && (
        <Text selectable style={styles.change}>
          {text}
        </Text>
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  link: { ...type.small, fontWeight: '700', color: c.textLink },
  change: {
    padding: 10,
    borderRadius: 8,
    fontFamily: fonts.mono,
    fontSize: 12,
    lineHeight: 17,
    color: c.textBody,
    backgroundColor: c.surfaceSunken,
    overflow: 'hidden',
  },
}));
