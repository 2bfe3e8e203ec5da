/*
 * Ties the name of each built-in command to the type of its arguments, without any code that runs.
 * The names and the parsed form are both derived from this one table, so a definition whose reader
 * returns the wrong arguments for its name doesn't compile.
 */
import type {
  GrantArgs,
  HandoffArgs,
  ModelArgs,
  PlanArgs,
  RememberArgs,
  ReviewArgs,
  StatusOfArgs,
  StopArgs,
} from './readers/agents';
import type { EveryArgs } from './readers/every';
import type { FeedArgs, GithubArgs } from './readers/follows';
import type { ClipArgs, ExportArgs, NotifyArgs } from './readers/messages';
import type { NoArgs, TextArgs } from './readers/plain';
import type { PollArgs } from './readers/poll';
import type { AwayArgs, DndArgs, StatusArgs } from './readers/presence';
import type { CatchupArgs, DraftArgs, TldrArgs, TranslateArgs } from './readers/privateAnswers';
import type { InviteArgs, RenameArgs, TopicArgs } from './readers/room';
import type { ScheduleArgs } from './readers/schedule';
import type { RemindArgs, TodoArgs } from './readers/tasks';

/** What each built-in command reads from its line. */
export interface BuiltinArgs {
  todo: TodoArgs;
  remind: RemindArgs;
  status: StatusArgs;
  away: AwayArgs;
  dnd: DndArgs;

  mute: NoArgs;
  unmute: NoArgs;
  notify: NotifyArgs;
  attach: NoArgs;
  clip: ClipArgs;
  search: TextArgs;
  poll: PollArgs;
  schedule: ScheduleArgs;
  topic: TopicArgs;
  rename: RenameArgs;
  invite: InviteArgs;
  leave: NoArgs;
  pin: NoArgs;
  export: ExportArgs;

  catchup: CatchupArgs;
  handoff: HandoffArgs;
  'status-of': StatusOfArgs;
  stop: StopArgs;
  approve: NoArgs;
  /**
   * Takes free text, as `search`, `resume` and `help` do.
   */
  decline: TextArgs;
  new: NoArgs;
  resume: TextArgs;
  compact: NoArgs;
  clear: NoArgs;
  model: ModelArgs;
  plan: PlanArgs;
  draft: DraftArgs;
  tldr: TldrArgs;
  translate: TranslateArgs;
  review: ReviewArgs;
  remember: RememberArgs;
  grant: GrantArgs;
  every: EveryArgs;

  github: GithubArgs;
  /**
   * The services from here to `bitbucket` share one shape. The workspace commands are made from a
   * list of services, so each service in it needs a key here.
   */
  linear: FeedArgs;
  sentry: FeedArgs;
  pagerduty: FeedArgs;
  vercel: FeedArgs;
  jira: FeedArgs;
  stripe: FeedArgs;
  bitbucket: FeedArgs;
  help: TextArgs;
}

/**
 * A new key in the table is a valid command name at once.
 */
export type BuiltinName = keyof BuiltinArgs;

/** A built-in command as it was typed: its name tells what its arguments are. */
export type ParsedBuiltin<Name extends BuiltinName = BuiltinName> = {
  /**
   * Building one object per name and then indexing by the names gives a union. For "mute" and
   * "stop" it's `NoArgs` with the one or `StopArgs` with the other, never mixed, so a check of
   * `name` also narrows `args`.
   */
  [Each in Name]: { kind: 'builtin'; name: Each; args: BuiltinArgs[Each] };
}[Name];
