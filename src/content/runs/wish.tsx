import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { PermissionRequest } from '#/core/records/runs';
import { plainText } from '#/core/text/markdown';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Steady } from '#/ui/steady';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Subject, subjectOf } from './permissionAsk';

/** What an agent is to do, for whoever has to agree: in words, and in a box that unfolds where those say too little. */
export interface Wish {
  words: string;
  subject?: string;
}

/** About three lines of a narrow card in most fonts. A sentence of that length may take more, and is never cut. */
const SHORT = 80;
const isShort = (text: string) => text.length <= SHORT && !text.includes('\n');

/** What an agent asks to be allowed. */
export function stepWish({ summary, input }: Pick<PermissionRequest, 'summary' | 'input'>): Wish {
  const subject = subjectOf(input) ?? '';
  // "Run the test suite" doesn't say which command that is.
  if (isShort(summary) && summary.includes(subject)) return { words: summary };
  // "Run git fetch": the command then stands in the box alone.
  const words = summary.endsWith(subject) ? summary.slice(0, summary.length - subject.length) : summary;
  return isShort(words) ? { words, subject } : { words: '', subject: `${words}\n\n${subject}`.trim() };
}

/** What somebody asks an agent for. Plain text leaves out code: a request that has any stands there as it was written. */
export function runWish(request: string, handle: string | undefined): Wish {
  const [first = ''] = request.split(/\s/, 1);
  // It mostly begins with the agent's name, and may say no more than that.
  const rest = first === `@${handle}` ? request.slice(first.length).trim() : '';
  // That of a task begins with its title, in bold.
  const wish = (rest || request.trim()).replace(/^\*\*([^*\n]+)\*\*(?=\n|$)/, '$1');
  // Somebody has deleted the message, it holds only files, or an automation asks.
  if (!wish) return { words: 'answer a request without text' };
  return isShort(wish) && plainText(wish) === wish ? { words: `“${wish}”` } : { words: '', subject: wish };
}

interface RunWishProps {
  runId: string | null | undefined;
  /** Stands above it in full: a request that says just the same isn't repeated. */
  title?: string;
  /** The person can read the request in its conversation. */
  hidden?: boolean;
  style?: StyleProp<ViewStyle>;
  /** The buttons. */
  children: ReactNode;
}

/** What is approved with a run, above the buttons for it. After it has changed, they take no tap for a moment. */
export function RunWish({ runId, title, hidden, style, children }: RunWishProps) {
  const styles = useStyles();
  const wish = useWorkspaceValue(({ state, member }) => {
    const approval = state.approvals.find(({ run }) => run.id === runId);
    return approval && runWish(approval.text, member(approval.run.agentMemberId)?.handle);
  });
  const isTitle = [title, `“${title}”`].includes(wish?.subject ?? wish?.words);
  return (
    <>
      {wish && !hidden && !isTitle && (
        <View style={style}>
          {wish.subject ? <Subject text={wish.subject} /> : <Text style={styles.words}>{wish.words}</Text>}
        </View>
      )}
      <Steady order={`${wish?.words} ${wish?.subject}`}>{children}</Steady>
    </>
  );
}

const useStyles = createStyles((c) => ({
  words: { ...type.body, color: c.textBody },
}));
