import type { Run } from './runs';

export type Stage = 'todo' | 'doing' | 'blocked' | 'review' | 'done';
export type Priority = 'high' | 'normal' | 'low';

/** How far the agents' work on a task has come. */
export type TaskState =
  | 'open'
  | 'queued'
  | 'awaiting_approval'
  | 'working'
  | 'blocked'
  | 'ready_for_review'
  | 'completed'
  | 'failed'
  | 'cancelled'
  | 'interrupted';

/** One shape for personal to-dos, project tasks, sub-tasks and tasks that agents do. */
export interface Todo {
  id: string;
  /** The project's key and the task's number in it, such as "OPS-12". */
  ref?: string;
  title: string;
  /** Markdown; "" when there is none. */
  notes: string;
  /** What a reviewer checks before the task counts as done, Markdown. */
  acceptance: string | null;
  status: 'open' | 'done';
  state?: TaskState;
  /** Missing on servers without "work-one". */
  stage?: Stage | null;
  /** The project's own status; null in a built-in stage. */
  statusId: string | null;
  priority: Priority;
  labels: string[];
  dueAt: string | null;
  /** Due at the end of that local day; no time of day is shown. */
  allDay: boolean;
  startAt: string | null;
  remindAt: string | null;
  recurrence: Recurrence | null;
  /** When it comes round, its agent starts by itself and nobody is reminded. */
  autoStart: boolean;
  ownerId: string;
  /** The first of `assigneeIds`. */
  assigneeId: string | null;
  assigneeIds?: string[];
  /** Set on a to-do that an agent suggested; "pending" until the owner keeps or dismisses it. */
  suggestion: string | null;
  suggestedBy?: string;
  /** Missing counts as true. */
  canEdit?: boolean;
  unread: boolean;
  /** The order of undated tasks, lower first. */
  position: number | null;
  createdAt: string;
  updatedAt: string;
  completedAt: string | null;
  projectId: string | null;
  /** "project": all of its project see it. "private", also when missing: its owner and those who do it. */
  visibility?: 'project' | 'private';
  parentId: string | null;
  subtasks?: SubtaskCounts;
  dependsOn?: TodoLink[];
  blocking?: TodoLink[];
  related?: TodoLink[];
  source: TodoSource | null;
  agent: TodoAgent | null;
  agentPausedAt: string | null;
  /** Sub-tasks that its agent proposes. */
  plan: TodoPlan | null;
  blocked: TodoBlocked | null;
  planning?: Planning | null;
}

export interface Recurrence {
  freq: 'daily' | 'weekly' | 'monthly';
  /** Weekly only; 0 is Sunday. */
  weekdays?: number[];
}

export interface SubtaskCounts {
  done: number;
  total: number;
  blocked?: number;
}

export interface TodoLink {
  id: string;
  title: string;
  status: 'open' | 'done';
  stage?: Stage;
  /** Whether the member may open that task. */
  visible: boolean;
  doerId?: string | null;
  agentId?: string | null;
  agentState?: TodoAgentState | null;
}

/** The message a to-do was made from. */
export interface TodoSource {
  roomId: string;
  /** The thread's root when the message was a reply. */
  parentId: string | null;
  messageId: string;
  authorId: string;
  excerpt: string;
  deleted?: boolean;
}

/** "none": handed over but idle. "subtasks": split up, waits for the parts. "plan": proposes parts. */
export type TodoAgentState = 'none' | 'working' | 'subtasks' | 'plan' | 'review' | 'blocked' | 'failed';

/** What a task tells of its agent's run. That is too little for a ticket. */
export type TaskRun = Pick<Run, 'id' | 'status' | 'waitReason' | 'position' | 'requestedBy'> &
  Partial<Pick<Run, 'permissions'>>;

export interface TodoAgent {
  memberId: string;
  state: TodoAgentState;
  run?: TaskRun | null;
  handedBy: string;
  report?: 'thread' | 'chat';
  reportRoomId?: string | null;
  reportThreadId?: string | null;
  /** "close": the agent closes the task itself. */
  finish?: 'review' | 'close';
  /** What it did, Markdown. */
  summary?: string | null;
  blocker?: string | null;
  needs?: string | null;
}

export interface TodoBlocked {
  needs?: string;
  byMemberId: string | null;
  onMemberId: string | null;
  at: string;
}

export interface TodoPlan {
  note?: string;
  items: PlanItem[];
}

export interface PlanItem {
  title: string;
  notes?: string;
  agentId: string | null;
}

