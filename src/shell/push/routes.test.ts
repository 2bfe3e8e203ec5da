/*
 * Checks the two decisions about a notification: which path it opens and whose account it belongs
 * to. The path cases run raw data through readPushData, routeFor and pathFor together, so they
 * also cover ids that are dropped on the way.
 */
import type { Account } from '#/core/session/accounts';
import { accountFor, pathFor, readPushData, routeFor } from './routes';

test.each([
  [{ kind: 'message', roomId: 'r', messageId: 'm', threadId: 'm' }, '/room/r?message=m'],
  [{ kind: 'message', roomId: 'r', messageId: 'm', threadId: 't' }, '/thread/t?room=r&message=m'],
  [{ kind: 'run', roomId: 'r', messageId: 'm', threadId: 'm' }, '/thread/m?room=r&message=m'],
  [{ kind: 'run', roomId: 'r', threadId: 't' }, '/thread/t?room=r'],
  [{ kind: 'message', roomId: 'r' }, '/room/r'],
  [{ kind: 'message' }, '/activity'],
  [{ kind: 'todo', todoId: 'a', roomId: 'r' }, '/todos/a'],
  [{ kind: 'todo', roomId: 'r' }, '/activity'],
  [{ kind: 'huddle_reminder', meetingId: 'h', roomId: 'r' }, '/meetings?focus=h'],
  [{ kind: 'huddle_scheduled', roomId: 'r' }, '/room/r'],
  [{ kind: 'huddle_reminder' }, '/activity'],
  [{ kind: 'test', roomId: 'r' }, null],
  [{ kind: 'todo', todoId: '../../api' }, '/activity'],
  [{ kind: 'message', roomId: 'r?message=x', messageId: 'm' }, '/activity'],
  [{ kind: 7, roomId: ['r'] }, '/activity'],
])('%j leads to %s', (data, path) => expect(pathFor(routeFor(readPushData(data)))).toBe(path));

const account = (server: string): Account => ({ server, token: '', userId: '', name: '', email: '' });
const harbor = account('https://Harbor.example');
const quay = account('https://quay.example');
/**
 * Only quay's workspaces are listed, so w9 belongs to nobody.
 */
const workspaces = new Map([[quay.server, ['w2']]]);

// In the first case w2 wins although the address names harbor. In the last, w9 is unknown and no
// address came, so the only account is taken.
test.each([
  ['the workspace tells', { workspaceId: 'w2', serverUrl: harbor.server }, [harbor, quay], quay],
  ['the server tells', { workspaceId: 'w9', serverUrl: 'HTTPS://harbor.example//' }, [harbor, quay], harbor],
  ['a stranger', { serverUrl: 'https://other.example' }, [harbor], undefined],
  ['nothing tells', {}, [harbor, quay], undefined],
  ['nothing has to tell', { workspaceId: 'w9' }, [harbor], harbor],
])('finds the account: %s', (_name, data, accounts, expected) =>
  expect(accountFor(data, accounts, workspaces)).toBe(expected),
);
