/*
 * Works out which runtimes and session modes can be chosen, and what changes in the settings when
 * the runtime does. The options rest on what the computer reports: a version means installed, and
 * an entry without one doesn't. An option that can't be picked stays in the list as disabled, with
 * the reason in its label or detail. `withRuntime` copies the draft and never changes the one it
 * is given.
 */
import type { AcpSettings, AgentInfo, AgentRuntime } from '#/core/records/agents';
import type { Gateway } from '#/core/records/workspace';
import { acpName, acpRuntime, defaultAcp } from './acp';
import type { DetailedChoice, Option } from './choices';
import { reported } from './computers';

type SessionMode = NonNullable<AgentInfo['sessionMode']>;

/** The settings that another runtime resets. */
interface RuntimeSettings {
  runtime: AgentRuntime;
  model: string;
  sessionMode: SessionMode;
  acp: AcpSettings | null;
}

export function runtimeLabel(runtime: string | null | undefined, acp?: AcpSettings | null): string {
  if (runtime === 'acp') return acpName(acp);
  return runtime === 'codex' ? 'Codex' : 'Claude Code';
}

/** What the agent can run with on this computer. A computer that reports nothing is given the benefit of the doubt. */
export function runtimeOptions(
  computer: Gateway | null | undefined,
  current: AgentRuntime,
): Option<AgentRuntime>[] {
  const options = (['claude-code', 'codex'] as const).map((runtime) =>
    runtimeOption(computer, runtime, current),
  );
  return current === 'acp' ? [...options, acpOption(computer)] : options;
}

function runtimeOption(
  computer: Gateway | null | undefined,
  runtime: AgentRuntime,
  current: AgentRuntime,
): Option<AgentRuntime> {
  const label = runtimeLabel(runtime);
  // Without a report nothing is known, so the runtime stays open to choose. An empty list is a
  // report, and makes it count as not installed.
  if (!computer?.info?.runtimes) return { value: runtime, label, disabled: false };
  const { version, signedIn } = reported(computer, runtime) ?? {};
  // The runtime in use stays enabled even when it isn't installed, so the current choice isn't
  // greyed out.
  if (!version) {
    return { value: runtime, label: `${label} (not on ${computer.name})`, disabled: runtime !== current };
  }
  // Compares with false because a missing `signedIn` says nothing about the sign-in.
  const state = signedIn === false ? ' (not signed in)' : '';
  return { value: runtime, label: `${label} ${version}${state}`, disabled: false };
}

/** The phone only shows this option. People choose it on the desktop app. */
function acpOption(computer: Gateway | null | undefined): Option<AgentRuntime> {
  // Without a computer there is no name to put in the label, so the plain one is used.
  const outdated = computer && !acpRuntime(computer);
  const label = `Other agent (ACP)${outdated ? `: update ${computer.name}'s gateway` : ''}`;
  return { value: 'acp', label, disabled: true };
}

/** Models belong to their runtime, and ACP agents work only in the background. */
export function withRuntime<Draft extends RuntimeSettings>(
  draft: Draft,
  runtime: AgentRuntime,
  computer: Gateway | null | undefined,
): Draft {
  // Choosing the same runtime again keeps the model. The rest of the draft is carried over, `acp`
  // included.
  const next = { ...draft, runtime, model: runtime === draft.runtime ? draft.model : '' };
  if (runtime !== 'acp') return next;
  // An agent set up earlier is reused, since a switch to another runtime leaves `acp` in the
  // draft. The computer's first candidate is taken only when there is none.
  return { ...next, sessionMode: 'headless', acp: draft.acp ?? defaultAcp(computer) };
}

/** `visible`: whether the computer can run sessions that people watch. */
export function sessionOptions(runtime: AgentRuntime, visible = true): DetailedChoice<SessionMode>[] {
  if (runtime === 'acp') {
    return [
      {
        id: 'headless',
        label: 'Headless',
        detail:
          'Each request runs on its own and closes. A follow-up in the thread continues its session when the agent can.',
      },
      {
        id: 'visible',
        label: 'Visible',
        detail: "ACP agents run in the background: there's no session to open while they work.",
        disabled: true,
      },
    ];
  }
  const name = runtimeLabel(runtime);
  return [
    {
      id: 'headless',
      label: 'Headless',
      detail: `Each request runs on its own and closes. You can continue a finished run in ${name}.`,
    },
    { id: 'visible', label: `Visible in ${name}`, ...visibleSession(runtime, visible) },
  ];
}

function visibleSession(runtime: AgentRuntime, visible: boolean) {
  // `visible` matters only for Codex. ACP doesn't get here, because `sessionOptions` returns
  // earlier for it.
  if (runtime !== 'codex') {
    return {
      detail:
        'A background Claude Code session you can watch with claude attach, answer, and keep working in. Its folder must be trusted in Claude Code: run claude there once.',
    };
  }
  if (visible) return { detail: 'A Codex session you can open while it works, answer, and keep working in.' };
  return {
    detail: "Its computer's gateway can't run visible Codex sessions: update it (they need macOS or Linux).",
    disabled: true,
  };
}