/** Several agents planning one task together, in turns and rounds. */
export interface Planning {
  id: string;
  /** "escalated": they stopped without an agreed plan, and a person decides. */
  state: 'planning' | 'proposed' | 'escalated' | 'approved';
  round: number;
  roundsLimit: number;
  deadlineAt: string;
  agentIds: string[];
  turnAgentId: string | null;
  proposedBy?: string;
  plan: PlanningProposal | null;
  context: PlanningContext;
  stuck?: PlanningStuck;
  endReason?: 'rounds' | 'time' | 'stalled' | 'question';
  /** Once approved: the kept steps. */
  steps?: PlanningStep[];
  approvedBy?: string;
  chosenAgentId?: string;
}

export interface PlanningProposal {
  approach: string;
  /** A step is known by its place in the list. */
  steps: string[];
  differed?: string;
  risks?: string;
  questions?: string;
  suggestedAgentId?: string;
}

/** What the planners were given besides the task itself. */
export interface PlanningContext {
  thread: boolean;
  subtasks: boolean;
  activity: boolean;
  knowledge: boolean;
  repository: boolean;
}

export interface PlanningStuck {
  question?: string;
  agreed?: string;
  options: PlanningOption[];
}

export interface PlanningOption {
  title: string;
  means?: string;
  backers: string[];
}

export interface PlanningStep {
  title: string;
  done: boolean;
}

/** What a row of a task list asks of the member. */
export type TaskNeed = 'approve' | 'unblock' | 'plan' | 'review' | 'blocked' | 'failed';

/** A row of a task list. */
export interface WorkItem {
  task: Todo;
  needsYou: TaskNeed | null;
  statusName: string | null;
  projectName: string | null;
}

/** A row of the older work view. */
export interface WorkRow extends WorkItem {
  runsOn?: { computerName: string; ownerId: string | null; serverHosted: boolean };
  attempts: number;
  delegated: number;
  hasEvidence: boolean;
  /** How many other tasks change the same files. */
  overlaps: number;
}

/** A task with everything around it. */
export interface TaskDetail {
  todo: Todo;
  subtasks: Todo[];
  events: TaskEvent[];
  /** The newest first. */
  runs: Run[];
  /** The latest first. */
  evidence?: TaskEvidence[];
  github?: TaskGithub;
  usage?: TaskUsage;
  worktrees?: TaskWorktree[];
  attempts?: TaskAttempt[];
  git?: GitLink[];
  planExchange?: PlanRemark[];
}

export type TaskEventKind =
  | 'comment'
  | 'progress'
  | 'created'
  | 'assigned'
  | 'unassigned'
  | 'handoff'
  | 'send_back'
  | 'taken_back'
  | 'blocked'
  | 'completed'
  | 'failed'
  | 'plan'
  | 'plan_approved'
  | 'plan_discarded'
  | 'done'
  | 'reopened'
  | 'recurred'
  | 'suggested'
  | 'moved'
  | 'unblocked'
  | 'subtask'
  | 'planning'
  | 'plan_ready'
  | 'plan_escalated'
  | 'plan_sent_back'
  | 'plan_stopped'
  | 'git';

export interface TaskEvent {
  id: string;
  /** Null: the system. */
  authorId: string | null;
  /** On whose behalf it was done. */
  forId?: string;
  kind: TaskEventKind;
  /** The comment, or the detail that the kind's words take. */
  body: string;
  createdAt: string;
}

/** What an agent handed in. */
export interface TaskEvidence {
  id: string;
  authorId: string;
  createdAt: string;
  summary: string;
  verification: string;
  limitations: string;
  decisions: string;
  openQuestions: string;
  nextSteps: string;
  prUrl?: string;
  baseCommit?: string;
  headCommit?: string;
  changedFiles: string[];
}

export interface TaskAttempt {
  messageId: string;
  number: number;
  agentId: string;
  kind: 'handoff' | 'send_back' | 'recurring';
  requestedBy?: string;
  run?: Pick<Run, 'status'> | null;
  /** How many more runs it asked other agents for. */
  delegated: number;
  createdAt: string;
}

/** An agent's working copy of a repository for a task. */
export interface TaskWorktree {
  id: string;
  status: 'active' | 'removed';
  agentId: string;
  computerName: string;
  branch: string;
  baseRef: string;
  baseCommit: string;
  headCommit?: string;
  changedFiles: string[];
  /** How many changes aren't committed. */
  uncommitted: number;
  overlaps: WorktreeOverlap[];
  /** Why the copy stays. */
  note?: string;
  canRemove: boolean;
}

