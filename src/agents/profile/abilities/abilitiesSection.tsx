/*
 * Shows an agent's abilities, as a form to those who can edit it and as plain rows to others. Both
 * need the catalog for their labels, so a notice takes their place until it has loaded. The
 * summary on top is worded from the draft and changes along with unsaved choices, while the plain
 * rows are read from the saved settings.
 */
import { Text, View } from 'react-native';
import type { CapabilityCatalog } from '#/core/records/agents';
import { Action, ActionList } from '#/ui/controls/lists';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { accessLabel } from '../../vocabulary/access';
import { capabilitySummary } from '../../vocabulary/templates';
import { savedSettings } from '../draft';
import { useOwnerName } from '../owner';
import type { SectionProps } from '../section';
import { Detail, Group, LockedNote, NotYet, ValueRows } from '../sectionKit';
import { AbilitiesEditor } from './abilitiesEditor';
import { useCapabilityCatalog } from './catalog';

/** What the agent may do on its computer. */
export function AbilitiesSection({ agent, canEdit, draft }: SectionProps) {
  const styles = useStyles();
  const { value: catalog, error } = useCapabilityCatalog();
  // The catalog decides and not the error, so one that is there is shown even if an error is set
  // as well.
  if (!catalog) {
    return (
      <View style={styles.waiting}>
        <NotYet error={error} />
      </View>
    );
  }
  const { values } = draft;
  return (
    <>
      <Text style={styles.summary}>
        {capabilitySummary(catalog, agent.displayName, values, values.permissionMode)}
      </Text>
      {canEdit ? (
        <AbilitiesEditor agent={agent} draft={draft} catalog={catalog} />
      ) : (
        <Reader agent={agent} catalog={catalog} />
      )}
    </>
  );
}

function Reader({ agent, catalog }: Pick<SectionProps, 'agent'> & { catalog: CapabilityCatalog }) {
  const owner = useOwnerName(agent);
  // A template that the catalog doesn't have is shown as 'Custom' below.
  const { template, accessLevel, web, permissionMode, commandGroups } = savedSettings(agent);
  // Full access overrides two other settings here: no command groups are listed, since it runs any
  // command anyway, and the permission row says 'Denied' even when the mode is ask.
  const full = accessLevel === 'full';
  // Filtering the catalog and not the chosen ids keeps the catalog's order, and leaves out ids
  // that it doesn't know.
  const groups = full ? [] : catalog.groups.filter(({ id }) => commandGroups.includes(id));
  return (
    <>
      <LockedNote agent={agent} />
      <Group title="Access">
        <ValueRows
          rows={[
            ['Starts from', catalog.templates.find(({ id }) => id === template)?.label ?? 'Custom'],
            ['Files', accessLabel(accessLevel)],
            ['The web', web ? 'On' : 'Off'],
            ['When it needs permission', permissionMode === 'ask' && !full ? `Asks ${owner}` : 'Denied'],
          ]}
        />
      </Group>
      {groups.length > 0 && (
        <Group title="Commands it runs without asking">
          <ActionList>
            {groups.map(({ id, label, description }) => (
              <Action key={id} label={label} sub={<Detail>{description}</Detail>} />
            ))}
          </ActionList>
        </Group>
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  waiting: { alignItems: 'center', marginTop: 32, marginHorizontal: 18 },
  summary: { ...type.bodyLg, marginTop: 20, marginHorizontal: 18, color: c.textBody },
}));
