/*
 * Adds a budget or changes one, in a single form whose fields start from the budget or from
 * defaults. On each render the raw fields are checked and turned into a complete request, or into
 * undefined when something is missing, and that alone decides whether saving is possible. The save
 * button sits in the sheet's foot, where it can reach the sheet's close function. After saving,
 * the sheet closes and the parent's list is reloaded. For an existing budget, the form can also
 * fetch the server's latest state and refill itself.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Budget, BudgetFields, BudgetMetric, BudgetPeriod } from '#/core/records/usage';
import { useWorkspaceValue } from '#/core/workspace/context';
import { memberOption } from '#/ui/choices';
import { Button } from '#/ui/controls/button';
import { Choice } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Segmented, type SegmentedOption } from '#/ui/controls/segmented';
import { Hint, Label } from '#/ui/controls/text';
import { type Form, useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { PillPicker } from '#/ui/pillPicker';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { PERIOD_WORD } from '../formats';
import { useUsageApi } from '../useUsageReport';
import { cleanLimit, readLimit, writeLimit } from './limit';

const METRICS: SegmentedOption<BudgetMetric>[] = [
  ['usd', 'Dollars'],
  ['runs', 'Runs'],
  ['minutes', 'Minutes'],
];
const PERIODS: SegmentedOption<BudgetPeriod>[] = [
  ['day', 'Day'],
  ['week', 'Week'],
  ['month', 'Month'],
];
const UNIT: Record<BudgetMetric, string> = { usd: ' in dollars', runs: '', minutes: ' in minutes' };

/**
 * The choices that go into the form as they are; the limit is kept apart because it is edited as
 * text.
 */
type Terms = Pick<Budget, 'appliesTo' | 'memberId' | 'metric' | 'period' | 'onExceed'>;

const NEW: Terms = { appliesTo: 'all', memberId: null, metric: 'usd', period: 'month', onExceed: 'warn' };

interface BudgetSheetProps {
  /** The budget to change; without one, the sheet adds a new one. */
  budget?: Budget;
  /** The budgets that there are already. */
  budgets: readonly Budget[] | undefined;
  /** The agent that a new budget is for; without an id, the whole workspace. */
  agentId: string | null;
  onClose: () => void;
  /** Loads the budgets again, also the one that is shown here. */
  reload: () => void;
}

export function BudgetSheet({ budget: listed, budgets, onClose, reload, ...place }: BudgetSheetProps) {
  // What the sheet has asked for counts until the list says something new: that may fail to load.
  const [asked, setAsked] = useState({ listed, budget: listed });
  // Compares by reference: as soon as the list delivers another object for this budget, the
  // fetched copy no longer counts and the listed one is used.
  const budget = asked.listed === listed ? asked.budget : listed;
  // The list may also show budgets for another agent, or for the whole workspace.
  const { agentId } = budget ?? place;
  const agent = useWorkspaceValue(({ displayName }) => agentId && displayName(agentId));
  const people = useWorkspaceValue((workspace) => workspace.people);
  const api = useUsageApi();
  // The key separates drafts by budget, and new ones by agent. Only an existing budget has a
  // latest state to ask for, so a new one passes undefined there.
  const form = useForm(`budget:${budget?.id ?? `new:${agentId}`}`, fieldsOf(budget), {
    edits: budget !== undefined,
    latest:
      budget &&
      (async () => {
        // Looked up by id in a fresh list, and undefined if the budget has been removed meanwhile.
        const now = (await api.budgets(agentId)).find(({ id }) => id === budget.id);
        // Fetching and applying are separate: nothing on screen changes until the form calls this
        // function. The parent's list is reloaded in either case. For a removed budget it returns
        // no fields, otherwise the fetched budget replaces the shown one and fills the form.
        return () => {
          reload();
          if (!now) return {};
          setAsked({ listed, budget: now });
          return fieldsOf(now);
        };
      }),
  });
  const { typed, ...terms } = form.fields;
  const change = (changes: Partial<Terms>) => form.set(changes);

  const { appliesTo, metric, period, onExceed } = terms;
  // The person may have left the workspace since they were picked.
  const isThere = people.some(({ id }) => id === terms.memberId);
  // The form remembers a picked person while another kind of cover is chosen, but the request then
  // carries null. Someone who has left also becomes null, which blocks saving until another person
  // is picked.
  const memberId = appliesTo === 'member' && isThere ? terms.memberId : null;
  // Depends on the metric too: "2.5" is a limit in dollars but not in runs, so switching the
  // metric can make the same text invalid.
  const limit = readLimit(typed, metric);
  // The scope follows from the agent's id and is never chosen separately, so the two can't
  // disagree.
  const fields: BudgetFields | undefined =
    limit === undefined || (appliesTo === 'member' && !memberId)
      ? undefined
      : {
          scope: agentId ? 'agent' : 'workspace',
          agentId,
          appliesTo,
          memberId,
          period,
          metric,
          limit,
          onExceed,
        };

  // Changing the cover leaves the other fields alone, including the picked person.
  const cover = (value: Terms['appliesTo'], label: string) => (
    <Choice on={appliesTo === value} label={label} onPress={() => change({ appliesTo: value })} />
  );
  const exceed = (value: Terms['onExceed'], label: string, detail: string) => (
    <Choice
      on={onExceed === value}
      label={label}
      detail={detail}
      onPress={() => change({ onExceed: value })}
    />
  );
  return (
    <Sheet
      full
      title={budget ? 'Change this budget' : 'Add a budget'}
      onClose={onClose}
      foot={
        <SaveButton form={form} budgetId={budget?.id} budgets={budgets} fields={fields} reload={reload} />
      }
    >
      <FormFields form={form}>
        <Label>It covers</Label>
        <View role="radiogroup" aria-label="It covers" style={{ gap: 8 }}>
          {cover('all', agent ? `Everything ${agent} runs, whoever asks` : 'Every run in the workspace')}
          {cover('each', "Each person's own requests, the same for everyone")}
          {cover('member', "One person's requests")}
        </View>
        {appliesTo === 'member' && (
          <PillPicker
            label="Person"
            options={people.map(memberOption)}
            value={terms.memberId ?? ''}
            onChange={(id) => change({ memberId: id })}
          />
        )}
        <Label>Measured in</Label>
        <Segmented
          value={metric}
          options={METRICS}
          onChange={(value) => change({ metric: value })}
          style={flush}
        />
        <Label>Every</Label>
        <Segmented
          value={period}
          options={PERIODS}
          onChange={(value) => change({ period: value })}
          style={flush}
        />
        <Label>Limit</Label>
        <Input
          value={typed}
          onChangeText={(text) => form.set({ typed: cleanLimit(text) })}
          keyboardType="decimal-pad"
          invalid={typed !== '' && limit === undefined}
          aria-label="Limit"
        />
        <Hint>
          {`Its ${PERIOD_WORD[period]} limit${UNIT[metric]}. `}
          {period === 'week' && 'Weeks start on Monday. '}
          Days start at midnight where you are.
        </Hint>
        <Label>When it's used up</Label>
        <View role="radiogroup" aria-label="When it's used up" style={{ gap: 8 }}>
          {exceed('warn', 'Warn only', 'People who manage it get a notice.')}
          {exceed(
            'pause',
            'Pause new runs',
            'Requests wait until the period starts again, the limit goes up, or someone lets one through.',
          )}
        </View>
      </FormFields>
    </Sheet>
  );
}

