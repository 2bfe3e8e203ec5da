/*
 * Turns the answer of a slash command into a panel above the box. A switch on the outcome's `kind`
 * picks the panel, and TypeScript narrows the outcome with it, so a panel gets just the fields of
 * its own kind. Where a command has a further step, the panel doesn't run it: it hands the step to
 * `onRun` as a function, and `busy` comes back as a prop while that step is under way. No panel
 * here keeps state of its own.
 */
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { MenuItem } from '../suggestions/menuItem';
import type { ShownOutcome, SlashHost, SlashOutcome } from '../types';
import { Buttons, Frame, PADDING, Rows, Scrolling } from './frame';
import { HelpPanel } from './helpPanel';
import { ResultPanel } from './resultPanel';

/**
 * Takes from the union the member with this `kind`: `Outcome<'pick'>` is the one that has
 * `options` and `choose`.
 */
type Outcome<Kind extends SlashOutcome['kind']> = Extract<SlashOutcome, { kind: Kind }>;

interface SlashPanelProps {
  outcome: ShownOutcome;
  host: SlashHost;
  /** A step is on its way. */
  busy: boolean;
  /**
   * Cancel and OK lead here. Neither starts a step.
   */
  onClose: () => void;
  /** Goes on with the command. */
  onRun: (step: () => Promise<SlashOutcome>) => void;
  /** Closes the panel, and puts a text into the box in place of what is there. */
  onWrite: (text: string) => void;
  /** Closes the panel, and puts a text below what is written. */
  onInsert: (text: string) => void;
}

/** Shows above the box what a command answered. */
export function SlashPanel({ outcome, host, busy, onRun, onWrite, onInsert, onClose }: SlashPanelProps) {
  // There is no default branch, so a kind added to `ShownOutcome` needs a case here, or nothing is
  // drawn for it.
  switch (outcome.kind) {
    case 'error':
      // The outcome's fields are spread as props, so their names have to stay the same in the
      // outcome and in `ErrorPanelProps`.
      return <ErrorPanel {...outcome} onWrite={onWrite} onClose={onClose} />;
    case 'pick':
      return <PickPanel outcome={outcome} busy={busy} onRun={onRun} onClose={onClose} />;
    case 'confirm':
      return <ConfirmPanel outcome={outcome} busy={busy} onRun={onRun} onClose={onClose} />;
    case 'preview':
      return <PreviewPanel outcome={outcome} busy={busy} onRun={onRun} onClose={onClose} />;
    case 'result':
      // The panel calls back without an argument; the text to insert is bound here.
      return <ResultPanel {...outcome} onInsert={() => onInsert(outcome.text)} onClose={onClose} />;
    case 'help':
      return <HelpPanel query={outcome.query} host={host} onWrite={onWrite} onClose={onClose} />;
  }
}

interface ErrorPanelProps {
  message: string;
  /** The typed line, when it may have been meant as a text. */
  sendAsText?: string;
  /**
   * Matters only along with `sendAsText`: no other button of the panel calls it.
   */
  onWrite?: (text: string) => void;
  onClose: () => void;
}

/**
 * A long message scrolls within 160, which keeps the buttons in view. "Send as text" sends nothing
 * itself: it writes the line back with one more slash in front, so "/shrug hi" becomes "//shrug
 * hi". The check is against `undefined`, so an empty line still gets the button.
 */
export function ErrorPanel({ message, sendAsText, onWrite, onClose }: ErrorPanelProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Frame danger>
      <Scrolling most={160}>
        <View role="alert" aria-live="assertive" style={styles.error}>
          <Icon name="circle-alert" size={17} color={c.dangerText} style={styles.errorIcon} />
          <Text style={styles.errorText}>{message}</Text>
        </View>
      </Scrolling>
      <Buttons>
        {sendAsText !== undefined && (
          <Button size="sm" variant="secondary" onPress={() => onWrite?.(`/${sendAsText.trimStart()}`)}>
            Send as text
          </Button>
        )}
        <Button size="sm" variant="ghost" onPress={onClose}>
          OK
        </Button>
      </Buttons>
    </Frame>
  );
}

