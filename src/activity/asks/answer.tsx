/*
 * Shows one of three ways to settle an ask, chosen by `mode` in a form that the parent owns. In
 * `allow` the ticked access and a duration go out; in `reply` and `decline` one shared text field
 * supplies the words. Buttons that switch the mode send nothing. Those that send go through
 * `settle`, which decides, shows a toast and closes the sheet.
 */
import { Text, View } from 'react-native';
import type { GrantScope, OwnerAsk } from '#/core/records/inbox';
import { Button } from '#/ui/controls/button';
import { Choice } from '#/ui/controls/choice';
import { Input } from '#/ui/controls/input';
import { Label } from '#/ui/controls/text';
import { type Form, useSubmit } from '#/ui/form';
import { useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { asksForAccess, chosenAccess, nothingChosen } from '../accessRules';
import { type BegunAnswer, useOwnerAsks } from '../ownerAsks';
import type { AskDecision } from '../ownerAsksApi';

/**
 * Taken from the decision type, so a further action there stops the call of fieldFor from
 * compiling until it is handled here.
 */
type Mode = AskDecision['action'];

interface AnswerProps {
  ask: OwnerAsk;
  agent: string;
  /** The first name of the person for whom the agent works. */
  requester: string;
  /**
   * Holds mode, selection, scope and text together. Since it comes from outside, a switch between
   * the modes loses none of them.
   */
  form: Form<BegunAnswer>;
}

/** Lets the person allow the access that an agent asks for, or answer or decline in words. */
export function Answer({ ask, agent, requester, form }: AnswerProps) {
  const toast = useToast();
  const { decide } = useOwnerAsks();
  const { close } = useSheet();
  const { busy, run } = useSubmit(form);
  const forAccess = asksForAccess(ask.access);
  const { mode, scope, text } = form.fields;
  // Worked out from the ticks on each render, so the Allow button and the decision it sends rest
  // on the same access.
  const chosen = chosenAccess(ask.access, form.fields.selection);
  const setMode = (next: Mode) => form.set({ mode: next });

  // The toast and the close wait for `decide` to resolve. A call that fails reaches neither, and
  // the fields stay as they were filled in.
  const settle = (decision: AskDecision, done: string) =>
    run(async () => {
      await decide(ask.id, decision);
      toast.show(done);
      close();
    });

  // Returning here also narrows `mode` to the two values that fieldFor accepts.
  if (mode === 'allow') {
    return (
      <Allowing
        agent={agent}
        requester={requester}
        scope={scope}
        onScope={(next) => form.set({ scope: next })}
        nothing={nothingChosen(chosen)}
        busy={busy}
        onAllow={() =>
          settle({ action: 'allow', access: chosen, scope }, `Allowed. ${agent} carries on for ${requester}.`)
        }
        onMode={setMode}
      />
    );
  }
  // `most` is taken out because it is no prop of the input; it sets both `maxLength` and the cut
  // below.
  const { most, ...field } = fieldFor(mode, agent, requester);
  // A reason may be shorter than an answer that was begun: what is cut off here isn't sent either.
  const shown = text.slice(0, most);
  // Blank input counts as no words. It disables Send answer, while a refusal still goes out,
  // without a `text` key: two spaces give just `{ action: 'decline' }`.
  const words = shown.trim();
  // The first Decline, offered for a plain question of kind `owner`, only changes the mode, and
  // the one that then takes its place sends. For an access ask, Back leads to the ticks, and from
  // there Reply shows a long text whole again unless it was edited while cut.
  return (
    <>
      <Input
        multiline
        {...field}
        maxLength={most}
        value={shown}
        onChangeText={(typed) => form.set({ text: typed })}
        style={{ minHeight: 84 }}
      />
      <View style={{ flexDirection: 'row', justifyContent: 'flex-end', gap: 8 }}>
        {forAccess && (
          <Button size="sm" variant="ghost" disabled={busy} onPress={() => setMode('allow')}>
            Back
          </Button>
        )}
        {!forAccess && ask.kind === 'owner' && mode === 'reply' && (
          <Button size="sm" variant="ghost" disabled={busy} onPress={() => setMode('decline')}>
            Decline
          </Button>
        )}
        {mode === 'reply' ? (
          <Button
            size="sm"
            busy={busy}
            disabled={!words}
            onPress={() => settle({ action: 'reply', text: words }, `Sent to ${agent}`)}
          >
            Send answer
          </Button>
        ) : (
          <Button
            size="sm"
            busy={busy}
            onPress={() => settle({ action: 'decline', ...(words && { text: words }) }, 'Declined')}
          >
            Decline
          </Button>
        )}
      </View>
    </>
  );
}

/**
 * The limits differ by mode: of 900 characters begun as an answer, a refusal shows and sends the
 * first 500, while a reply would keep them all, up to 8000.
 */
function fieldFor(mode: 'reply' | 'decline', agent: string, requester: string) {
  if (mode === 'decline') {
    return { 'aria-label': 'Why not', placeholder: 'Why not? (optional)', most: 500 };
  }
  return {
    'aria-label': 'Your answer',
    placeholder: `Your answer goes to ${agent}, which carries on for ${requester}`,
    most: 8000,
  };
}

interface AllowingProps extends Pick<AnswerProps, 'agent' | 'requester'> {
  scope: GrantScope;
  onScope: (scope: GrantScope) => void;
  nothing: boolean;
  busy: boolean;
  onAllow: () => void;
  onMode: (mode: Mode) => void;
}

/**
 * Has no state: the scope and the mode go up through callbacks into the form. Reply and Decline
 * here just open the text field, so neither settles the ask by itself.
 */
function Allowing({ agent, requester, scope, onScope, nothing, busy, onAllow, onMode }: AllowingProps) {
  const styles = useStyles();
  // The first of each pair is the value sent as the decision's `scope`; the second is only its
  // label, so wording may change freely but ids may not.
  const scopes: [GrantScope, string][] = [
    ['request', 'Just this request'],
    ['conversation', 'This conversation, for 24 hours'],
    ['always', `Always for ${requester}`],
  ];
  return (
    <>
      <Label style={styles.label}>For how long</Label>
      <View role="radiogroup" aria-label="For how long" style={styles.scopes}>
        {scopes.map(([id, label]) => (
          <Choice key={id} on={scope === id} label={label} onPress={() => onScope(id)} style={styles.scope} />
        ))}
      </View>
      <Button full size="lg" busy={busy} disabled={nothing} onPress={onAllow}>
        {nothing ? 'Pick something to allow' : 'Allow'}
      </Button>
      <View style={styles.pair}>
        <Button variant="secondary" disabled={busy} style={styles.half} onPress={() => onMode('reply')}>
          Reply
        </Button>
        <Button variant="secondary" disabled={busy} style={styles.half} onPress={() => onMode('decline')}>
          Decline
        </Button>
      </View>
      <Text style={styles.note}>
        Only {requester}'s runs of {agent} get it, and only what's ticked. You can take it back in {agent}'s
        settings › Sharing.
      </Text>
    </>
  );
}

const useStyles = createStyles((c) => ({
  label: { marginTop: 6, marginBottom: 0 },
  scopes: { gap: 6 },
  scope: { paddingVertical: 10 },
  pair: { flexDirection: 'row', gap: 8 },
  half: { flex: 1 },
  note: { ...type.small, color: c.textMuted },
}));
