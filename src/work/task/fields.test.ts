/*
 * Checks what taskFields gives to different members: which sheets they may open, and how the
 * values read to them. Both tables go through fieldsFor, which takes the access from taskAccess
 * for the same task, so the rules of access are tested along with the fields.
 */
import type { Project, Todo } from '#/core/records/work';
import { agent, person } from '#/core/workspace/fixtures';
import { todo } from '../fixtures';
import { taskAccess } from './access';
import { taskFields } from './fields';

const members = [person('ana'), person('ben', { displayName: 'Ben Okafor' }), agent('scout')];
const member = (id: string | null | undefined) => members.find((one) => one.id === id);
const project = { id: 'isles', name: 'Isles' } as Project;
const inProject: Partial<Todo> = { projectId: 'isles', visibility: 'project' };
/**
 * Months count from 0, so this is 10 March 2027 at 11:00. A task that runs from the 8th to the 9th
 * is therefore two days long and was due yesterday.
 */
const now = new Date(2027, 2, 10, 11);

function fieldsFor(id: string, fields: Partial<Todo>) {
  const me = member(id) ?? person(id);
  const task = todo('boat', fields);
  return taskFields(task, taskAccess(task, id), project, { me, member }, now);
}

test.each<[who: string, task: Partial<Todo>, sheets: string]>([
  ['ana', {}, 'people project start due priority'],
  ['ana', inProject, 'people project visibility start due priority'],
  ['ana', { parentId: 'whole' }, 'people start due priority'],
  ['ben', inProject, 'people start due priority'],
  ['ben', { canEdit: false }, ''],
])('%s changes of %j: %s', (who, task, sheets) => {
  // A sheet that is false or missing becomes an empty list and vanishes in flatMap. The rest is
  // joined in the order of the fields, so that order is tested too.
  expect(
    fieldsFor(who, task)
      .flatMap(({ sheet }) => sheet || [])
      .join(' '),
  ).toBe(sheets);
});

test.each<[who: string, task: Partial<Todo>, name: string, value: string]>([
  ['ana', {}, 'Doing it', 'You (owner)'],
  ['ben', { agent: { memberId: 'scout' } as Todo['agent'] }, 'Doing it', 'ana (owner), scout (agent)'],
  ['ana', { assigneeIds: ['ben', 'gone'] }, 'Doing it', 'Ben, Someone'],
  ['ana', { assigneeIds: ['ana', 'ben'] }, 'Who sees it', 'Only you and Ben'],
  ['ben', { assigneeIds: ['ben'] }, 'Who sees it', 'Only ana and whoever does it'],
  ['ana', inProject, 'Who sees it', 'Everyone in Isles'],
  [
    'ana',
    {
      startAt: new Date(2027, 2, 8).toISOString(),
      dueAt: new Date(2027, 2, 9, 23).toISOString(),
      allDay: true,
    },
    'Due',
    'Yesterday · 2 days · Overdue',
  ],
])('%s reads of %j: %s, %s', (who, task, name, value) => {
  expect(fieldsFor(who, task)).toContainEqual(expect.objectContaining({ name, value }));
});
