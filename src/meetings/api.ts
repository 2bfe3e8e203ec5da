/*
 * Turns meeting and huddle actions into server requests. The hook takes the calls of the active
 * workspace and hands them to a plain factory, which can also be given other calls. Requests about
 * one meeting share a path builder, while live and past huddles have paths of their own.
 */
import type {
  HuddleHistory,
  LiveHuddle,
  Meeting,
  MeetingBody,
  MeetingResponse,
} from '#/core/records/meetings';
import { type Calls, query } from '#/core/server/calls';
import { useCalls } from '#/core/workspace/calls';

/** The meeting calls of the active account and workspace. */
export function useMeetingsApi() {
  return createMeetingsApi(useCalls());
}

export function createMeetingsApi({ send, list, record, answer }: Calls) {
  // The id is encoded, so "a/b" stays one path segment as "a%2Fb". `part` is added as it is: ids
  // within it must be encoded by the caller, as `uninvite` does.
  const meeting = (id: string, part = '') => `/api/meetings/${encodeURIComponent(id)}${part}`;
  return {
    list: () => list<Meeting>('GET', '/api/meetings'),
    get: (id: string) => record<Meeting>('GET', meeting(id)),
    create: (body: MeetingBody) => record<Meeting>('POST', '/api/meetings', body),
    update: (id: string, body: MeetingBody) => record<Meeting>('PATCH', meeting(id), body),
    /** A huddle that is live goes on without its meeting. */
    cancel: (id: string) => send('POST', meeting(id, '/cancel'), { endLive: false }),
    invite: (id: string, memberIds: string[]) =>
      record<Meeting>('POST', meeting(id, '/invitees'), { memberIds }),
    uninvite: (id: string, memberId: string) =>
      record<Meeting>('DELETE', meeting(id, `/invitees/${encodeURIComponent(memberId)}`)),
    // The type leaves out 'none', so an answer can be replaced here but not withdrawn.
    answer: (id: string, response: Exclude<MeetingResponse, 'none'>) =>
      record<Meeting>('POST', meeting(id, '/rsvp'), { response }),
    live: () => answer<{ live: LiveHuddle[] }>(['live'], 'GET', '/api/huddles'),
    /** `before` is the `nextBefore` of the page before. */
    history: (before?: string) =>
      answer<HuddleHistory>(['huddles'], 'GET', `/api/huddles/history${query({ before })}`),
  };
}
