/*
 * Seeds the whole demo at six awkward moments and checks its times: messages in order and within
 * waking hours, tasks with a history that runs forward, and nothing later than now.
 */
import { Sockets } from '../events/sockets';
import { Clock } from '../state/clock';
import { World } from '../state/world';
import { tasksIn } from '../work/tasks';
import { seedWorld } from './seed';

/**
 * The moments carry no time zone and are read as local time, which matches the local hours checked
 * below.
 */
function seededAt(moment: string): World {
  const clock = new Clock();
  clock.set(new Date(moment).getTime());
  const sockets = new Sockets({ authenticate: () => null, typing: () => {} });
  const world = new World({ clock, sockets, origin: () => 'http://localhost', quick: true });
  seedWorld(world);
  return world;
}

test.each([
  ['in the morning', '2027-03-10T08:00'],
  ['at nine on a Monday', '2027-03-08T09:00'],
  ['at noon', '2027-03-10T13:00'],
  ['late in the evening', '2027-03-10T23:30'],
  ['after midnight', '2027-03-11T00:20'],
  ['on a Sunday', '2027-03-14T15:00'],
])('started %s, the demo tells of working hours, in order and of nothing to come', (_, moment) => {
  const world = seededAt(moment);
  const now = new Date(moment).getTime();
  for (const { conversations } of world.spaces.values()) {
    for (const { record, messages } of conversations.values()) {
      const times = messages.map(({ createdAt }) => createdAt);
      // Equal only if the times are sorted and no two are the same. The id stands on both sides so
      // that a failure names the room.
      expect({ in: record.id, times }).toEqual({ in: record.id, times: [...new Set(times)].sort() });
      // A conversation without messages gives NaN here and fails.
      expect(Date.parse(times.at(-1) ?? '')).toBeLessThanOrEqual(now);
      const hours = new Set(times.map((time) => new Date(time).getHours()));
      for (const hour of [0, 1, 2, 3, 4, 5, 23]) expect(hours).not.toContain(hour);
    }
  }
  for (const space of world.spaces.values()) {
    for (const { record, events, papers } of tasksIn(space).values()) {
      const { id, source, createdAt, blocked, completedAt } = record;
      const later = [...events, ...papers.evidence].map((one) => one.createdAt);
      const news = [blocked?.at, completedAt, ...later].flatMap((time) => time ?? []).sort();
      const asked = space.messages.get(source?.messageId ?? '')?.createdAt;
      // Puts the message that asked for the task first and now last. Equal times are allowed here,
      // unlike among messages.
      const times = [asked ?? createdAt, createdAt, ...news, space.now()];
      expect({ task: id, times }).toEqual({ task: id, times: [...times].sort() });
    }
  }
  world.stop();
});
