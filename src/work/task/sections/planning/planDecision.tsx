/*
 * Shows a planning that stopped without agreement, and lets a member who may edit decide how it
 * goes on: go with one of the options, give the planners more rounds along with an answer, or drop
 * the planning. Choosing and dropping go through `decide`, while the answer goes through its
 * draft's `send` and `settle`. Other members see the question, the options and the background
 * without the buttons.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Planning, PlanningOption } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { useReply } from '../../drafts';
import { useTask } from '../../taskContext';
import { ButtonRow } from '../buttonRow';
import { useDecisions } from '../decisions';
import { DraftInput } from '../draftInput';
import { Background, PlanCard, Said } from './pieces';
import { agreedWords, endLine } from './planningWords';

/** The agents have stopped without a plan, and a person decides how it goes on. */
export function PlanDecision({ planning }: { planning: Planning }) {
  const styles = useStyles();
  const { todo, access } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // The answer belongs to the question or, where there is none, to the round: without a question
  // in round 3, this is "round 3".
  const answer = useReply('planning answer', planning.stuck?.question ?? `round ${planning.round}`);
  const { busy, decide, settle } = useDecisions();
  // Keeps an option from being chosen, or the planning from being dropped, while an answer is on
  // its way. The button for more rounds checks `busy` alone and shows `answer.busy` itself.
  const waiting = busy || answer.busy;
  // Without `stuck` there is no question and the options are an empty list, so the title speaks of
  // no agreement and no option is drawn.
  const { question, options = [] } = planning.stuck ?? {};

  // The server is told the option's place, counted from 0, so the second option is sent as 1. The
  // options therefore have to be drawn in the order they came in, with none left out. Choosing one
  // doesn't approve it: it becomes the plan to approve.
  const choose = (place: number) =>
    decide(() => api.choosePlanOption(todo.id, place), "It's the plan to approve now.");

  return (
    <PlanCard waiting title={question ? 'They need an answer' : 'Decide: no agreement'}>
      <Said
        text={`${endLine(planning)} Planning has stopped, and nothing is carried out without an approved plan.`}
      />
      {question ? <Text style={styles.question}>{question}</Text> : null}
      <Said name="What they agree on" text={agreedWords(planning)} />
      {inOrder(options, (option, place) => (
        <Option option={option}>
          {access.canEdit && (
            <Button size="sm" variant="secondary" disabled={waiting} onPress={() => choose(place)}>
              Go with this
            </Button>
          )}
        </Option>
      ))}
      <Background planning={planning} />
      {access.canEdit && (
        <View style={{ gap: 10 }}>
          <DraftInput
            draft={answer}
            maxLength={4000}
            aria-label="Your answer"
            placeholder={
              question
                ? 'Your answer (they carry on with it)'
                : 'Anything they should know before they try again? (optional)'
            }
          />
          <ButtonRow>
            <Button
              size="sm"
              variant="secondary"
              disabled={busy}
              busy={answer.busy}
              onPress={() =>
                answer.send((text) => settle(api.extendPlanning(todo.id, text), 'They have 2 more rounds.'))
              }
            >
              Give them 2 more rounds
            </Button>
            <Button
              size="sm"
              variant="ghost"
              disabled={waiting}
              onPress={() => decide(() => api.discardPlanning(todo.id), 'Planning dropped.')}
            >
              Stop planning
            </Button>
          </ButtonRow>
        </View>
      )}
    </PlanCard>
  );
}

/**
 * The button comes in as `children`, so that this needs to know neither the option's place nor
 * whether the member may choose.
 */
function Option({ option, children }: { option: PlanningOption; children: ReactNode }) {
  const styles = useStyles();
  const { title, means, backers } = option;
  // Without backers the join gives an empty string, which is falsy, so the line says that nobody
  // backs it outright. A backer who isn't found still counts, as "a planner".
  const names = useWorkspaceValue(({ member }) =>
    backers.map((id) => member(id)?.displayName ?? 'a planner').join(', '),
  );
  return (
    <View style={styles.option}>
      <Text style={styles.question}>{title}</Text>
      <Said text={means} />
      <Said text={names ? `Backed by ${names}` : 'Nobody backs it outright'} />
      {children}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  question: { ...type.body, fontWeight: '600', color: c.textStrong },
  option: { gap: 6, padding: 12, borderRadius: radius.lg, backgroundColor: c.surfaceSunken },
}));
