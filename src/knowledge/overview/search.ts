import { useLoaded } from '#/core/loaded';
import { useTypedText } from '#/core/typedText';
import { useKnowledgeApi } from '../knowledge';

/** Shorter texts find too much to be of use. */
const SHORTEST = 2;

/** What the server finds for a text. It stays until the next answer, or until there is too little to look for. */
export function useKnowledgeSearch(typed: string) {
  const api = useKnowledgeApi();
  const text = typed.trim().length < SHORTEST ? '' : typed.trim();
  const asked = useTypedText(text);
  const { value, current, error } = useLoaded(asked || null, (query) => api.search(query), { keep: true });
  return {
    /** Absent until the first answer. */
    hits: value?.results,
    /** Whether the server has answered this very text. */
    answered: current && asked === text,
    error,
  };
}
