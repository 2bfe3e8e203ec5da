/*
 * Draws the card for an app's version: a draft to look at, a request to publish, or word that a
 * version is live. What it says comes from the message, while useApp tells whether this member can
 * open and manage the app. From both, VersionCard works out the sub line, the standing and whether
 * the member decides. The buttons in Ways appear only once the app is found in the member's list.
 */
import { Text, View } from 'react-native';
import { Markdown } from '#/content/markdown/markdown';
import type { MessageAppCard, MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { Icon, type IconName } from '#/ui/icon';
import { inOrder } from '#/ui/inOrder';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useApp } from '../apps';
import { authorOf } from './author';
import { AppFrame, type Standing } from './frame';
import { Ways } from './ways';

interface VersionCardProps {
  message: MessageRecord;
  app: MessageAppCard;
}

/** An agent shows its draft, asks to publish it, or tells that a version is live. */
export function VersionCard({ message, app }: VersionCardProps) {
  const { app: known, gone, error, refresh } = useApp(app.appId);
  const author = useWorkspaceValue((workspace) => authorOf(workspace, message));
  const { card, number } = app;
  const asks = card === 'publish_request';
  const open = asks && app.status === 'open';
  // The right to decide comes from the list, not the message. Until the app is found there, an
  // open request shows as waiting but offers no decision.
  const mine = open && known?.canManage === true;

  let sub = 'A preview of the draft';
  if (asks) sub = `${author} asks to publish a new version`;
  else if (card === 'published') sub = `v${number} is live`;

  // Below the outcome there are three cases: a found app gets its buttons, an app that is gone or
  // whose list failed to load gets a hint, and anything else is still loading and gets the
  // spinner. A load error takes precedence over the words for a missing app.
  return (
    <AppFrame app={app} sub={sub} standing={asks ? standingOf(app) : undefined} mine={mine}>
      <Note text={app.note} />
      {open && <Hosts hosts={app.externalHosts ?? []} />}
      <Outcome message={message} app={app} />
      {known ? (
        <Ways message={message} app={app} mine={mine} refresh={refresh} />
      ) : gone || error !== undefined ? (
        <Hint style={{ marginTop: 0, marginHorizontal: 0 }}>{error ?? "You can't open this app."}</Hint>
      ) : (
        <Spinner size={14} />
      )}
    </AppFrame>
  );
}

/**
 * Used for publish requests alone. A request published with number 3 reads "Published as v3".
 */
function standingOf({ status, number }: MessageAppCard): Standing {
  switch (status) {
    case 'open':
      return ['waiting', 'Waiting'];
    case 'published':
      return ['live', `Published as v${number}`];
    case 'declined':
      return ['quiet', 'Declined'];
    default:
      return ['quiet', 'Replaced'];
  }
}

/** What is new, and below it each change to the data. */
function Note({ text }: { text: string | null | undefined }) {
  // Blank lines are dropped before the split, so "New chart", an empty line and "Adds a table"
  // give one piece of news and one data line. An empty or absent note gives neither.
  const [news, ...data] = (text ?? '').split('\n').filter((line) => line.trim());
  return (
    <>
      {news && <Markdown text={news} size="small" />}
      {inOrder(data, (line) => (
        <Line icon="database" words={line} />
      ))}
    </>
  );
}

function Hosts({ hosts }: { hosts: string[] }) {
  const { c } = useTheme();
  const styles = useStyles();
  if (hosts.length === 0) return null;
  return (
    <View style={styles.hosts}>
      <Icon name="shield-alert" size={14} color={c.warningText} style={styles.sign} />
      <Text style={styles.words}>
        {`Its code mentions ${hosts.join(', ')}. Apps can't reach other sites unless someone here allows it in the app's settings.`}
      </Text>
    </View>
  );
}

/** Who decided, and where the app is by now. */
function Outcome({ message, app }: VersionCardProps) {
  const { card, status, decidedBy, movedTo } = app;
  // A hook has to run on every render, so the name is looked up even when nobody has decided; it
  // is shown only beside a check of `decidedBy`.
  const decider = useWorkspaceValue(({ displayName }) => displayName(decidedBy));
  const decided = card === 'publish_request' && status !== 'open';
  // When the author of the message is also the one who decided, nobody else approved the version,
  // and the line is left out.
  const approved = card === 'published' && decidedBy !== message.authorMemberId;
  return (
    <>
      {decidedBy && decided && (
        <Line words={`${status === 'published' ? 'Published' : 'Declined'} by ${decider}`} />
      )}
      {decidedBy && approved && <Line words={`Approved by ${decider}`} />}
      {movedTo && <Line icon="arrow-right" words={`Moved to ${movedTo.label}`} />}
    </>
  );
}

function Line({ icon, words }: { icon?: IconName; words: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.line}>
      {icon && <Icon name={icon} size={12} color={c.textFaint} style={styles.sign} />}
      <Text style={styles.words}>{words}</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', gap: 7 },
  sign: { marginTop: 3 },
  words: { ...type.small, flex: 1, minWidth: 0, color: c.textMuted },
  hosts: {
    flexDirection: 'row',
    gap: 8,
    padding: 10,
    borderRadius: 10,
    backgroundColor: c.surfaceSunken,
  },
}));
