import { Fragment } from 'react';
import { Text, View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { type HelpGroup, helpGroups, usage } from '../slash/commands';
import { CommandIcon } from '../suggestions/commandIcon';
import { MenuHead, MenuItem } from '../suggestions/menuItem';
import type { SlashHost } from '../types';
import { Frame, Scrolling } from './frame';

interface HelpPanelProps {
  /** Part of a name, as it was typed. */
  query: string;
  host: SlashHost;
  onUse: (command: string) => void;
  onClose: () => void;
}

/** The commands that work here, to start one. */
export function HelpPanel({ query, host, onUse, onClose }: HelpPanelProps) {
  const styles = useStyles();
  const groups = matching(helpGroups(host.commands, host.context), query);
  return (
    <Frame>
      <View style={styles.head}>
        <Text style={styles.title}>Commands here</Text>
        <Button size="sm" variant="ghost" onPress={onClose}>
          Close
        </Button>
      </View>
      {groups.length === 0 && <Hint style={styles.nothing}>No command matches “{query.trim()}”.</Hint>}
      <Scrolling most={280} wide>
        {groups.map(({ group, label, entries }) => (
          <Fragment key={group}>
            <MenuHead>{label}</MenuHead>
            {entries.map(({ command, state }) => (
              <MenuItem
                key={`${command.source} ${command.name}`}
                lead={<CommandIcon command={command} />}
                title={
                  <Text numberOfLines={2} style={styles.usage}>
                    {usage(command)}
                  </Text>
                }
                sub={state === true ? command.description : state}
                label={`/${command.name}`}
                disabled={state !== true}
                onPress={() => onUse(command.name)}
              />
            ))}
          </Fragment>
        ))}
      </Scrolling>
    </Frame>
  );
}

function matching(groups: HelpGroup[], query: string): HelpGroup[] {
  const part = query.trim().toLowerCase().replace(/^\//, '');
  return groups
    .map((group) => ({
      ...group,
      entries: group.entries.filter(({ command: { name, aliases } }) =>
        [name, ...aliases].some((word) => word.includes(part)),
      ),
    }))
    .filter(({ entries }) => entries.length > 0);
}

const useStyles = createStyles((c) => ({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { ...type.body, fontWeight: '600', color: c.textStrong },
  nothing: { marginTop: 0 },
  usage: { fontFamily: fonts.mono, fontSize: 13, lineHeight: 18, fontWeight: '600', color: c.textStrong },
}));
