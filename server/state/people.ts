import { createHash, createHmac, randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import type { PushDevice } from '#/core/records/account';
import type { MemberStatus } from '#/core/records/workspace';
import { newId, randomText } from './ids';

/** Somebody with an account on this server. In each workspace they are a member of their own. */
export interface Person {
  id: string;
  name: string;
  email: string;
  status: MemberStatus | null;
  devices: PushDevice[];
  password: { salt: string; hash: Buffer };
  /** Signs this person's tokens. */
  key: string;
}

/**
 * Accounts and their sign-ins. A token carries its own proof, so that people stay signed in to the
 * demo team while the server restarts behind a code change.
 */
export class People {
  private readonly byId = new Map<string, Person>();
  private readonly revoked = new Set<string>();

  /** `id` is given for people who exist from the start; their tokens outlive a restart. */
  add(fields: { id?: string; name: string; email: string; password: string }): Person {
    const { name, email, password } = fields;
    const person: Person = {
      id: fields.id ?? newId('user'),
      name,
      email: email.toLowerCase(),
      status: null,
      devices: [],
      password: hashed(password),
      key: fields.id ? createHash('sha256').update(`${fields.id} ${password}`).digest('hex') : randomText(32),
    };
    this.byId.set(person.id, person);
    return person;
  }

  get(id: string): Person | undefined {
    return this.byId.get(id);
  }

  byEmail(email: string): Person | undefined {
    const wanted = email.trim().toLowerCase();
    return [...this.byId.values()].find((person) => person.email === wanted);
  }

  withPassword(email: string, password: string): Person | undefined {
    const person = this.byEmail(email);
    if (!person) return undefined;
    const { salt, hash } = person.password;
    return timingSafeEqual(hash, derive(password, salt)) ? person : undefined;
  }

  forgetDevice(token: string): void {
    for (const person of this.byId.values()) {
      person.devices = person.devices.filter((device) => device.token !== token);
    }
  }

  newToken(person: Person): string {
    const nonce = randomText(12);
    return `${person.id}.${nonce}.${signature(person, nonce)}`;
  }

  byToken(token: string): Person | undefined {
    const [id = '', nonce = '', proof = ''] = token.split('.');
    const person = this.byId.get(id);
    if (!person || this.revoked.has(token)) return undefined;
    const expected = Buffer.from(signature(person, nonce));
    const given = Buffer.from(proof);
    return given.length === expected.length && timingSafeEqual(given, expected) ? person : undefined;
  }

  revoke(token: string): void {
    this.revoked.add(token);
  }

  /** Ends every sign-in of one person; the next one works again. */
  revokeAll(person: Person): void {
    person.key = randomText(32);
  }
}

function signature(person: Person, nonce: string): string {
  return createHmac('sha256', person.key).update(`${person.id}.${nonce}`).digest('base64url');
}

/** Everyone in the demo team has one password; working it out once keeps a reset quick. */
const known = new Map<string, Person['password']>();

function hashed(password: string): Person['password'] {
  const before = known.get(password);
  if (before) return before;
  const salt = randomBytes(16).toString('hex');
  const made = { salt, hash: derive(password, salt) };
  known.set(password, made);
  return made;
}

function derive(password: string, salt: string): Buffer {
  return scryptSync(password, salt, 32);
}
