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

/** An entry that a relay offers in a message's sheet. */
export interface RelayMessageAction {
  id: string;
  relayId: string;
  relayName: string;
  label: string;
  /** The workspace that the relay was installed from. */
  fromWorkspace?: string | null;
}
