import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { memoized } from '#/core/memoized';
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
  const wish = (rest || request.trim())
    .replace(/^\*\*([^*\n]+)\*\*(?=\n|$)/, '$1')
    // Empty lines above code would leave no room for it where only the beginning is shown.
    .replace(/(?<!\s)\s*\n(?=```)/g, '\n');
  // Somebody has deleted the message, it holds only files, or an automation asks.
  if (!wish) return { words: 'answer a request without text' };
  return isShort(wish) && plainText(wish) === wish ? { words: `“${wish}”` } : { words: '', subject: wish };
}

interface WishTextProps {
  text: string;
  agentId: string;
  /** Stands above it in full: a request that says just the same isn't repeated. */
  title?: string;
  style?: StyleProp<ViewStyle>;
}

/** What somebody asked an agent for, for whoever decides whether it does that. */
export function WishText({ text, agentId, title, style }: WishTextProps) {
  const styles = useStyles();
  const handle = useWorkspaceValue(({ member }) => member(agentId)?.handle);
  const { words, subject } = runWish(text, handle);
  if (title && [title, `“${title}”`].includes(subject ?? words)) return null;
  return (
    <View style={style}>
      {subject ? <Subject request text={subject} /> : <Text style={styles.words}>{words}</Text>}
    </View>
  );
}

/**
 * The `order` of what waits for somebody's decision: which cards or tickets stand there, and their texts. Nothing else in
 * their records moves a button, and some of it changes all the time.
 */
export const orderOf = memoized((requests: unknown) =>
  JSON.stringify(requests, ['run', 'computer', 'id', 'text']),
);

interface RunWishProps extends Pick<WishTextProps, 'title' | 'style'> {
  runId: string | null | undefined;
  /** The buttons. */
  children: ReactNode;
}

/**
 * What is approved with a run, above the buttons for it. Whenever a request has come, gone or changed, here or in
 * another ticket, they may have moved, and take no tap for a moment.
 */
export function RunWish({ runId, title, style, children }: RunWishProps) {
  const approvals = useWorkspaceValue(({ state }) => state.approvals);
  const approval = approvals.find(({ run }) => run.id === runId);
  return (
    <>
      {approval && (
        <WishText text={approval.text} agentId={approval.run.agentMemberId} title={title} style={style} />
      )}
      <Steady order={orderOf(approvals)}>{children}</Steady>
    </>
  );
}

const useStyles = createStyles((c) => ({
  words: { ...type.body, color: c.textBody },
}));
