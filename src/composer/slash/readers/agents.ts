import type { SlashPerson } from '../types';

export interface CatchupArgs {
  agent?: SlashPerson;
  since?: Date;
}

export interface HandoffArgs {
  agent: SlashPerson;
  note: string;
}

export interface StatusOfArgs {
  /** Never the one who asks. */
  person: SlashPerson;
  project: string;
}

/** Without an agent, whatever runs here. */
export interface StopArgs {
  agent?: SlashPerson;
}

/** Without a model, the one in use is asked for. */
export interface ModelArgs {
  model?: string;
}

export interface AgentTask {
  agent: SlashPerson;
  task: string;
}

export type PlanArgs = AgentTask;
/** The task is a branch or a pull request, and may be empty. */
export type ReviewArgs = AgentTask;
/** The task is the fact. */
export type RememberArgs = AgentTask;

export interface DraftArgs {
  agent?: SlashPerson;
}

export type TldrArgs = DraftArgs;

export interface TranslateArgs {
  language: string;
  agent?: SlashPerson;
}

export interface GrantArgs {
  agent: SlashPerson;
  text: string;
  until?: Date;
}
