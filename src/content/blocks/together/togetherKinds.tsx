/*
 * Draws the blocks that members fill in together, and maps each kind to its component for whoever
 * draws a message. The three components written here read what has happened from `ctx.state`,
 * which the server writes, and send through `ctx.change`. They differ in how they send: a claim
 * goes out once, an answer to an invitation may be changed while one is on its way, and a survey
 * leaves its values to the form.
 */
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { FormInMessage } from '../formView';
import { memberName } from '../people';
import { BlockBox } from '../pieces';
import { elementsOf } from '../results';
import type { BlockKinds, BlockProps } from '../types';
import { Approval } from './approval';
import { Checklist } from './checklist';
import { useNewest } from './newest';
import { useOneChange } from './oneChange';
import { Poll } from './poll';

/**
 * The button gives way to the name when the server's state names a claimer, not when the press is
 * answered. Until the press is answered, `changing` keeps the button busy.
 */
function Claim({ block, blockId, ctx }: BlockProps<'claim'>) {
  const styles = useStyles();
  const { changing, change } = useOneChange(blockId, ctx);
  const { claimedBy } = ctx.state[blockId] ?? {};
  // Without a claimer this is undefined, and the button is drawn instead.
  const name = useWorkspaceValue((workspace) => claimedBy && memberName(workspace, claimedBy.member, 'You'));
  return (
    <BlockBox title={block.text}>
      {name ? (
        <Text style={styles.line}>
          <Text style={styles.bold}>{name}</Text>
          {' took it'}
        </Text>
      ) : (
        <Button size="sm" busy={Boolean(changing)} onPress={() => change({ op: 'claim' })}>
          I'll take it
        </Button>
      )}
    </BlockBox>
  );
}

/**
 * The keys are what is sent to the server, so they must match the answers that `BlockChange`
 * allows. Their order is the order of the buttons.
 */
const ANSWERS = { going: 'Going', maybe: 'Maybe', no: "Can't" } as const;
type Answer = keyof typeof ANSWERS;

function Rsvp({ block, blockId, ctx }: BlockProps<'rsvp'>) {
  const styles = useStyles();
  // Going through `useNewest` lets a person change their mind at once: Going, then Maybe, then
  // Can't in quick succession sends Going and, once that is answered, Can't. Maybe is never sent.
  const { sending, choose } = useNewest(ctx.held, `rsvp ${blockId}`, (answer: Answer) =>
    ctx.change(blockId, { op: 'rsvp', answer }),
  );
  // Answers by member id. Ana and Ben going and Cleo not gives "Going · 2", "Maybe · 0" and "Can't
  // · 1". The highlighted button and the counts follow this state, while the busy button follows
  // the choice being sent.
  const answers = ctx.state[blockId]?.rsvp ?? {};
  return (
    <BlockBox title={block.title}>
      {block.when ? <Text style={styles.faint}>{block.when}</Text> : null}
      <View style={styles.answers}>
        {(Object.keys(ANSWERS) as Answer[]).map((answer) => (
          <Button
            key={answer}
            size="sm"
            variant={answers[ctx.meId] === answer ? 'primary' : 'secondary'}
            busy={sending?.choice === answer}
            onPress={() => choose(answer)}
          >
            {`${ANSWERS[answer]} · ${Object.values(answers).filter((one) => one === answer).length}`}
          </Button>
        ))}
      </View>
    </BlockBox>
  );
}

/**
 * One object for every drawing, so that the form isn't handed new errors each time.
 */
const NO_ERRORS = {};

function Survey({ block, blockId, ctx }: BlockProps<'survey'>) {
  const { closed = false, answers = 0 } = ctx.state[blockId] ?? {};
  return (
    <BlockBox title={block.title}>
      {!closed && (
        <FormInMessage
          formId={blockId}
          fields={elementsOf(block.fields)}
          submitText="Send"
          errors={NO_ERRORS}
          onSubmit={(values) => ctx.change(blockId, { op: 'answer', values })}
          ctx={ctx}
        />
      )}
      <Text style={useStyles().faint}>{`${answers} answered${closed ? ' · closed' : ''}`}</Text>
    </BlockBox>
  );
}

/** What the members of a conversation fill in together. */
export const TOGETHER_KINDS: BlockKinds<
  'poll' | 'quiz' | 'checklist' | 'approval' | 'claim' | 'rsvp' | 'survey'
> = {
  poll: Poll,
  quiz: Poll,
  checklist: Checklist,
  approval: Approval,
  claim: Claim,
  rsvp: Rsvp,
  survey: Survey,
};

const useStyles = createStyles((c) => ({
  line: { ...type.body, color: c.textBody },
  bold: { fontWeight: '600', color: c.textStrong },
  faint: { ...type.small, color: c.textFaint },
  answers: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}));
