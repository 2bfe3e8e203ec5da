import { profileRoutes } from './account/profile';
import { signInRoutes } from './account/signIn';
import { workspaceRoutes } from './account/workspaces';
import { conversationRoutes } from './conversations/routes';
import { Router } from './http/router';
import { messageRoutes } from './messages/routes';

/** Everything that adds calls to the server. A new subsystem is a folder of its own and one line here. */
const SUBSYSTEMS: ((routes: Router) => void)[] = [
  signInRoutes,
  profileRoutes,
  workspaceRoutes,
  conversationRoutes,
  messageRoutes,
];

export function allRoutes(): Router {
  const routes = new Router();
  for (const register of SUBSYSTEMS) register(routes);
  return routes;
}
