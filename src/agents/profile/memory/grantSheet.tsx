/*
 * Adds or edits one permission in a form sheet, with a second sheet on top for choosing the last
 * day. The form holds the words and the end, an ISO string or null, and the day sheet writes only
 * to that form. The server is asked to change something only when the form is sent. Its answer
 * goes to onSaved, as does a newer record that turns up for a permission being edited.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { OwnerGrant } from '#/core/records/agents';
import { formatDay } from '#/core/text/format';
import { useHasCome, useToday } from '#/core/today';
import { isSameTime } from '#/core/workspace/once';
import { FactInput } from '#/knowledge/facts/factSheets';
import { Button } from '#/ui/controls/button';
import { DateTimeSheet } from '#/ui/dateSheet/dateTimeSheet';
import { useForm } from '#/ui/form';
import { FormSheet } from '#/ui/formSheet';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useToolsApi } from '../tools/api';

interface GrantSheetProps {
  agentId: string;
  /** The permissions that the agent has already. */
  grants: readonly OwnerGrant[];
  /** The permission to change; without one, the sheet adds a new one. */
  grant?: OwnerGrant;
  /** Shows the permission in the list as the server has it now. */
  onSaved: (grant: OwnerGrant) => void;
  onClose: () => void;
}

export function GrantSheet({ agentId, grants, grant, onSaved, onClose }: GrantSheetProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const api = useToolsApi();
  const today = useToday();
  // Each agent and permission has a form key of its own, with `new` in place of an id when adding,
  // as in `agent:a1:grant:new`. There is nothing newer to fetch for a permission that doesn't
  // exist yet, so `latest` is set only when editing.
  const form = useForm(`agent:${agentId}:grant:${grant?.id ?? 'new'}`, fieldsOf(grant), {
    edits: true,
    latest:
      grant &&
      (async () => {
        // Fetching and applying are two steps: the returned function updates the list and gives
        // the form its fields. If the permission is gone from the server, it gives no fields and
        // leaves the list alone.
        const now = (await api.grants(agentId)).find(({ id }) => id === grant.id);
        return () => {
          if (!now) return {};
          onSaved(now);
          return fieldsOf(now);
        };
      }),
  });
  const { text, end } = form.fields;
  // The person may have chosen the end days ago.
  const over = useHasCome(end);
  const setEnd = (at: string | null) => form.set({ end: at });
  const [picking, setPicking] = useState(false);

  // The form may hold outer spaces, which are cut only here. An edit without changes makes no
  // request and doesn't call onSaved.
  const save = async () => {
    const words = text.trim();
    if (!grant) onSaved(await add(words));
    // Sending unchanged fields would only undo what somebody else has changed.
    else if (form.changed) onSaved(await api.updateGrant(agentId, grant.id, words, end));
  };
  // Gives `once` what it needs to recognise an add that already went through: the permissions
  // known before, and a look at the server for one with the same words and end.
  const add = (words: string) =>
    form.once({
      known: grants,
      // Ends are compared as times but words exactly, so this must get the same trimmed words that
      // addGrant sends.
      look: async () =>
        (await api.grants(agentId)).filter(
          (other) => other.text === words && isSameTime(other.expiresAt, end),
        ),
      make: () => api.addGrant(agentId, words, end),
    });
  // Sending needs some text and an end that hasn't come yet. An ended permission may keep the end
  // it has, so its words can still be edited; a different end that is already over blocks the
  // button, and so does any past end on a new permission.
  return (
    <>
      <FormSheet
        form={form}
        full
        title={grant ? 'Edit permission' : 'Add a permission'}
        submit={grant ? 'Save' : 'Add permission'}
        ready={text.trim() !== '' && (!over || end === grant?.expiresAt)}
        send={save}
        onClose={onClose}
      >
        <FactInput
          autoFocus
          aria-label="The permission"
          placeholder="You may push to the staging branch of harbor/tides."
          maxLength={500}
          value={text}
          onChangeText={(next) => form.set({ text: next })}
        />
        <View style={styles.end}>
          <Icon name="calendar" size={16} color={c.textMuted} />
          <Text style={styles.until}>
            {end ? `${over ? 'Ended' : 'Until'} ${formatDay(end, today)}` : 'No end date'}
          </Text>
          <Button size="sm" variant="secondary" onPress={() => setPicking(true)}>
            {end ? 'Change' : 'Set an end date'}
          </Button>
          {end && (
            <Button size="sm" variant="ghost" onPress={() => setEnd(null)}>
              Clear
            </Button>
          )}
        </View>
      </FormSheet>
      {picking && <LastDay end={end} onPick={setEnd} onClose={() => setPicking(false)} />}
    </>
  );
}

const fieldsOf = (grant?: OwnerGrant) => ({ text: grant?.text ?? '', end: grant?.expiresAt ?? null });

interface LastDayProps {
  end: string | null;
  onPick: (end: string) => void;
  onClose: () => void;
}

/**
 * Whatever moment the sheet hands back is moved to the end of its day before the form sees it, so
 * the time of day that a preset carries has no effect.
 */
function LastDay({ end, onPick, onClose }: LastDayProps) {
  return (
    <DateTimeSheet
      title="Until"
      sub="The permission ends at the end of that day"
      action="Set the end date"
      withTime={false}
      initial={end ? new Date(end) : null}
      presets={(now) => [7, 30, 90].map((days) => ({ label: `${days} days`, at: inDays(days, now) }))}
      onPick={async (at) => onPick(endOfDay(at))}
      onClose={onClose}
    />
  );
}

function inDays(days: number, now: Date): Date {
  return new Date(now.getTime() + days * 86_400_000);
}

function endOfDay(day: Date): string {
  // setHours counts in the phone's time zone and toISOString writes UTC: 5 May picked at UTC+2
  // becomes 5 May 21:59:59Z. The inner copy is there because setHours changes the date it is
  // called on.
  return new Date(new Date(day).setHours(23, 59, 59, 0)).toISOString();
}

const useStyles = createStyles((c) => ({
  end: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 14 },
  until: { ...type.body, flex: 1, color: c.textStrong },
}));
