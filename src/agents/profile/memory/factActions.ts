import type { Loaded } from '#/core/loaded';
import type { MemoryFact } from '#/core/records/agents';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import type { Agent } from '../draft';

/** What people do with a fact that the agent remembers. Each fails as its call does. */
export function useFactActions(
  { id: agentId, displayName }: Agent,
  { change, reload }: Loaded<MemoryFact[]>,
) {
  const toast = useToast();
  const api = useWorkspaceValue((workspace) => workspace.api);

  const remove = (factId: string) => change((facts) => facts.filter(({ id }) => id !== factId));
  const replace = (answer: MemoryFact) =>
    change((facts) => facts.map((fact) => (fact.id === answer.id ? answer : fact)));
  const bringBack = (fact: MemoryFact) =>
    change((facts) => [fact, ...facts.filter(({ id }) => id !== fact.id)].sort(newestFirst));

  /** To the server this is a new fact, and only a fact that exists can be given an end. */
  const rememberAgain = async ({ content, createdAt, scope, roomId, expiresAt }: MemoryFact) => {
    const fact = await api.remember(agentId, content, { createdAt, scope, roomId });
    bringBack(fact);
    if (expiresAt) replace(await api.reviewMemory(agentId, fact.id, { expiresAt }));
  };

  return {
    forget: async (fact: MemoryFact) => {
      remove(fact.id);
      const { memory } = await api.forget(agentId, fact.id).catch((error) => {
        bringBack(fact);
        // Somebody else may have had it forgotten already.
        reload();
        throw error;
      });
      // A list that was loaded meanwhile may still have it.
      remove(fact.id);
      const undo = () => rememberAgain({ ...fact, ...memory }).catch((error) => toast.fail(error));
      toast.show(`${displayName} forgot 1 fact`, { action: { label: 'Undo', onPress: undo } });
    },

    review: async (factId: string, review: Parameters<typeof api.reviewMemory>[2]) => {
      replace(await api.reviewMemory(agentId, factId, review));
      toast.show(outcomeOf(review));
    },

    share: async (factId: string, shared: boolean) => {
      replace(await api.scopeMemory(agentId, factId, shared ? 'workspace' : 'owner'));
      toast.show(shared ? "Shared with everyone's runs of it" : 'Back to you alone');
    },
  };
}

export type FactActions = ReturnType<typeof useFactActions>;

const newestFirst = (a: MemoryFact, b: MemoryFact) =>
  Number(a.createdAt < b.createdAt) - Number(a.createdAt > b.createdAt);

function outcomeOf({ content, expiresAt }: Partial<MemoryFact>): string {
  if (content !== undefined) return 'Corrected. Sessions that saw the old fact start fresh.';
  if (expiresAt === undefined) return 'Kept';
  return expiresAt === null ? "It doesn't expire" : 'It expires then';
}