/** A sheet has room of its own at its sides. */
const flush = { marginHorizontal: 0 };

interface SaveButtonProps extends Pick<BudgetSheetProps, 'budgets' | 'reload'> {
  form: Form<Terms>;
  budgetId: string | undefined;
  /** Absent while a field is missing or wrong. */
  fields: BudgetFields | undefined;
}

function SaveButton({ form, budgetId, budgets, fields, reload }: SaveButtonProps) {
  const api = useUsageApi();
  const toast = useToast();
  const { close } = useSheet();
  const { busy, run } = useSubmit(form);

  const add = (fields: BudgetFields) =>
    form.once({
      known: budgets,
      // Asks the server again, since the list handed to the sheet may be undefined or older than
      // what is stored. Only budgets with the same terms are passed on.
      look: async () => (await api.budgets(fields.agentId)).filter((other) => isSame(other, fields)),
      make: () => api.addBudget(fields),
    });
  // Closing comes after the awaited call, so a failure keeps the sheet open with its fields. An
  // existing budget without changes sends nothing, yet still closes with "Budget saved".
  const save = async (saved: BudgetFields) => {
    if (!budgetId) await add(saved);
    // Sending unchanged fields would only undo what somebody else has changed.
    else if (form.changed) await api.updateBudget(budgetId, saved);
    close();
    toast.show(budgetId ? 'Budget saved' : 'Budget added');
    reload();
  };
  return (
    <Button
      full
      size="lg"
      disabled={!fields}
      busy={busy}
      onPress={() => fields && run(() => save(fields), "Couldn't save it.")}
    >
      Save budget
    </Button>
  );
}

/**
 * A new budget starts as 20 dollars a month that only warns. The limit becomes text with the
 * phone's own decimal sign, so 2.5 reads "2,5" on a German phone.
 */
function fieldsOf(budget?: Budget): Terms & { typed: string } {
  const { appliesTo, memberId, metric, period, onExceed } = budget ?? NEW;
  return { appliesTo, memberId, metric, period, onExceed, typed: writeLimit(budget?.limit ?? 20) };
}

/**
 * Compares each requested field except the scope, which the agent's id already implies. A field
 * that the budget lacks counts as null, so a missing person equals a request for nobody. A limit
 * of 20 and one of 25 are different budgets, even if all else matches.
 */
function isSame(budget: Budget, { scope: _, ...fields }: BudgetFields): boolean {
  const names = Object.keys(fields) as (keyof typeof fields)[];
  return names.every((name) => (budget[name] ?? null) === fields[name]);
}
