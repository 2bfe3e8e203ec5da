import type { IncomingMessage, ServerResponse } from 'node:http';
import type { GithubLink, GithubSettings } from '#/core/records/github';
import type { Member } from '#/core/records/workspace';
import { slug } from '#/core/text/format';
import { ownersOnly } from '../account/access';
import { badRequest, conflict, found } from '../http/refusal';
import type { Router } from '../http/router';
import { randomText } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import type { World } from '../state/world';

export const githubAppOf = perSpace(() => ({
  settings: {} as GithubSettings,
  links: [] as GithubLink[],
  /** Sign-ins under way, by the part of their address that nobody can guess. */
  signIns: new Map<string, { memberId: string; identifyOnly: boolean }>(),
}));

/** The workspace's GitHub App, and whose login is whose. */
export function githubPeopleRoutes(all: Router): void {
  const routes = all.needing('github');
  const connecting = all.needing('github-connect');

  routes.member('GET /api/workspace/github', ({ space }) => githubAppOf(space).settings);
  routes.member('GET /api/workspace/github/links', ({ space }) => githubAppOf(space).links);

  routes.member('PUT /api/me/github', ({ space, me, fields }) => {
    refuseUnconnected(space);
    const login = fields.text('login', 'Which login?').replace(/^@/, '');
    if (!/^[a-z\d](?:-?[a-z\d]){0,38}$/i.test(login)) throw badRequest("That's no GitHub login.");
    link(space, me, { login, status: 'claimed', actsAsSelf: false });
  });

  routes.member('POST /api/workspace/github/links/:login/confirm', (call) => {
    ownersOnly(call);
    const { space, me, params } = call;
    Object.assign(linkWith(space, params.login), { status: 'confirmed', confirmedBy: me.id });
  });

  routes.member('DELETE /api/workspace/github/links/:login', (call) => {
    ownersOnly(call);
    const { login } = linkWith(call.space, call.params.login);
    unlink(call.space, (one) => one.login === login);
  });

  routes.member('DELETE /api/me/github', ({ space, me }) =>
    unlink(space, ({ memberId }) => memberId === me.id),
  );

  connecting.member('POST /api/me/github/sign-in', ({ space, me, fields, request }) => {
    const { settings, signIns } = githubAppOf(space);
    refuseUnconnected(space);
    if (!settings.signIn)
      throw conflict("Connecting isn't ready yet: a workspace owner finishes setting up GitHub.");
    const key = randomText(24);
    signIns.set(key, { memberId: me.id, identifyOnly: fields.flag('identifyOnly') });
    return { url: `http://${request.headers.host}/github-sign-in/${key}` };
  });

  connecting.member('DELETE /api/me/github/act', ({ space, me }) => {
    const mine = githubAppOf(space).links.find(({ memberId }) => memberId === me.id);
    if (mine) mine.actsAsSelf = false;
  });
}

function refuseUnconnected(space: Space): void {
  if (githubAppOf(space).settings.verifiedAt) return;
  throw conflict("GitHub isn't connected to this workspace. A workspace owner connects it.");
}

function linkWith(space: Space, login: string): GithubLink {
  const wanted = login.toLowerCase();
  const known = githubAppOf(space).links.find((one) => one.login.toLowerCase() === wanted);
  return found(known, `@${login} isn't linked any more.`);
}

function unlink(space: Space, which: (link: GithubLink) => boolean): void {
  const app = githubAppOf(space);
  app.links = app.links.filter((one) => !which(one));
}

/** A person has one login, and a login one person. */
function link(space: Space, { id }: Member, fields: Omit<GithubLink, 'memberId'>): void {
  const { links } = githubAppOf(space);
  const taken = links.find(({ login }) => login.toLowerCase() === fields.login.toLowerCase());
  if (taken && taken.memberId !== id) throw conflict(`@${fields.login} is linked to somebody else here.`);
  const at = links.findIndex(({ memberId }) => memberId === id);
  links.splice(at < 0 ? links.length : at, at < 0 ? 0 : 1, { memberId: id, ...fields });
}

/** Stands in for the page on which people let the app know who they are. */
export function serveGithubSignIn(
  world: World,
  path: string,
  request: IncomingMessage,
  response: ServerResponse,
): void {
  const key = path.split('/')[2] ?? '';
  for (const space of world.spaces.values()) {
    const { signIns } = githubAppOf(space);
    const asked = signIns.get(key);
    const member = space.members.get(asked?.memberId ?? '');
    if (!asked || !member) continue;
    const login = slug(member.displayName);
    if (request.method !== 'POST') {
      const ask = asked.identifyOnly ? 'know who you are' : 'know who you are and act as you';
      sendPage(response, 200, `${space.record.name} wants to ${ask}, @${login}.`, '<button>Allow</button>');
      return;
    }
    signIns.delete(key);
    const signedInAt = space.now();
    link(space, member, { login, status: 'confirmed', signedInAt, actsAsSelf: !asked.identifyOnly });
    sendPage(response, 200, `You're connected as @${login}. Close this page to go on.`);
    return;
  }
  sendPage(response, 404, 'This sign-in was used or has run out. Start it again in Wickloft.');
}

function sendPage(response: ServerResponse, status: number, text: string, form = ''): void {
  response.writeHead(status, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' });
  response.end(`<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Sign in with GitHub</title>
<body style="font: 18px/1.5 system-ui; padding: 32px 24px">
<p>${text.replaceAll('<', '&lt;')}</p>
<form method="post">${form}</form>
</body>
</html>`);
}
