/*
 * Narrows which workflow runs a room hears about: by mode, by workflow name, by what started them,
 * and whether the end of a failed log is shown. The block keeps no settings itself; each control
 * sends an edit through the change object it shares with the card around it, so all edits of one
 * follow wait in the same queue. Modes, events and logs go out as presses, the workflow names as
 * typed text.
 */
import { Text, View } from 'react-native';
import type { GithubSubscription } from '#/core/records/github';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Hint, Label } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pills } from '#/ui/pills';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { RUN_EVENTS, RUN_MODES } from './choices';
import { withOne } from './followSettings';
import { NamesField } from './namesField';
import { SwitchLine } from './switchLine';
import { workflowsIn } from './typed';
import type { ChangeFollow } from './useFollowSettings';

interface RunsBlockProps {
  follow: GithubSubscription;
  change: ChangeFollow;
}

/** Which workflow runs a room hears about. */
export function RunsBlock({ follow, change }: RunsBlockProps) {
  // Missing names and events are read as empty lists, which stand for no narrowing. workflowLogs
  // gets no default on purpose: undefined hides its switch, while false shows it turned off.
  const { workflowMode, workflowNames = [], workflowEvents = [], workflowLogs } = follow;
  const { c } = useTheme();
  const styles = useStyles();
  // Decides both whether the log switch can be moved and which explanation stands under it. The
  // other controls here don't depend on the role.
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  // The check mark and aria-checked follow the server's last answer, so a newly pressed mode is
  // marked once the write has been answered and not at the press. If it fails, the mark stays
  // where it was.
  return (
    <View role="group" aria-label="Actions">
      <View style={styles.heading}>
        <Icon name="workflow" size={17} color={c.textMuted} />
        <Text style={styles.title}>Actions</Text>
      </View>
      <View role="radiogroup" aria-label="Which runs this room hears about">
        {RUN_MODES.map(({ id, label, detail }) => (
          <Pressable
            key={id}
            role="radio"
            aria-checked={id === workflowMode}
            onPress={() => change.now(() => ({ workflowMode: id }))}
            style={({ pressed }) => [styles.mode, pressed && styles.pressed]}
          >
            <View style={styles.words}>
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.detail}>{detail}</Text>
            </View>
            {id === workflowMode && <Icon name="check" size={18} color={c.textStrong} />}
          </Pressable>
        ))}
      </View>
      <NamesField
        keep={`follow:${follow.id}:workflows`}
        title="Workflows"
        label="Only these workflows"
        placeholder="Every workflow"
        hint="By name, as on GitHub: CI, Deploy."
        names={workflowNames}
        onSave={async (typed) =>
          (await change.typed(() => ({ workflowNames: workflowsIn(typed) })))?.workflowNames ?? []
        }
      />
      <Label>Started by</Label>
      <Pills
        label="Only runs started by"
        options={RUN_EVENTS}
        value={workflowEvents}
        onPress={(id) => {
          // Taken from what is shown, while the list comes from the server. With "push" shown as
          // on, a press means off; if the server's list has already lost it, withOne returns that
          // list as it is and nothing is written. Unlike the features, this list may become empty,
          // which lets any event through.
          const on = !workflowEvents.includes(id);
          change.now((now) => ({ workflowEvents: withOne(now.workflowEvents ?? [], id, on) }));
        }}
      />
      <Hint>
        {workflowEvents.length > 0 ? 'Only runs started like this.' : 'Any: pick some to narrow it.'}
      </Hint>
      {workflowLogs !== undefined && (
        <View style={styles.logs}>
          <SwitchLine
            label="Show the end of a failed job's log"
            detail={isOwner ? FOR_OWNERS : FOR_OTHERS}
            on={workflowLogs}
            disabled={!isOwner}
            onChange={(on) => change.now(() => ({ workflowLogs: on }))}
          />
        </View>
      )}
    </View>
  );
}

/**
 * Says who will see the log and what it may give away, since the owner reading this is the one who
 * decides.
 */
const FOR_OWNERS =
  "Everyone in this room sees it. A log can hold what GitHub doesn't know to hide, like internal addresses or tokens made during the build.";
/**
 * Tells the others why the switch is disabled for them, and what the card offers while it is off.
 */
const FOR_OTHERS =
  "A workspace owner chooses this: a log can hold what shouldn't be shared. Without it, the card links to the log on GitHub.";

const useStyles = createStyles((c) => ({
  heading: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 4 },
  title: { ...type.ui, fontWeight: '600', color: c.textStrong },
  mode: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52, paddingVertical: 8 },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 2 },
  label: { ...type.ui, fontWeight: '500', color: c.textStrong },
  detail: { ...type.small, color: c.textMuted },
  logs: { marginTop: 18 },
}));
