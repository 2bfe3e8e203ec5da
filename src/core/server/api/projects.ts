/*
 * Reads and changes projects and ties members, rooms and agents to them. Reading and creating are
 * typed as whole projects, while an update may bring back only part of one, which a caller has to
 * merge into what it holds. The calls that tie and untie go through `send` and name no record for
 * their answer.
 */
import type { Project, ProjectRole, ProjectStatus, Todo } from '#/core/records/work';
import type { Calls, Fields } from '../calls';

/** Projects with their members, rooms, agents and statuses. */
export function projectCalls({ send, list, record, answer }: Calls) {
  return {
    projects: () => list<Project>('GET', '/api/projects'),
    project: (projectId: string) => record<Project>('GET', `/api/projects/${projectId}`),
    createProject: (fields: { name: string; description?: string; visibility: 'private' | 'listed' }) =>
      record<Project>('POST', '/api/projects', fields),
    /** Older servers answer less than the whole project. */
    updateProject: (projectId: string, changes: Fields) =>
      answer<Partial<Project>>([], 'PATCH', `/api/projects/${projectId}`, changes),
    projectStatuses: (projectId: string) => list<ProjectStatus>('GET', `/api/projects/${projectId}/statuses`),
    // Encodes the id, unlike the other calls here: "a/b" would go into the path as "a%2Fb". The
    // rows are to-dos, the same type that the task calls use.
    projectTasks: (projectId: string) =>
      list<Todo>('GET', `/api/projects/${encodeURIComponent(projectId)}/tasks`),

    // The path names the project and the member, the body only the role, so a call with another
    // role addresses the same membership.
    setProjectMember: (projectId: string, memberId: string, role: ProjectRole) =>
      send('PUT', `/api/projects/${projectId}/members/${memberId}`, { role }),
    removeProjectMember: (projectId: string, memberId: string) =>
      send('DELETE', `/api/projects/${projectId}/members/${memberId}`),
    // Has no body, since the two ids in the path say everything about the link. Unlinking sends a
    // DELETE to the same path.
    linkProjectRoom: (projectId: string, roomId: string) =>
      send('PUT', `/api/projects/${projectId}/rooms/${roomId}`),
    unlinkProjectRoom: (projectId: string, roomId: string) =>
      send('DELETE', `/api/projects/${projectId}/rooms/${roomId}`),
    // Agents have a path of their own beside the members and, unlike them, get no role.
    addProjectAgent: (projectId: string, agentId: string) =>
      send('PUT', `/api/projects/${projectId}/agents/${agentId}`),
    removeProjectAgent: (projectId: string, agentId: string) =>
      send('DELETE', `/api/projects/${projectId}/agents/${agentId}`),
  };
}
