import { createContext, type ReactNode, use, useEffect, useState } from 'react';
import { useLoaded } from '#/core/loaded';
import type { GrantScope, OwnerAsk } from '#/core/records/inbox';
import { serverHas } from '#/core/server/features';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { type AccessSelection, waitingOnMe } from './accessRules';
import { type AskDecision, createOwnerAsksApi, type OwnerAsksApi } from './ownerAsksApi';

/** What agents ask people on behalf of others. What a call answers shows here at once; a refused one fails. */
export interface OwnerAsks {
  api: OwnerAsksApi;
  /** Empty on a server without them. */
  asks: OwnerAsk[];
  /** The asks that this person can settle now. */
  waiting: OwnerAsk[];
  /** The ask whose sheet is open. It's kept outside its message's row, which the list may take away. */
  answering: string | undefined;
  openAnswer(this: void, askId: string | undefined): void;
  /** Never fails: what is there stays. */
  reload(this: void): Promise<void>;
  decide(this: void, askId: string, decision: AskDecision): Promise<OwnerAsk>;
  /** The person for whom the agent works has the question sent, or drops it. */
  confirm(this: void, askId: string, send: boolean): Promise<OwnerAsk>;
  cancel(this: void, askId: string): Promise<OwnerAsk>;
}

/** What a person has chosen and typed of an answer. */
export interface BegunAnswer {
  mode: AskDecision['action'];
  selection: AccessSelection;
  scope: GrantScope;
  text: string;
}

const none: OwnerAsk[] = [];

/** The last answer for each person and workspace, for when they come back to it. */
const kept = new Map<string, OwnerAsk[]>();

const OwnerAsksContext = createContext<OwnerAsks | null>(null);

export function useOwnerAsks(): OwnerAsks {
  const asks = use(OwnerAsksContext);
  if (!asks) throw new Error('useOwnerAsks needs an OwnerAsksProvider.');
  return asks;
}

/** Keeps the asks of the workspace for everything below it. */
export function OwnerAsksProvider({ children }: { children: ReactNode }) {
  const workspace = useWorkspaceNow();
  const offered = useWorkspaceValue((now) => serverHas(now, 'owner-access'));
  const [{ api, place }] = useState(() => {
    const { account, state, me } = workspace();
    const { id } = state.workspace;
    return {
      api: createOwnerAsksApi(account.server, account.token, id),
      place: `${account.server}|${id}|${me.id}`,
    };
  });
  const [answering, openAnswer] = useState<string>();
  const { value, reload, change } = useLoaded(offered ? place : null, api.list);

  useEffect(() => {
    if (value) kept.set(place, value);
  }, [place, value]);
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type === 'permissions.changed') reload();
      }),
    [reload],
  );

  const asks = offered ? (value ?? kept.get(place) ?? none) : none;
  const show = async (call: Promise<OwnerAsk>) => {
    const ask = await call;
    change((now) => withAsk(now, ask));
    return ask;
  };
  return (
    <OwnerAsksContext
      value={{
        api,
        asks,
        waiting: asks.filter(waitingOnMe),
        answering,
        openAnswer,
        reload,
        decide: (askId, decision) => show(api.decide(askId, decision)),
        confirm: (askId, send) => show(api.confirm(askId, send)),
        cancel: (askId) => show(api.cancel(askId)),
      }}
    >
      {children}
    </OwnerAsksContext>
  );
}

/** The ask in the place where it was, or first when it is new. */
function withAsk(asks: OwnerAsk[], ask: OwnerAsk): OwnerAsk[] {
  const known = asks.some(({ id }) => id === ask.id);
  return known ? asks.map((other) => (other.id === ask.id ? ask : other)) : [ask, ...asks];
}
