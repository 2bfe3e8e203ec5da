/*
 * Builds the demo world step by step. The order matters, since later steps refer by id or handle
 * to what earlier ones made: the team comes first, places come before the relays that post in
 * rooms, and saved messages come after the talks. The steps share nothing but the world and the
 * space they are handed.
 */
import { emojiOf } from '../account/emoji';
import { storeBytes } from '../files/store';
import type { ServerAge } from '../state/features';
import { Space } from '../state/space';
import type { World } from '../state/world';
import { seedAdministration } from './administration';
import { seedMemory } from './agentMemory';
import { seedAgentSetups } from './agentSetups';
import { seedAgentWork } from './agentWork';
import { seedApps } from './apps/seed';
import { seedAsks } from './asks';
import { seedAutomations } from './automations';
import { seedCommands } from './commands';
import { seedConnections } from './connections';
import { contentOf } from './contents';
import { seedDocuments } from './documents';
import { seedEvents } from './events';
import { seedFollows } from './follows';
import { seedKnowledge } from './knowledge/seed';
import { seedMeetings } from './meetings';
import { seedPlaces } from './places';
import { seedRelays } from './relays';
import { seedSaved } from './saved';
import { seedSecondWorkspace } from './secondWorkspace';
import { seedFigures } from './talk/figures';
import { seedPolls } from './talk/polls';
import { seedReports } from './talk/reports';
import { seedRequests } from './talk/requests';
import { seedRounds } from './talk/rounds';
import { seedTasks } from './tasks';
import { seedTeam } from './team';
import { seedUsage } from './usage';

export { DEMO_PASSWORD } from './team';

/** A team that makes an app for small ferry lines, in the week of a release. */
export function seedWorld(world: World, age?: ServerAge): void {
  // `age` reaches only this space; the second workspace sets its own, which is 'old'.
  const space = new Space(world, {
    id: 'ws_harbor',
    name: 'Harbor Studio',
    description: 'We make Tidetable, the tickets and timetables of small ferry lines.',
    inviteCode: 'HARB-2468',
    age,
  });
  // Storing the bytes returns the address under which the picture is served, so the record keeps a
  // link and not the picture.
  space.record.logoUrl = storeBytes(world, contentOf('logo.png'));
  seedTeam(world, space);
  const emoji = ['ferry', 'gull-rock'].map((name) => ({
    id: `emoji_${name}`,
    name,
    url: storeBytes(world, contentOf(`emoji-${name}.png`)),
    createdBy: 'member_cleo',
  }));
  emojiOf(space).push(...emoji);
  seedPlaces(space);
  seedRelays(space);
  seedCommands(space);
  seedFollows(space);
  seedRequests(space);
  seedFigures(space);
  seedRounds(space);
  seedAgentWork(space);
  seedMemory(space);
  seedAgentSetups(space);
  seedEvents(space);
  // Has to stand after `seedTeam`, whose people it looks up, and before the loop below, which
  // gives tasks to every workspace the world holds by then.
  seedSecondWorkspace(world, space);
  for (const each of world.spaces.values()) seedTasks(each);
  seedReports(space);
  seedPolls(space);
  seedAsks(space);
  seedSaved(space);
  seedKnowledge(space);
  seedUsage(space);
  seedDocuments(space);
  seedMeetings(space);
  seedAdministration(space);
  seedApps(space);
  seedAutomations(space);
  seedConnections(space);
}
