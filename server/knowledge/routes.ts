/*
 * Registers the knowledge routes on the router that `needing('knowledge')` returns; a group that
 * was handed `all` instead would go without that condition.
 */
import type { Router } from '../http/router';
import { bioRoutes } from './bios';
import { factRoutes } from './facts';
import { historyRoutes } from './history';
import { overviewRoutes } from './overview';
import { pageRoutes } from './pageRoutes';
import { proposalRoutes } from './proposals';

export function knowledgeRoutes(all: Router): void {
  const routes = all.needing('knowledge');
  overviewRoutes(routes);
  pageRoutes(routes);
  historyRoutes(routes);
  factRoutes(routes);
  proposalRoutes(routes);
  bioRoutes(routes);
}
