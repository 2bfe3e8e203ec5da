import { useEffect, useState } from 'react';
import { View } from 'react-native';
import type { SearchHit } from '#/core/records/messages';
import { reasonOf } from '#/core/server/reason';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { SearchInput } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { Segmented, type SegmentedOption } from '#/ui/controls/segmented';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { HitRow } from './hitRow';
import { ConversationsFound, MembersFound, useLocalMatches } from './localMatches';
import { recentQueries } from './queries';

type Scope = 'room' | 'all' | 'agents' | 'me';

/** Shorter queries find too much to be of use. */
const SHORTEST = 2;

interface SearchBodyProps {
  initial: string;
  roomId?: string;
}

export function SearchBody({ initial, roomId }: SearchBodyProps) {
  const workspace = useWorkspaceValue(({ state }) => state.workspace.name);
  const [text, setText] = useState(initial);
  const [scope, setScope] = useState<Scope>(roomId ? 'room' : 'all');
  const [recent] = useState(recentQueries);
  const query = text.trim();
  const long = query.length >= SHORTEST;
  const { hits, answered, error } = useHits(long ? query : null, scope, roomId);

  const scopes: SegmentedOption<Scope>[] = [
    ...(roomId ? [['room', 'This room'] as const] : []),
    ['all', 'Everything'],
    ['agents', 'From agents'],
    ['me', 'From me'],
  ];

  return (
    <>
      <SearchInput
        autoFocus
        value={text}
        onChangeText={setText}
        placeholder={`Search ${workspace}`}
        autoCorrect={false}
      />
      <Segmented
        value={scope}
        onChange={setScope}
        options={scopes}
        uneven={scopes.length > 3}
        style={{ marginTop: 12, marginHorizontal: 0 }}
      />
      {error !== undefined && <ErrorLine>{error}</ErrorLine>}
      {long ? (
        hits && <Found text={text} scope={scope} hits={hits} answered={answered === query} />
      ) : (
        <>
          {recent.length > 0 && (
            <>
              <Label>Recent</Label>
              <ActionList>
                {recent.map((item) => (
                  <Action key={item} icon="history" label={item} onPress={() => setText(item)} />
                ))}
              </ActionList>
            </>
          )}
          <Hint>Agents' replies are searchable too, so you can find that comparison table later.</Hint>
        </>
      )}
    </>
  );
}

const PAUSE_MS = 250;

/** Asks the server once the typing pauses. What was found stays until the next answer, and only the newest counts. */
function useHits(query: string | null, scope: Scope, roomId: string | undefined) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const [hits, setHits] = useState<SearchHit[]>();
  const [answered, setAnswered] = useState<string>();
  const [error, setError] = useState<string>();

  useEffect(() => {
    if (query === null) {
      setHits(undefined);
      return;
    }
    let current = true;
    const place = scope === 'room' ? roomId : null;
    const timer = setTimeout(async () => {
      try {
        const found = await api.search(query, place);
        if (!current) return;
        setHits(found);
        setAnswered(query);
        setError(undefined);
      } catch (failure) {
        if (current) setError(reasonOf(failure));
      }
    }, PAUSE_MS);
    return () => {
      current = false;
      clearTimeout(timer);
    };
  }, [api, query, scope, roomId]);

  return { hits, answered, error };
}

interface FoundProps {
  text: string;
  scope: Scope;
  hits: SearchHit[];
  /** Whether the server has answered this very text. */
  answered: boolean;
}

function Found({ text, scope, hits, answered }: FoundProps) {
  const { conversations, members } = useLocalMatches(scope === 'room' ? '' : text);
  const shown = useWorkspaceValue(({ member, me }) =>
    hits.filter(({ message: { authorMemberId } }) => {
      if (scope === 'agents') return member(authorMemberId)?.kind === 'agent';
      return scope !== 'me' || authorMemberId === me.id;
    }),
  );
  if (conversations.length + members.length + shown.length === 0) {
    if (!answered) return null;
    return <Hint style={{ marginTop: 28, textAlign: 'center' }}>Nothing matches “{text.trim()}”.</Hint>;
  }
  return (
    <>
      {conversations.length > 0 && <ConversationsFound conversations={conversations} />}
      {members.length > 0 && <MembersFound members={members} />}
      {shown.length > 0 && (
        <View>
          <Label>{plural(shown.length, 'message')}</Label>
          {shown.map((hit) => (
            <HitRow key={hit.message.id} hit={hit} query={text.trim()} />
          ))}
        </View>
      )}
    </>
  );
}
