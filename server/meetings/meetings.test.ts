/*
 * Drives the meeting and huddle routes as three signed-in people, with a clock that the tests set
 * themselves. The server and the sign-ins are shared, while the clock and the data are put back
 * before each test. The tests follow an invitation into a private room, a weekly meeting from its
 * reminder to the next week, a meeting that is called off, and the paging of past huddles.
 */
import type { Meeting, PastHuddle } from '#/core/records/meetings';
import type { MessageRecord } from '#/core/records/messages';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;
let cleo: Caller;

/**
 * This is 28 hours before the start in PLAN, so planning it isn't refused as past and no reminder
 * is due yet.
 */
const NOW = Date.parse('2027-03-10T11:00:00Z');

beforeAll(async () => {
  server = await startTestServer();
  [ana, ben, cleo] = await Promise.all([server.signIn('ana'), server.signIn('ben'), server.signIn('cleo')]);
});
beforeEach(async () => {
  await server.door('clock', { now: NOW });
  await server.door('reset');
});
afterAll(() => server.close());

/**
 * Day 4 is the Thursday on which startsAt falls. Lisbon is still on winter time a week later, so
 * the next occurrence begins at 15:00 UTC as well.
 */
const PLAN = {
  title: 'Café with Ben',
  description: '',
  startsAt: '2027-03-11T15:00:00.000Z',
  durationMinutes: 30,
  timeZone: 'Europe/Lisbon',
  repeat: { kind: 'weekly', days: [4] },
  repeatUntil: null,
  remindMinutes: 10,
  notify: true,
};
const plan = async (who: Caller, fields: object): Promise<Meeting> =>
  (await who.post('/api/meetings', { ...PLAN, ...fields })).body;
const listed = async (who: Caller, id: string): Promise<Meeting | undefined> =>
  (await who.get('/api/meetings')).body.find((meeting: Meeting) => meeting.id === id);

test('a meeting without a place is open to whom it invites, who answer on a card that all of them see', async () => {
  const { id, roomId } = await plan(ben, { invite: { memberIds: [cleo.memberId] } });
  expect(await listed(cleo, id)).toMatchObject({ myResponse: 'none', canManage: false });
  // Without a roomId the meeting gets a room of its own, whose name is the title without accents
  // and with hyphens between the words.
  expect((await cleo.get('/api/conversations')).body).toContainEqual(
    expect.objectContaining({ id: roomId, name: 'cafe-with-ben', private: true }),
  );
  expect((await ana.get(`/api/meetings/${id}`)).status).toBe(404);

  // The phone listens before the answer is sent, so that the update can't slip by unheard.
  const phone = await ben.listen();
  await cleo.post(`/api/meetings/${id}/rsvp`, { response: 'maybe' });
  const { message } = await phone.next('message.updated');
  expect(message.scheduledHuddle).toMatchObject({ invitees: [{ response: 'maybe' }] });
  phone.socket.close();

  // Taking back the invitation also takes Cleo out of the meeting's own room, so she loses the
  // meeting and the messages together.
  await ben.call('DELETE', `/api/meetings/${id}/invitees/${cleo.memberId}`);
  expect(await listed(cleo, id)).toBeUndefined();
  expect((await cleo.get(`/api/rooms/${roomId}/messages`)).status).toBe(404);
});

test('a weekly meeting reminds, is held, and stands a week later once it is over', async () => {
  const { id } = await plan(ben, { roomId: 'room_release', invite: { memberIds: [ana.memberId] } });
  const phone = await ana.listen();
  const at = (time: string) => server.door('clock', { now: `2027-03-11T${time}:00Z` });
  // At 14:52 eight minutes are left, within the ten of remindMinutes, so the reminder is due.
  // 14:53 is a chance for it to go out twice, which remindedOf has to prevent.
  await at('14:52');
  await at('14:53');
  const isReminder = ({ message }: { message: MessageRecord }) => message.body.includes('begins in');
  const { message } = await phone.next('message.created', isReminder);
  expect(message).toMatchObject({ body: 'Café with Ben begins in 8 min', scheduledHuddle: { id } });

  await at('15:01');
  const { body: huddle } = await ben.post('/api/huddles', { meetingId: id });
  expect(await listed(ana, id)).toMatchObject({ state: 'live', huddleId: huddle.id });
  await at('15:20');
  await ben.post(`/api/huddles/${huddle.id}/leave`);
  // Ana was rung because she is invited and hadn't said no, and she didn't join: that makes it a
  // missed one.
  const [past]: PastHuddle[] = (await ana.get('/api/huddles/history')).body.huddles;
  expect(past).toMatchObject({ id: huddle.id, meetingId: id, missed: [ana.memberId] });

  expect(await listed(ana, id)).toMatchObject({ startsAt: PLAN.startsAt });
  // The meeting ends at 15:30 and stays for another 60 minutes, so by 16:31 it has moved on to the
  // next week.
  await at('16:31');
  expect(await listed(ana, id)).toMatchObject({ startsAt: '2027-03-18T15:00:00.000Z', state: 'upcoming' });
  // The first reminder was taken by `phone.next` above, so an empty list means that no second one
  // came.
  const again = phone.events.filter((event) => event.type === 'message.created' && isReminder(event));
  expect(again).toEqual([]);
  phone.socket.close();
});

test('a meeting that is called off leaves the lists, and its conversation hears of it', async () => {
  const { id } = await plan(ben, { roomId: 'room_release' });
  // Cleo sees the meeting through the room, but she isn't its host: hence 403 and not 404.
  expect((await cleo.post(`/api/meetings/${id}/cancel`, { endLive: false })).status).toBe(403);
  await ben.post(`/api/meetings/${id}/cancel`, { endLive: false });
  expect(await listed(cleo, id)).toBeUndefined();
  const { body: messages } = await cleo.get('/api/rooms/room_release/messages');
  // These are the card from the planning, which was rewritten in place, and the one posted on
  // calling off, so both read as cancelled.
  const cards = messages
    .slice(-2)
    .map(({ scheduledHuddle }: { scheduledHuddle: Meeting }) => scheduledHuddle);
  expect(cards).toEqual([
    expect.objectContaining({ id, status: 'cancelled' }),
    expect.objectContaining({ id, status: 'cancelled' }),
  ]);
});

test('pages of the history meet without a gap or a double', async () => {
  const held = [];
  // With 15 to a page, 34 huddles take at least three pages. Ana joins none of them, but a direct
  // conversation rings its other member, which puts them in her history.
  for (let i = 0; i < 34; i++) {
    const { body } = await ben.post('/api/huddles', { roomId: 'dm_ana-ben' });
    await ben.post(`/api/huddles/${body.id}/leave`);
    held.push(body.id);
  }
  const ids: string[] = [];
  let before = '';
  do {
    const { body } = await ana.get(`/api/huddles/history?before=${encodeURIComponent(before)}`);
    ids.push(...body.huddles.map(({ id }: PastHuddle) => id));
    before = body.nextBefore;
  } while (before);
  expect(new Set(ids).size).toBe(ids.length);
  // Her history may hold other huddles besides these, so the check is that none of these is
  // lacking.
  expect(ids).toEqual(expect.arrayContaining(held));
});
