/*
 * Creates accounts, signs people in with email and password, and signs them out. Signup and login
 * both answer with a new token and what meIn tells about the person. Login opens the first
 * workspace that spacesOf gives, while signup passes none.
 */
import { badRequest, conflict, Refusal } from '../http/refusal';
import type { Router } from '../http/router';
import { VERSION } from '../state/features';
import { meIn, spacesOf } from './me';

export function signInRoutes(routes: Router): void {
  routes.open('GET /api/server', () => ({ name: 'Wickloft', version: VERSION.new }));

  routes.open('POST /api/auth/signup', ({ world, fields }) => {
    const name = fields.text('name', 'Tell us your name.').slice(0, 80);
    const email = fields.text('email', 'An email is needed.');
    const password = fields.optionalText('password') ?? '';
    if (!/^[^\s@]+@[^\s@]+$/.test(email)) throw badRequest("That doesn't look like an email address.");
    if (password.length < 8) throw badRequest('The password needs 8 characters or more.');
    // Has to come before the account is added, or two people could share one email.
    if (world.people.byEmail(email)) throw conflict('There is an account with that email. Sign in instead.');
    const person = world.people.add({ name, email, password });
    return { token: world.people.newToken(person), me: meIn(world, person, undefined) };
  });

  routes.open('POST /api/auth/login', ({ world, fields }) => {
    const email = fields.optionalText('email') ?? '';
    const person = world.people.withPassword(email, fields.optionalText('password') ?? '');
    // One message for an unknown email and a wrong password, so the answer doesn't tell which it
    // was.
    if (!person) throw new Refusal(401, "That email and password don't match.");
    const [space] = spacesOf(world, person);
    return { token: world.people.newToken(person), me: meIn(world, person, space) };
  });

  routes.person('POST /api/auth/logout', ({ world, token }) => {
    world.people.revoke(token);
    // Compares tokens, not people: sockets that the same person opened with another token stay.
    world.sockets.drop((seated) => seated?.token === token);
  });
}
