/*
 * Draws the search field, the choice of scope and whatever the text leads to. A text that is long
 * enough goes through useHits to the server, and Found joins the answer with the matches the phone
 * has itself; a shorter one shows the recent queries instead. The scope works on both sides of the
 * request: it shapes what is asked, and Found filters the hits by it once more. Results of an
 * earlier request may still be on screen, so useHits also tells whether they answer the present
 * text.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { SearchHit } from '#/core/records/messages';
import { plural } from '#/core/text/format';
import { useTypedText } from '#/core/typedText';
import { useWorkspaceValue } from '#/core/workspace/context';
import { SearchInput } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { Segmented, type SegmentedOption } from '#/ui/controls/segmented';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { HitRow } from './hitRow';
import { ConversationsFound, MembersFound, useLocalMatches } from './localMatches';
import { queryFrom, recentQueries } from './queries';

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
  // The room scope needs a room: without one it is neither the first choice nor among the options.
  const [scope, setScope] = useState<Scope>(roomId ? 'room' : 'all');
  // The function itself is passed, so React calls it on the first render and the list stays the
  // same while this is mounted.
  const [recent] = useState(recentQueries);
  const query = text.trim();
  const long = query.length >= SHORTEST;
  // A text that is too short is passed as empty, which makes no request. The hook still has to be
  // called on every render.
  const { hits, answered, error } = useHits(long ? query : '', scope, roomId);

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
        hits && <Found text={text} scope={scope} hits={hits} answered={answered} />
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

/**
 * What the server finds in a room or everywhere; the last results stay until the next answer. The server
 * sends only the newest that it finds, and they may all be by others: "From me" asks for the person's own.
 */
function useHits(query: string, scope: Scope, room: string | undefined) {
  // The handle is needed to turn "ferry" into "from:ana ferry" when the scope is "me".
  const { api, handle } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    handle: workspace.me.handle,
  }));
  const asked = useTypedText(query);
  // The request is null while there is nothing to ask. The room is sent in the room scope alone,
  // even if the sheet was opened from a room.
  const { value, current, error } = useLoaded(
    asked
      ? {
          query: scope === 'me' ? queryFrom(handle, asked) : asked,
          roomId: scope === 'room' ? room : undefined,
        }
      : null,
    (request) => api.search(request.query, request.roomId),
    { keep: true },
  );
  // The asked text can differ from the one in the field, and a kept value can belong to an earlier
  // request. Both have to agree before an empty result means that nothing was found.
  return { hits: value, answered: current && asked === query, error };
}

interface FoundProps {
  text: string;
  scope: Scope;
  hits: SearchHit[];
  /** Whether the server has answered this very text. */
  answered: boolean;
}

/**
 * In a room the local matches are switched off with an empty text, because the hook can't be
 * skipped.
 */
function Found({ text, scope, hits, answered }: FoundProps) {
  const { conversations, members } = useLocalMatches(scope === 'room' ? '' : text);
  const shown = useWorkspaceValue(({ member, me }) =>
    hits.filter(({ message: { authorMemberId } }) => {
      // The server isn't told of this scope. An author the workspace doesn't know is left out.
      if (scope === 'agents') return member(authorMemberId)?.kind === 'agent';
      return scope !== 'me' || authorMemberId === me.id;
    }),
  );
  if (conversations.length + members.length + shown.length === 0) {
    // Until the answer comes, an empty result is not yet a fact, so nothing is said.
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
