/*
 * Draws an agent's request in the conversation, with what was decided and what the person can
 * still do. The message gives the request's id and status, and useCapabilityRequest turns them
 * into the loaded request. From there the request goes down to Wish, Decision and Answers, while
 * useAgent adds what they need to know of the agent. A press in Answers goes back up through
 * `decide`, whose result replaces the shared request, so its new status settles which buttons come
 * next.
 */
import { Text, View } from 'react-native';
import type { CapabilityRequest } from '#/core/records/agents';
import type { MessageRecord } from '#/core/records/messages';
import type { CapabilityAction } from '#/core/server/api/runs';
import { firstName, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { copyText } from '#/platform/clipboard';
import { Button } from '#/ui/controls/button';
import { EventCard, EventHead, PlainEventCard } from '#/ui/controls/eventCard';
import { Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { CAPABILITY_KINDS, usableRule } from './capabilities';
import { useCapabilityRequest } from './capabilityRequests';

/** An agent asks for something that it lacks, and whoever may decide answers here. */
export function CapabilityCard({ message: { system, body } }: { message: MessageRecord }) {
  // The hooks here run before the early return below, since React needs them in the same order on
  // each render. That is why useAgent has to accept an undefined id.
  const { request, deciding, decide } = useCapabilityRequest(system?.requestId ?? '', system?.status);
  const agent = useAgent(request?.agentId);
  // A kind that CAPABILITY_KINDS lacks leads to the same plain card as a request that has not
  // loaded, so a new kind shows the message's body until it has an entry there.
  const kind = CAPABILITY_KINDS.get(request?.kind ?? '');
  if (!request || !kind) return <PlainEventCard body={body} />;

  // Every status but `open` counts as settled, even a granted one that still offers "Try again".
  const look = request.status === 'open' ? 'waiting' : 'settled';
  return (
    <EventCard label={`${agent.name} ${kind.label}`} look={look}>
      <EventHead icon={kind.icon} look={look} at={request.createdAt}>
        <Strong>{agent.name}</Strong> {kind.label}
      </EventHead>
      <Wish request={request} />
      {request.decision ? <Decision request={request} /> : null}
      <Answers request={request} agent={agent} deciding={deciding} decide={decide} />
    </EventCard>
  );
}

interface AskingAgent {
  name: string;
  /** Its owner's first name. */
  owner: string;
  /** The agent asks before each step already, or needs to ask for none. */
  asksOrMay: boolean;
}

/**
 * Picks the few fields the card needs. For an unknown id the name becomes "The agent" and
 * `asksOrMay` is false, because both settings are undefined.
 */
function useAgent(agentId: string | undefined): AskingAgent {
  return useWorkspaceValue(({ member, displayName }) => {
    const agent = member(agentId);
    // The empty object keeps the destructuring from throwing when the member is unknown or has no
    // agent part.
    const { ownerMemberId, permissionMode, accessLevel } = agent?.agent ?? {};
    return {
      name: agent?.displayName ?? 'The agent',
      owner: firstName(displayName(ownerMemberId)),
      asksOrMay: permissionMode === 'ask' || accessLevel === 'full',
    };
  });
}

/** What the agent asks for, and why. */
function Wish({ request }: { request: CapabilityRequest }) {
  const styles = useStyles();
  // `denials` may be absent, and the list below is mapped for a denials request without a further
  // check.
  const { kind, what, why, installCommand, denials = [] } = request;
  const rule = kind === 'permission' ? ruleText(request) : undefined;
  return (
    <>
      {kind !== 'denials' && what ? <Text style={styles.what}>{what}</Text> : null}
      {why ? <Text style={styles.why}>{why}</Text> : null}
      {kind === 'install' && installCommand ? (
        <Text selectable style={styles.command}>
          {installCommand}
        </Text>
      ) : null}
      {rule && <Text style={styles.code}>{rule}</Text>}
      {kind === 'denials' &&
        denials.map(({ tool, summary }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same call may have been refused twice
          <Text key={index} style={styles.code}>
            <Text style={styles.tool}>{tool}</Text>
            {'  '}
            {summary}
          </Text>
        ))}
    </>
  );
}

/**
 * Takes the most exact wording there is: the rule itself, then the group, then the tool. With no
 * rule, group "git" and tool "Bash" it gives "the git command group". Undefined makes Wish leave
 * the line out.
 */
function ruleText({ rule, group, tool }: CapabilityRequest): string | undefined {
  if (rule) return rule;
  if (group) return `the ${group} command group`;
  return tool ? `the ${tool} tool` : undefined;
}

function Decision({ request: { status, decision, decidedBy, decidedAt } }: { request: CapabilityRequest }) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  // Looked up even when nobody is recorded, because a hook can't stand behind a condition. The
  // text below checks `decidedBy` itself and drops the separator along with the name.
  const decider = useWorkspaceValue(({ displayName }) => firstName(displayName(decidedBy)));
  return (
    <View style={styles.remark}>
      <Icon name={status === 'dismissed' ? 'x' : 'circle-check'} size={14} color={c.textMuted} />
      <Text style={styles.remarkText}>
        {decision}
        {decidedBy && ` · ${decider}`}
        {decidedAt && `, ${formatTime(decidedAt, today)}`}
      </Text>
    </View>
  );
}

interface AnswersProps {
  request: CapabilityRequest;
  agent: AskingAgent;
  /**
   * Comes from the request's shared state, not from this card, so a card that is mounted again in
   * the middle of a decision still shows its buttons as busy.
   */
  deciding: boolean;
  decide: (action: CapabilityAction) => Promise<void>;
}

/** What the person can do about it now. */
function Answers({ request, agent, deciding, decide }: AnswersProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const toast = useToast();
  const { kind, status, installCommand, denials = [] } = request;
  const open = status === 'open';
  // Either status leaves one step, which is to let the agent try again.
  const granted = status === 'allowed' || status === 'granted';
  // Somebody who may not decide sees who is being waited for, and nothing more once the request is
  // answered.
  if (!request.canDecide) {
    return open ? <Text style={styles.why}>Waiting for {agent.owner} to answer.</Text> : null;
  }
  // Past this line exactly one of `open` and `granted` is true, which the conditions on the
  // buttons rely on.
  if (!open && !granted) return null;

  // Builds a press handler for one action: `answer('allow')` runs while drawing and sends nothing
  // until the press. A failed decision ends in a toast here, so no rejected promise escapes from
  // the handler.
  const answer = (action: CapabilityAction) => async () => {
    // These two actions set the agent going again, so they alone are confirmed with a toast. It
    // comes after the await, so a failure doesn't announce a new try.
    const startsAgain = action === 'installed' || action === 'retry';
    try {
      await decide(action);
      if (startsAgain) toast.show(`${agent.name} is trying again`);
    } catch (error) {
      toast.fail(error);
    }
  };
  // Copying leaves the request open. The server hears of the install through the "installed"
  // answer.
  const copy = (command: string) =>
    copyText(command).then(
      () => toast.show('Copied. Run it in a terminal on its computer.'),
      (error) => toast.fail(error),
    );
  // For denials, one usable rule is enough. Refusals with `Bash(sudo reboot)` and `Bash(git
  // status)` give null and the rule itself, so "Allow always" appears; with the first alone it
  // doesn't.
  const lasting =
    kind === 'permission' || (kind === 'denials' && denials.some(({ rule }) => usableRule(rule)));

  // While open, an install offers its command, if it has one, and "Installed"; a permission offers
  // "Allow always"; denials offer that or "Ask me" as the checks above permit. Each can be
  // dismissed. An access request has "Dismiss" and a remark that points to the computer.
  return (
    <>
      <View style={styles.buttons}>
        {open && kind === 'install' && installCommand ? (
          <Button variant="secondary" size="sm" icon="copy" onPress={() => copy(installCommand)}>
            Copy command
          </Button>
        ) : null}
        {open && kind === 'install' && (
          <Button size="sm" busy={deciding} onPress={answer('installed')}>
            Installed — try again
          </Button>
        )}
        {open && lasting && (
          <Button size="sm" busy={deciding} onPress={answer('allow')}>
            Allow always
          </Button>
        )}
        {open && kind === 'denials' && !agent.asksOrMay && (
          <Button variant="secondary" size="sm" busy={deciding} onPress={answer('ask_mode')}>
            Switch to “Ask me”
          </Button>
        )}
        {open && (
          <Button
            variant="ghost"
            size="sm"
            disabled={deciding}
            onPress={answer('dismiss')}
            style={kind !== 'permission' && styles.ownLine}
          >
            Dismiss
          </Button>
        )}
        {granted && (
          <Button variant="secondary" size="sm" icon="refresh-cw" busy={deciding} onPress={answer('retry')}>
            Try again
          </Button>
        )}
      </View>
      {open && kind === 'access' && (
        <View style={styles.remark}>
          <Icon name="laptop" size={14} color={c.textMuted} />
          <Text style={styles.remarkText}>To grant this, open {agent.name}'s settings on your computer.</Text>
        </View>
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  what: { ...type.body, color: c.textBody },
  why: { ...type.small, color: c.textMuted },
  code: { ...type.code, color: c.textBody },
  command: {
    ...type.code,
    color: c.textBody,
    paddingVertical: 8,
    paddingHorizontal: 10,
    borderRadius: 8,
    backgroundColor: c.surfaceSunken,
    overflow: 'hidden',
  },
  tool: { ...type.meta, color: c.textMuted },
  remark: { flexDirection: 'row', gap: 7 },
  remarkText: { ...type.small, color: c.textMuted, flex: 1 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 2 },
  // The button's words stand in line with the text above.
  ownLine: { marginLeft: -14 },
}));
