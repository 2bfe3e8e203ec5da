/*
 * Adds sample skills and custom commands to a space by appending to the two lists that
 * addedCommands hands out for it. The function returns nothing, so those pushes are its whole
 * effect. They append without looking for duplicates: a second run over the same lists would leave
 * each entry there twice.
 */
import { addedCommands } from '../commands/catalog';
import type { Space } from '../state/space';

/** What the team has taught its agents to do by name. */
export function seedCommands(space: Space): void {
  const { skills, custom } = addedCommands(space);
  skills.push(
    {
      name: 'release-notes',
      version: '4',
      description: 'Turns merged pull requests into notes that passengers understand',
      agentIds: ['agent_mason', 'agent_scout'],
    },
    {
      name: 'step-free',
      version: '2',
      description: 'Checks a screen for small text, weak contrast and missing labels',
      agentIds: ['agent_proof'],
    },
    {
      name: 'ferry-line',
      version: '7',
      description: 'Collects what we know about a ferry line: harbours, prices, people',
      agentIds: ['agent_scout'],
    },
  );
  // A skill lists its agents in agentIds and may have several, while a command has an id of its
  // own and exactly one agentId.
  custom.push(
    {
      id: 'command_letters',
      name: 'letters',
      description: 'What passengers wrote about a line or a topic this week',
      agentId: 'agent_scout',
    },
    {
      id: 'command_recap',
      name: 'weekly-recap',
      description: 'The week in this room, for people who were away',
      agentId: 'agent_scout',
    },
    {
      id: 'command_ship',
      name: 'ship-check',
      description: 'Whether a region is ready for the next release',
      agentId: 'agent_pilot',
    },
    {
      id: 'command_sales',
      name: 'sales',
      description: 'Ticket sales of a line, by month',
      agentId: 'agent_ledger',
    },
  );
}
