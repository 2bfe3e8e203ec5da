import type { IncomingMessage, ServerResponse } from 'node:http';

/**
 * With live reload the app comes from another port than the server. Pages of this machine may call it,
 * nobody else's. Gives true when the request was a preflight, which is answered with that.
 */
export function allowLocalPages(request: IncomingMessage, response: ServerResponse): boolean {
  const { origin } = request.headers;
  // In a browser an app's page has no origin. What it may read is up to the token that it was given.
  const isAppPage = origin === 'null' && request.url?.startsWith('/api/app-records/');
  if (isAppPage || /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/.test(origin ?? '')) {
    response.setHeader('Access-Control-Allow-Origin', origin ?? '');
    response.setHeader('Vary', 'Origin');
    response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, PATCH, DELETE');
    response.setHeader(
      'Access-Control-Allow-Headers',
      'Authorization, Content-Type, X-Workspace-Id, X-Wickloft-Understands',
    );
    response.setHeader('Access-Control-Max-Age', '600');
  }
  if (request.method !== 'OPTIONS') return false;
  response.writeHead(204).end();
  return true;
}