/**
 * What the panels with a further step share. The kind is a parameter, so each reads its own
 * outcome without a cast.
 */
interface StepProps<Kind extends SlashOutcome['kind']>
  extends Pick<SlashPanelProps, 'busy' | 'onRun' | 'onClose'> {
  outcome: Outcome<Kind>;
}

/**
 * A press wraps `choose(id)` in a function, so the choice is made when `onRun` calls it and not
 * before. The ids are also the rows' keys and have to differ from one another. While a step is on
 * its way the rows are disabled, so no second choice can start, but Cancel still works.
 */
function PickPanel({ outcome, busy, onRun, onClose }: StepProps<'pick'>) {
  const { c } = useTheme();
  const styles = useStyles();
  const { title, note, options, choose } = outcome;
  return (
    <Frame>
      <Text style={styles.title}>{title}</Text>
      <Rows
        most={220}
        above={note ? <Text style={[styles.note, styles.above]}>{note}</Text> : undefined}
        items={options}
        keyOf={({ id }) => id}
        row={({ id, label, detail, agent }) => (
          <MenuItem
            lead={
              agent ? (
                <Avatar kind="agent" name={label} size={30} />
              ) : (
                <Icon name="chevron-right" size={18} color={c.textFaint} />
              )
            }
            title={label}
            whole
            sub={detail}
            label={label}
            disabled={busy}
            onPress={() => onRun(() => choose(id))}
          />
        )}
      />
      <Buttons>
        <Cancel onPress={onClose} />
      </Buttons>
    </Frame>
  );
}

/**
 * `confirm` is handed on as a bare function and called later without its outcome, so it can't rely
 * on `this`.
 */
function ConfirmPanel({ outcome, busy, onRun, onClose }: StepProps<'confirm'>) {
  const styles = useStyles();
  return (
    <Frame>
      <Text style={styles.text}>{outcome.text}</Text>
      <Buttons>
        <Cancel onPress={onClose} />
        <Button size="sm" variant="danger" busy={busy} onPress={() => onRun(outcome.confirm)}>
          {outcome.action}
        </Button>
      </Buttons>
    </Frame>
  );
}

/**
 * The place stands outside the scrolling part, on one line, so it stays in sight however long the
 * body is. The note scrolls along with the body. `confirm` runs only on the press; until then this
 * is just a view of what would be posted.
 */
function PreviewPanel({ outcome, busy, onRun, onClose }: StepProps<'preview'>) {
  const styles = useStyles();
  const { where, body, note, action, confirm } = outcome;
  return (
    <Frame>
      <Text numberOfLines={1} style={styles.where}>
        Posts in {where}
      </Text>
      <Scrolling most={220}>
        <View style={styles.body}>
          <Markdown text={body} size="small" />
        </View>
        {note ? <Text style={[styles.note, styles.below]}>{note}</Text> : null}
      </Scrolling>
      <Buttons>
        <Cancel onPress={onClose} />
        <Button size="sm" variant="agent" busy={busy} onPress={() => onRun(confirm)}>
          {action}
        </Button>
      </Buttons>
    </Frame>
  );
}

/**
 * Takes no `busy`, so a panel can be left while its step is still on its way.
 */
function Cancel({ onPress }: { onPress: () => void }) {
  return (
    <Button size="sm" variant="ghost" onPress={onPress}>
      Cancel
    </Button>
  );
}

/**
 * `title` and `where` don't shrink, so in a low panel it's the scrolling part that gives way.
 */
const useStyles = createStyles((c) => ({
  error: { flexDirection: 'row', gap: 8 },
  errorIcon: { marginTop: 2 },
  errorText: { ...type.body, flex: 1, color: c.dangerText },
  title: { ...type.body, flexShrink: 0, fontWeight: '600', color: c.textStrong },
  text: { ...type.body, color: c.textBody },
  note: { ...type.small, color: c.textMuted },
  above: { marginHorizontal: PADDING, marginBottom: 4 },
  below: { marginTop: 8 },
  where: { ...type.label, flexShrink: 0, textTransform: 'none', color: c.textFaint },
  body: { padding: 10, borderRadius: 10, backgroundColor: c.surfaceSunken },
}));
