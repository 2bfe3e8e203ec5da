/*
 * Keeps the list of phones on each person's record, identified by the token that the phone sends.
 * Registering replaces an earlier entry, while changing preferences and testing need one that
 * exists.
 */
import type { PushDevice, PushPrefs } from '#/core/records/account';
import type { Fields } from '../http/fields';
import { found } from '../http/refusal';
import type { Router } from '../http/router';
import type { Person } from '../state/people';

const KINDS = ['messages', 'approvals', 'agents', 'todos', 'preview'] as const;

/**
 * The phones that a person wants notifications on. They are only kept: no notification leaves this
 * machine.
 */
export function deviceRoutes(routes: Router): void {
  routes.person('POST /api/push/devices', ({ world, person, fields }) => {
    const token = fields.text('token');
    // Put together before the old entry is forgotten, so a field that is refused leaves the
    // earlier registration in place.
    const device: PushDevice = {
      token,
      platform: fields.oneOf('platform', ['android']),
      name: fields.text('name').slice(0, 80),
      prefs: prefsFrom(fields),
    };
    // A phone belongs to whoever registered it last.
    world.people.forgetDevice(token);
    person.devices.push(device);
  });

  routes.person('PATCH /api/push/devices', ({ person, fields }) => {
    const device = deviceOf(person, fields);
    device.prefs = prefsFrom(fields, device.prefs);
  });

  // A token that isn't there is no error, so a phone may sign off twice.
  routes.person('DELETE /api/push/devices', ({ person, fields }) => {
    const token = fields.text('token');
    person.devices = person.devices.filter((device) => device.token !== token);
  });

  // Answers only whether this phone is registered.
  routes.person('POST /api/push/test', ({ person, fields }) => {
    deviceOf(person, fields);
  });
}

function deviceOf(person: Person, fields: Fields): PushDevice {
  const token = fields.text('token');
  return found(
    person.devices.find((device) => device.token === token),
    "This phone isn't registered for notifications.",
  );
}

/** What isn't sent stays as it was. */
function prefsFrom(fields: Fields, before?: PushPrefs): PushPrefs {
  const prefs = fields.record('prefs');
  // What was sent comes first, then what was kept, then on. Registering with only approvals: false
  // leaves the other four on; a later preview: false keeps approvals off. Kinds outside KINDS are
  // dropped.
  const on = (kind: (typeof KINDS)[number]) =>
    prefs?.has(kind) ? prefs.flag(kind) : (before?.[kind] ?? true);
  return Object.fromEntries(KINDS.map((kind) => [kind, on(kind)])) as unknown as PushPrefs;
}
