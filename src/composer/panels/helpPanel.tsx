/*
 * Shows a searchable list of the commands that the host offers in its present context. The groups
 * are filtered by the query and flattened into one list, in which a plain string is a heading and
 * an object is a command, so a single virtualized list can draw both. Pressing a command runs
 * nothing: it hands its name to the box, to be completed there.
 */
import { Text, View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { type HelpGroup, helpGroups, type MenuRow, usage } from '../slash/commands';
import { CommandIcon } from '../suggestions/commandIcon';
import { MenuHead, MenuItem } from '../suggestions/menuItem';
import type { SlashHost } from '../types';
import { Frame, Rows } from './frame';

interface HelpPanelProps {
  /** Part of a name, as it was typed. */
  query: string;
  host: SlashHost;
  /** Puts a text into the box. */
  onWrite: (text: string) => void;
  onClose: () => void;
}

/** The commands that work here, to start one. */
export function HelpPanel({ query, host, onWrite, onClose }: HelpPanelProps) {
  const styles = useStyles();
  const lines = linesOf(helpGroups(host.commands, host.context), query);
  return (
    <Frame>
      <View style={styles.head}>
        <Text style={styles.title}>Commands here</Text>
        <Button size="sm" variant="ghost" onPress={onClose}>
          Close
        </Button>
      </View>
      {lines.length === 0 && <Hint style={styles.nothing}>No command matches “{query.trim()}”.</Hint>}
      <Rows
        most={280}
        items={lines}
        keyOf={(line) => (typeof line === 'string' ? line : `${line.command.source} ${line.command.name}`)}
        row={(line) =>
          typeof line === 'string' ? <MenuHead>{line}</MenuHead> : <Entry {...line} onWrite={onWrite} />
        }
      />
    </Frame>
  );
}

/**
 * `state` is either true, when the command can be used now, or the text that takes the place of
 * its description while the row is disabled. The space after the name lets the person go on typing
 * arguments.
 */
function Entry({ command, state, onWrite }: MenuRow & Pick<HelpPanelProps, 'onWrite'>) {
  const styles = useStyles();
  return (
    <MenuItem
      lead={<CommandIcon command={command} />}
      title={
        <Text numberOfLines={2} style={styles.usage}>
          {usage(command)}
        </Text>
      }
      sub={state === true ? command.description : state}
      label={`/${command.name}`}
      disabled={state !== true}
      onPress={() => onWrite(`/${command.name} `)}
    />
  );
}

/** The commands that match, with the name of each group above its own. */
function linesOf(groups: HelpGroup[], query: string): (string | MenuRow)[] {
  // One leading slash is dropped, so "/rem" looks for "rem" and finds `remind`. An empty query, or
  // a lone slash, is part of every word and so lists every command.
  const part = query.trim().toLowerCase().replace(/^\//, '');
  return groups.flatMap(({ label, entries }) => {
    // An alias counts as much as the name, and the part may stand anywhere in the word.
    const found = entries.filter(({ command: { name, aliases } }) =>
      [name, ...aliases].some((word) => word.includes(part)),
    );
    // A group without a match gives up its heading too. The panel relies on this: an empty list is
    // its sign to say that nothing matches.
    return found.length > 0 ? [label, ...found] : [];
  });
}

const useStyles = createStyles((c) => ({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { ...type.body, fontWeight: '600', color: c.textStrong },
  nothing: { marginTop: 0 },
  usage: { fontFamily: fonts.mono, fontSize: 13, lineHeight: 18, fontWeight: '600', color: c.textStrong },
}));
