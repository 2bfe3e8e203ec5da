/*
 * Shows a request for approval with the decisions on it, and lets a member who may still decide
 * approve or reject. Decisions and outcome are read from `ctx.state`; approvals are counted for
 * display, but no outcome is worked out here. The buttons go once the state holds an outcome or a
 * decision by this member. Decide sends the decision through useOneChange, and keeps the open form
 * and the typed reason under keys with the block's id.
 */
import { Text, View } from 'react-native';
import type { BlockState } from '#/core/records/blocks';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { useTyped } from '#/ui/form';
import { inOrder } from '#/ui/inOrder';
import { Steady } from '#/ui/steady';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { Markdown } from '../../markdown/markdown';
import { useHeld } from '../held';
import { useBlockPalette } from '../palette';
import { memberName } from '../people';
import { BlockBox, StatusPill } from '../pieces';
import type { BlockProps } from '../types';
import { useOneChange } from './oneChange';

export function Approval(props: BlockProps<'approval'>) {
  const { block, blockId, ctx } = props;
  const styles = useStyles();
  const { title, text, approvers = [], required = 1 } = block;
  // A block without state counts as one with no decisions and no outcome.
  const { decisions = [], outcome } = ctx.state[blockId] ?? {};
  const approved = decisions.filter(({ decision }) => decision === 'approve').length;
  // Named approvers are all listed, also those who are still to decide. Without them anybody may
  // decide, so the list holds just those who have.
  const people = approvers.length > 0 ? approvers : decisions.map(({ member }) => member);
  // An empty list of approvers admits everyone, and a member who has a decision in the state gets
  // no second one.
  const mayDecide =
    (approvers.length === 0 || approvers.includes(ctx.meId)) &&
    !decisions.some(({ member }) => member === ctx.meId);
  // With `required` at 2 and one approval the faint line reads "Needs 2 · 1 approved"; an outcome
  // takes the place of "Needs 2".
  return (
    <BlockBox>
      <Text style={styles.title}>{title}</Text>
      {text ? <Markdown text={text} /> : null}
      <Text style={styles.faint}>{`${outcome || `Needs ${required}`} · ${approved} approved`}</Text>
      {inOrder(people, (id) => (
        <Decider id={id} decision={decisions.find(({ member }) => member === id)} />
      ))}
      {outcome ? (
        <StatusPill label={outcome} tone={toneOf(outcome)} />
      ) : (
        mayDecide && (
          <Steady order={`${title} ${text}`}>
            <Decide {...props} />
          </Steady>
        )
      )}
    </BlockBox>
  );
}

/**
 * An outcome other than 'approved' or 'rejected' gets the tone 'warning'.
 */
function toneOf(outcome: string): string {
  if (outcome === 'approved') return 'success';
  return outcome === 'rejected' ? 'danger' : 'warning';
}

type Decision = NonNullable<BlockState['decisions']>[number];

function Decider({ id, decision }: { id: string; decision: Decision | undefined }) {
  const styles = useStyles();
  const { success, danger } = useBlockPalette();
  const name = useWorkspaceValue((workspace) => memberName(workspace, id, 'You'));
  // No decision means that this person is still waited for, which is checked apart from this: any
  // decision that isn't 'approve' shows as rejected.
  const isApproved = decision?.decision === 'approve';
  const reason = decision?.reason ? ` · “${decision.reason}”` : '';
  return (
    <View style={styles.row}>
      <Text style={styles.name}>{name}</Text>
      {decision ? (
        <Text style={[styles.decision, { color: isApproved ? success : danger }]}>
          {`${isApproved ? '✓ Approved' : '✕ Rejected'}${reason}`}
        </Text>
      ) : (
        <Text style={[styles.decision, styles.faint]}>Waiting</Text>
      )}
    </View>
  );
}

function Decide({ block, blockId, ctx }: BlockProps<'approval'>) {
  const styles = useStyles();
  const { changing, change } = useOneChange(blockId, ctx);
  const [isRejecting, setRejecting] = useHeld(ctx.held, `rejecting ${blockId}`, false);
  // The key names both message and block, so that the reasons typed for two approvals don't mix.
  const reason = useTyped(`message:${ctx.message.id}:reason:${blockId}`);
  // Trimmed, so spaces alone count as no reason, both for disabling the button and for what is
  // sent.
  const written = reason.trimmed;
  // Rejecting takes two presses: the first opens the form and sends nothing, the one in the form
  // sends.
  if (!isRejecting) {
    return (
      <View style={styles.buttons}>
        <Button size="sm" busy={changing === 'approve'} onPress={() => change({ op: 'approve' })}>
          Approve
        </Button>
        <Button size="sm" variant="danger" onPress={() => setRejecting(() => true)}>
          Reject…
        </Button>
      </View>
    );
  }
  return (
    <View style={styles.form}>
      <Input
        multiline
        aria-label="Why reject?"
        placeholder="Why reject?"
        value={reason.text}
        onChangeText={reason.change}
        style={styles.reason}
      />
      <View style={styles.buttons}>
        <Button size="sm" variant="ghost" onPress={() => setRejecting(() => false)}>
          Cancel
        </Button>
        <Button
          size="sm"
          variant="danger"
          busy={changing === 'reject'}
          disabled={block.reasonRequired && !written}
          onPress={async () => {
            // The typed reason is cleared only when the change succeeded. After a failure the form
            // closes as well, but the text is kept for the next try. Without a reason the field is
            // left out, as spreading an empty string adds nothing.
            if (await change({ op: 'reject', ...(written && { reason: written }) })) reason.clear();
            setRejecting(() => false);
          }}
        >
          Reject
        </Button>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  title: { ...type.body, fontWeight: '700', color: c.textStrong },
  faint: { ...type.small, color: c.textFaint },
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  // A long one leaves room for the decision.
  name: { ...type.body, maxWidth: '60%', color: c.textBody },
  decision: { ...type.small, flex: 1, textAlign: 'right' },
  buttons: { flexDirection: 'row', gap: 8 },
  form: { gap: 8 },
  reason: { minHeight: 64 },
}));
