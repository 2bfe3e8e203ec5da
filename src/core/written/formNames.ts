/**
 * Every form that the phone keeps until the server has accepted it, with what the form is about. All names
 * stand here, so that no two forms get the same. What isn't here is gone with its field: searches, names that
 * are typed to confirm, secrets, codes.
 */
export type FormName =
  | `new task:${string}`
  | 'new to-do'
  | `new poll:${string}`
  | 'new room'
  | 'new token'
  | 'quick question'
  | 'invitations'
  | 'status'
  | 'profile'
  | 'workspace settings'
  | `meeting:${string}`
  | `message:${string}:edit`
  | `message:${string}:reason:${string}`
  | `room:${string}:${'guideline' | 'name'}`
  | `room:${string}:bring:${string}`
  | `file:${string}:${'comment' | 'version'}`
  | `agent:${string}:${'settings' | 'publish' | 'rule'}`
  | `agent:${string}:${'overview' | 'runs-on' | 'abilities' | 'tools'}`
  | `agent:${string}:note:${string}`
  | `transfer:${string}`
  | `proposal:${string}`
  | `ask:${string}`
  | `asked:${string}`
  | `budget:${string}`
  | 'new project'
  | `task:${string}:${'description' | 'blocked' | 'hand over' | 'comment' | 'sub-task'}`
  | `task:${string}:${'title' | 'done when' | 'notes'}`
  | `follow:${string}:${'branches' | 'labels' | 'workflows'}`
  | `task:${string}:${'answer' | 'feedback' | 'planning answer' | 'planning wishes'}:${string}`
  | `page:${string}:${'new fact' | 'text'}`
  | `bio:${string}`
  | `fact:${string}:${'edit' | 'review'}`
  | `new page:${string}`
  | `memory:${string}:correction`
  | `agent:${string}:grant:${string}`;
