/*
 * Draws one person as a row of the members list, with a second button for owners. The row is given
 * only an id and reads the person, the agent count and whether it is the reader's own from the
 * workspace, so the list needn't pass new data when a person changes. A press on the row opens
 * that person's screen, while the extra button hands the whole `Member` to `onMore`.
 */
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { formatDay, plural } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { IconButton } from '#/ui/controls/button';
import { Row } from '#/ui/controls/lists';
import { PersonFace } from '#/ui/faces';
import { openScreen } from '#/ui/navigation';
import { RowName } from '#/ui/rowName';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { agentsOwned } from './people';

interface PersonRowProps {
  id: string;
  divider: boolean;
  /** Whether an owner reads it. */
  byOwner: boolean;
  onMore: (person: Member) => void;
}

export function PersonRow({ id, divider, byOwner, onMore }: PersonRowProps) {
  const styles = useStyles();
  const today = useToday();
  const person = useWorkspaceValue(({ member }) => member(id));
  // Marks the reader's name with "· you" and keeps the extra button off their own row, so owners
  // can't open the owner's actions on themselves from here.
  const own = useWorkspaceValue(({ me }) => me.id === id);
  const agents = useWorkspaceValue((workspace) => agentsOwned(workspace.agents).get(id) ?? 0);
  // Comes after the last hook, because hooks must run in the same order on every render. An id
  // that no longer has a member draws nothing.
  if (!person) return null;

  // Owners see the title and the email, others the title alone. With neither, the handle is shown,
  // so the first line isn't left empty.
  const { displayName, handle, title, email, role, joinedAt } = person;
  const joined = formatDay(joinedAt, today);
  return (
    <View style={styles.row}>
      <View style={styles.person}>
        <Row
          divider={divider}
          lead={<PersonFace member={person} />}
          name={<RowName name={displayName}>{own && <Text style={styles.own}>· you</Text>}</RowName>}
          sub={
            <View style={styles.lines}>
              <Text numberOfLines={1} style={styles.about}>
                {[title, byOwner && email].filter(Boolean).join(' · ') || `@${handle}`}
              </Text>
              <Text style={styles.meta}>
                {[
                  role === 'owner' ? 'Owner' : 'Member',
                  joined && `joined ${joined}`,
                  agents > 0 && plural(agents, 'agent'),
                ]
                  .filter(Boolean)
                  .join(' · ')}
              </Text>
            </View>
          }
          onPress={() => openScreen(`/person/${id}`)}
        />
      </View>
      {byOwner && !own && (
        <View style={styles.more}>
          <IconButton icon="ellipsis" label={`More for ${displayName}`} onPress={() => onMore(person)} />
        </View>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: 6 },
  person: { flex: 1 },
  // This button lies over the row's own edge, which leaves more room for the words.
  more: { marginLeft: -14 },
  own: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 20, color: c.textFaint },
  lines: { flex: 1, gap: 2 },
  about: { ...type.small, color: c.textMuted },
  meta: { ...type.meta, color: c.textFaint },
}));
