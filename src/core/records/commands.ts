/** The slash commands that a workspace adds to the built-in ones. */
export interface CommandCatalog {
  catchup: { defaultAgentId: string | null; yourAgentId: string | null };
  skills: SkillCommand[];
  custom: CustomCommand[];
  relays?: RelayCommand[];
}

/** A skill, and the agents that have it. */
export interface SkillCommand {
  name: string;
  description: string;
  agentIds: string[];
}

/** Runs one agent with the workspace's instructions. */
export interface CustomCommand {
  id: string;
  name: string;
  description: string;
  agentId: string;
  /** The agent's owner approves each run. */
  requiresApproval: boolean;
}

export interface RelayCommand {
  id: string;
  name: string;
  description: string;
  relayName: string;
  usage?: string | null;
  /** The rooms that the relay is in. */
  roomIds: string[];
}

/** What an agent is asked to sum up for the person alone. */
export interface CatchupRequest {
  roomId: string;
  threadRootId: string | null;
  since: string | null;
  /** Null: the one that the server remembers. It fails with 409 when there is none. */
  agentId: string | null;
  /** Makes it the one to ask from now on. */
  remember: boolean;
}

/** `covers` says in words what was looked at. Where there was nothing new, no agent is at work. */
export type CatchupAnswer = { covers: string } & (
  | { caughtUp: unknown }
  | { agentId: string; chatId: string }
);

/** A private answer that the person asks an agent for. */
export interface PrivateRequest {
  kind: 'draft' | 'tldr' | 'translate';
  roomId: string;
  messageId: string;
  /** The message's whole thread is meant. */
  thread: boolean;
  /** For a translation. */
  language?: string;
  /** As in a catch-up. */
  agentId: string | null;
  remember: boolean;
}

/** What a relay answered. What it posts for everybody comes as messages. */
export interface RelayAnswer {
  /** Only the person sees the text. */
  private: boolean;
  /** Markdown. */
  text: string;
}

/** A conversation written out as Markdown, for download. */
export interface ExportedFile {
  filename: string;
  url: string;
  messages: number;
}

export interface ChatModel {
  /** Null while the chat follows its agent. */
  model: string | null;
  /** The agent's own. */
  agentModel: string;
}

/** An agent that tells teammates how its owner's work is going. */
export interface StatusReporter {
  agentId: string;
  enabled: boolean;
  youMayAsk: boolean;
}
