/*
 * Keeps one list of managed relays per sign-in, which its users share.
 */
import type { Relay } from '#/core/records/integrations';
import { callsTo } from '#/core/server/calls';
import { perSignIn } from '#/core/workspace/perSignIn';
import { createShared, type SharedList, useShared } from '#/core/workspace/shared';
import { botCalls } from './api';

const useAll = perSignIn((server, token, workspaceId) =>
  createShared(botCalls(callsTo(server, token, workspaceId)).list),
);

/** The relays that the member manages, GitHub's included for owners. */
export function useRelays(offered = true): SharedList<Relay[]> {
  // Called even when not `offered`, since hooks must run in the same order at each render.
  const all = useAll();
  return useShared(offered ? all : undefined);
}
