/*
 * Turns a short list of five projects into full records with roles, rooms, agents, statuses and
 * repositories, and stores them in the space. The list names people, rooms and agents by bare
 * words, and `seedProjects` adds the prefixes: 'ana' becomes 'member_ana'. Nothing here looks
 * those ids up, so a misspelt word passes silently.
 */
import type { ProjectRole, ProjectStatus } from '#/core/records/work';
import { newProject, projectsIn, type SharedProject } from '../projects/projects';
import type { Space } from '../state/space';

/**
 * The optional strings hold words separated by single spaces, or are left out for none.
 */
interface ProjectSeed extends Pick<SharedProject['record'], 'name' | 'description' | 'key' | 'visibility'> {
  id: string;
  maintainers: string;
  members?: string;
  rooms?: string;
  agents?: string;
  repository?: string;
  archived?: true;
  /**
   * The order of this list counts, since the index becomes the position of the status.
   */
  statuses?: [id: string, name: string, kind: ProjectStatus['kind'], builtIn?: true][];
}

const PROJECTS: ProjectSeed[] = [
  {
    id: 'release',
    name: 'Tidetable 3.0',
    description: 'Tickets without a connection, delays as they happen, and one timetable for every line.',
    key: 'TIDE',
    visibility: 'listed',
    maintainers: 'ana ben',
    members: 'cleo emi greta hugo jonas kemi',
    rooms: 'release engineering',
    agents: 'mason proof',
    repository: 'harbor-studio/tidetable',
    statuses: [
      ['todo', 'To do', 'todo', true],
      ['doing', 'In progress', 'doing', true],
      ['blocked', 'Blocked', 'blocked', true],
      ['review', 'In review', 'review', true],
      ['boat', 'Trying it on a boat', 'review'],
      ['done', 'Done', 'done', true],
    ],
  },
  {
    id: 'help',
    name: 'Passenger help',
    description: 'Fewer letters, kinder answers.',
    key: 'HELP',
    visibility: 'listed',
    maintainers: 'greta',
    members: 'ana cleo mira',
    rooms: 'support',
    agents: 'scout',
  },
  {
    id: 'isles',
    name: 'Outer Isles',
    description: 'Three boats, one harbour master, and a contract that is nearly signed.',
    key: 'ISLE',
    visibility: 'private',
    maintainers: 'mira',
    members: 'ana luca',
    rooms: 'partners',
    agents: 'ledger',
  },
  {
    id: 'servers',
    name: 'Quieter servers',
    description: 'Nobody is woken by a disk that is nearly full.',
    key: 'QUIET',
    visibility: 'listed',
    maintainers: 'jonas',
    members: 'ben farid',
    agents: 'pilot',
    repository: 'harbor-studio/machines',
  },
  {
    id: 'saltholm',
    name: 'Saltholm offsite',
    description: 'Two nights, one kitchen.',
    key: 'SALT',
    visibility: 'private',
    maintainers: 'ana',
    members: 'ben cleo greta mira',
    archived: true,
  },
];

export function seedProjects(space: Space): void {
  for (const { id, archived, ...seed } of PROJECTS) {
    const { name, description, key, visibility, repository } = seed;
    const state = archived ? 'archived' : 'active';
    const project = newProject({ id: `project_${id}`, name, description, key, visibility, state });
    const add = (handles: string, role: ProjectRole) => {
      // Setting a role replaces an earlier one for the same person. As members are added after
      // maintainers, a handle in both lists would end as a mere member, so keep the lists apart.
      for (const handle of listed(handles)) project.roles.set(`member_${handle}`, role);
    };
    add(seed.maintainers, 'maintainer');
    add(seed.members ?? '', 'member');
    project.roomIds = new Set(listed(seed.rooms).map((room) => `room_${room}`));
    project.agentIds = new Set(listed(seed.agents).map((handle) => `agent_${handle}`));
    // 'boat' comes out as 'status_boat' at position 4 and, without a fourth entry, not built in.
    // It shares the kind 'review' with the status before it, so a kind doesn't identify a status.
    // Projects without a list get an empty one.
    project.statuses = (seed.statuses ?? []).map(([status, title, kind, builtIn = false], position) => {
      return { id: `status_${status}`, name: title, kind, position, builtIn };
    });
    if (repository) {
      project.repositories.push({
        id: `repository_${id}`,
        remoteUrl: `https://code.harbor.example/${repository}`,
        remoteKey: repository,
        defaultBranch: 'main',
        github: id === 'release' ? { installationId: 4711 } : null,
      });
    }
    projectsIn(space).set(project.record.id, project);
  }
}

/**
 * Splitting an empty text still gives one empty word; the filter drops it, so a missing list
 * yields no ids instead of a bare 'member_'.
 */
const listed = (words = '') => words.split(' ').filter(Boolean);
