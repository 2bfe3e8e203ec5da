/*
 * Draws the two forms of a permission request on a run: one with buttons for a person who may
 * decide, and one plain line that names whom the agent is waiting for. In the first, the request's
 * raw input goes through `subjectOf` to find a command or a path, which `Subject` shows cropped
 * until it is opened. A press sends the decision to the server and then loads the permissions
 * again, so the card changes through the workspace and keeps no answer of its own.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useOnChange } from '#/core/onChange';
import type { PermissionRequest, RunPermission } from '#/core/records/runs';
import type { PermissionDecision } from '#/core/server/api/runs';
import { lowerFirst } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { cropped } from '#/platform/cropped';
import { useBusy } from '#/ui/busy';
import type { ButtonVariant } from '#/ui/controls/button';
import { Strong } from '#/ui/controls/text';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { useSelectable } from '#/ui/selectable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { deciderOf } from './asks';
import { CallButton } from './pieces';

/**
 * The order here is the order on screen. `decision` is both the key and what the server gets,
 * `label` becomes the button's content, and whatever else an entry holds is spread onto the button
 * as its look.
 */
const DECISIONS: { decision: PermissionDecision; label: string; variant: ButtonVariant; icon?: IconName }[] =
  [
    { decision: 'deny', label: 'Deny', variant: 'secondary' },
    { decision: 'allow_run', label: 'Allow for this run', variant: 'secondary' },
    { decision: 'allow', label: 'Allow', variant: 'agent', icon: 'check' },
  ];

/** Something that an agent wants to do and the person may decide. */
export function PermissionAsk({ request, agentName }: { request: PermissionRequest; agentName: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { api, loadPermissions } = useWorkspaceValue(({ api, loadPermissions }) => ({
    api,
    loadPermissions,
  }));
  // Null when the input names neither a command nor a file. The card then shows the summary alone.
  const subject = subjectOf(request.input);

  // One busy state for all three buttons: while "Deny" is on its way, "Allow" can't be pressed as
  // well. `finally` passes a failure on after the reload is started, so the button that made the
  // call still learns of it.
  const deciding = useBusy();
  // Load the requests again even if the call failed: somebody may have decided elsewhere.
  const decide = (decision: PermissionDecision) =>
    api.decidePermission(request.id, decision).finally(loadPermissions);

  return (
    <View style={styles.ask}>
      <View style={styles.line}>
        <Icon name="hand" size={15} color={c.warningText} style={styles.icon} />
        <Text style={styles.words}>
          <Strong>{agentName}</Strong> wants to {lowerFirst(request.summary)}
        </Text>
      </View>
      {subject && <Subject text={subject} />}
      <View style={styles.buttons}>
        {DECISIONS.map(({ decision, label, ...look }) => (
          <CallButton
            key={decision}
            {...look}
            style={styles.button}
            among={deciding}
            call={() => decide(decision)}
          >
            {label}
          </CallButton>
        ))}
      </View>
      {request.suggestedRule && (
        <Text style={styles.hint}>
          To always allow {request.suggestedRule}, open the agent on your computer.
        </Text>
      )}
    </View>
  );
}

export function PermissionWaiting({ ask, agentName }: { ask: RunPermission; agentName: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Worked out inside the selector, so the line follows the workspace when the answer of
  // `deciderOf` changes.
  const decider = useWorkspaceValue((workspace) => deciderOf(ask, workspace));
  return (
    <View style={[styles.line, styles.waiting]}>
      <Icon name="clock" size={14} color={c.textFaint} style={styles.icon} />
      <Text style={styles.waitingWords}>
        {agentName} is waiting for {decider} to allow: {ask.summary}
      </Text>
    </View>
  );
}

/** The command or the file that a request is about. */
export function subjectOf(input: string | null | undefined): string | null {
  // The `try` covers the destructuring too: the valid JSON `null` parses, but taking fields from
  // it throws, and that ends as null just like broken JSON.
  try {
    // A missing input is read as an empty object, which yields neither field and so null.
    const { command, file_path: path } = JSON.parse(input ?? '{}');
    if (typeof command === 'string') return command;
    // A command wins over a path when both are there. Values that aren't strings are passed over,
    // since the result is drawn as text.
    return typeof path === 'string' ? path : null;
  } catch {
    return null;
  }
}

/**
 * `LINE` is both the line height of the code and the unit of the crop. If the two differed, the
 * crop would cut through the middle of a line.
 */
const LINE = 18;
const LINES = 4;

interface SubjectProps {
  text: string;
  /** Somebody wrote it to an agent: without a backtick it's no code. */
  request?: boolean;
}

/** Whoever allows a command has to be able to read all of it, and once more when it has changed. */
export function Subject({ text, request }: SubjectProps) {
  const styles = useStyles();
  // Zero until the first layout, so the "Show all of it" button can't appear before the text has
  // been measured.
  const [height, setHeight] = useState(0);
  const [whole, setWhole] = useState(false);
  // A text that changes while it is shown opens in full, so that a new ending can't stay hidden
  // below the crop while the buttons still work.
  useOnChange(text, () => setWhole(true));
  // Four lines are 72 high and fit, while five are 90 and pass the limit of 73. The extra 1 leaves
  // room for rounding in the measured height.
  const isLong = height > LINES * LINE + 1;
  return (
    <View style={styles.subject}>
      <View style={!whole && styles.start}>
        <Text
          selectable={useSelectable()}
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
          style={[styles.code, request && !text.includes('`') && styles.plain]}
        >
          {text}
        </Text>
      </View>
      {isLong && (
        <Pressable role="button" aria-expanded={whole} hitSlop={8} onPress={() => setWhole(!whole)}>
          <Text style={styles.more}>{whole ? 'Show less' : 'Show all of it'}</Text>
        </Pressable>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  ask: { gap: 10, paddingHorizontal: 12, paddingBottom: 12 },
  line: { flexDirection: 'row', gap: 8 },
  icon: { marginTop: 2 },
  words: { ...type.small, fontSize: 13.5, lineHeight: 19, flex: 1, color: c.textBody },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  // Narrow enough for the three buttons to fit beside one another on most phones.
  button: { paddingHorizontal: 12 },
  hint: { ...type.small, fontSize: 12, lineHeight: 16.5, color: c.textMuted },
  waiting: { paddingHorizontal: 12, paddingBottom: 12 },
  waitingWords: { ...type.small, flex: 1, color: c.textMuted },
  subject: {
    gap: 6,
    paddingVertical: 8,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: c.line,
    backgroundColor: c.surfaceCode,
  },
  start: { ...cropped, maxHeight: LINES * LINE },
  code: { fontFamily: fonts.mono, fontSize: 12, lineHeight: LINE, color: c.textStrong },
  plain: { fontFamily: fonts.sans, fontSize: 13.5 },
  more: { ...type.small, fontWeight: '600', color: c.textLink },
}));