/** Another task whose working copy changes the same files; no title when the member can't see it. */
export interface WorktreeOverlap {
  taskId?: string;
  title?: string;
  files: string[];
}

export interface TaskGithub {
  /** "owner/name". */
  repository: string;
  issueNumber: number;
  issueUrl?: string;
  prNumber?: number;
  prUrl?: string;
  prState?: 'draft' | 'open' | 'merged' | 'closed';
  reviewState?: 'approved' | 'changes_requested' | 'commented';
  /** The attempts to open its pull request; "uncertain", "pending" and "failed" need a look. */
  actions: { status: string; error?: string }[];
}

export interface TaskUsage {
  runs: number;
  delegatedRuns: number;
  seconds: number;
  /** Null when no price is known. */
  costUsd: number | null;
  /** Runs priced from the price table. */
  estimatedRuns: number;
  unpricedRuns: number;
  /** Runs whose cost the member may not see. */
  hiddenCostRuns: number;
  byRequester: { memberId: string }[];
  /** Whose logins paid. */
  bySponsor: { memberId: string; runs: number }[];
}

/** A branch or pull request that names the task's reference. */
export interface GitLink {
  id: string;
  kind: 'branch' | 'pull_request';
  /** The branch's name, or the pull request's number. */
  ref: string;
  title: string;
  url?: string;
  state: 'draft' | 'open' | 'merged' | 'closed' | 'deleted';
  reviewState?: string;
  commits: number;
}

/** What a planning agent said to the others. */
export interface PlanRemark {
  id: string;
  authorId: string;
  body: string;
}

export type ProjectRole = 'maintainer' | 'member';

/** `members` and what follows it come only to the project's members. */
export interface Project {
  id: string;
  name: string;
  description: string;
  /** The prefix of its tasks' references. */
  key?: string;
  /** "listed": the whole workspace sees its name and description. */
  visibility: 'private' | 'listed';
  state: 'active' | 'archived';
  /** Unset when the user isn't in the project. */
  myRole?: ProjectRole | null;
  members?: { memberId: string; role: ProjectRole }[];
  repositories?: ProjectRepository[];
  /** The linked rooms that the user is in. */
  rooms?: ProjectRoom[];
  /** How many linked rooms the user isn't in. */
  otherRooms?: number;
  agentIds?: string[];
  statuses?: ProjectStatus[];
}

export interface ProjectRepository {
  id: string;
  remoteUrl: string;
  /** The short name shown. */
  remoteKey: string;
  defaultBranch: string;
  /** `installationId` is set when it is reached through the workspace's GitHub App. */
  github?: { installationId?: string | number | null } | null;
}

export interface ProjectRoom {
  roomId: string;
  name: string;
  /** Linked to another project too. */
  shared: boolean;
}

export interface ProjectStatus {
  id: string;
  name: string;
  /** The stage it counts as. */
  kind: Stage;
  position: number;
  /** Stands for its stage: tasks of that stage without a `statusId` go here. */
  builtIn: boolean;
}

/** The changes that a task takes directly; null clears a field. */
export type TodoPatch = Partial<
  Pick<
    Todo,
    | 'title'
    | 'notes'
    | 'acceptance'
    | 'status'
    | 'priority'
    | 'dueAt'
    | 'allDay'
    | 'startAt'
    | 'remindAt'
    | 'recurrence'
    | 'autoStart'
    | 'labels'
    | 'projectId'
    | 'visibility'
    | 'assigneeId'
    | 'assigneeIds'
    | 'stage'
    | 'statusId'
    | 'blocked'
  >
>;

export type NewTodo = {
  title: string;
  parentId?: string;
  sourceMessageId?: string;
  roomId?: string;
} & Partial<
  Pick<
    Todo,
    | 'notes'
    | 'projectId'
    | 'visibility'
    | 'stage'
    | 'statusId'
    | 'dueAt'
    | 'allDay'
    | 'remindAt'
    | 'recurrence'
    | 'autoStart'
    | 'assigneeId'
  >
>;

/** Where a task moves, and when that blocks it, what it needs and from whom. */
export interface TaskMove {
  statusId?: string;
  stage?: Stage;
  blocked?: { needs: string; onMemberId: string | null };
}

export interface HandOff {
  agentId: string;
  instructions?: string;
  /** Where the agent tells how it went. */
  report?: 'thread' | 'chat';
  finish?: 'review' | 'close';
  /** "due" lets recurring work wait for its time. */
  start?: 'due';
}
