/*
 * Loads the tool catalog and the agent's saved choices, then shows the tools by group, the skills
 * and the custom servers. Edits are held by useToolEdits, which lays them over the saved choices;
 * the rows display the result and send their changes back to it. The save footer gets the count of
 * changes with the calls to save or cancel them. After a save, the server's answer replaces the
 * loaded choices through onSaved.
 */
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { AgentToolChoices, ToolCatalog } from '#/core/records/agentSetup';
import { createStyles } from '#/ui/theme';
import { useSaveFooter } from '../saveFooter';
import type { SectionProps } from '../section';
import { Group, Intro, LockedNote, NotYet } from '../sectionKit';
import { useToolsApi } from './api';
import { useToolCatalog } from './catalog';
import { isOn, PAGE_VIEWER } from './choices';
import { CustomServers } from './customServers';
import { LocalNetwork } from './localNetwork';
import { Skills } from './skills';
import { ToolRows } from './toolRows';
import { useToolEdits } from './useToolEdits';

/** What the agent may use beyond its runtime. */
export function ToolsSection({ agent, canEdit }: SectionProps) {
  const styles = useStyles();
  const api = useToolsApi();
  const { value: catalog, error } = useToolCatalog();
  // The rest object is kept for its error, which shows below if the catalog has none of its own.
  const { value: saved, show, ...choices } = useLoaded(agent.id, api.agentTools);
  if (!catalog || !saved) {
    return (
      <View style={styles.waiting}>
        <NotYet error={error ?? choices.error} />
      </View>
    );
  }
  return <Tools agent={agent} canEdit={canEdit} catalog={catalog} saved={saved} onSaved={show} />;
}

interface ToolsProps extends Pick<SectionProps, 'agent' | 'canEdit'> {
  catalog: ToolCatalog;
  saved: AgentToolChoices;
  onSaved: (saved: AgentToolChoices) => void;
}

/**
 * Separate from ToolsSection because useToolEdits needs the loaded catalog and choices, and a hook
 * can't be called after an early return.
 */
function Tools({ agent, canEdit, catalog, saved, onSaved }: ToolsProps) {
  const edits = useToolEdits(agent, catalog, saved, onSaved);
  const { count, saving, save, cancel, change, chooseSkill } = edits;
  // A person who may not edit the agent any more may still have unsaved changes on this phone.
  const { tools: choices, skills } = canEdit ? edits.chosen : saved;
  // The hook has to run on every render, so a viewer who may not edit passes a count of 0 instead
  // of skipping it.
  useSaveFooter({ count: canEdit ? count : 0, saving, save, cancel });

  const { tools, groups } = catalog;
  // Undefined when the catalog has no such tool; the local network row is then left out.
  const pageViewer = tools.find(({ id }) => id === PAGE_VIEWER);
  const row = { agent, canEdit, choices, onChange: change };
  return (
    <>
      <Intro>
        {tools.filter((tool) => isOn(tool, choices)).length} of {tools.length} Wickloft tools on. A note on a
        tool goes into {agent.displayName}'s instructions, under “How to use your tools”.
      </Intro>
      {!canEdit && <LockedNote agent={agent} what="its tools" />}
      {groups
        .map((group) => ({ ...group, tools: tools.filter((tool) => tool.group === group.id) }))
        .filter((group) => group.tools.length > 0)
        .map((group) => (
          <Group key={group.id} title={group.label} sub={group.description}>
            <ToolRows tools={group.tools} {...row} />
            {group.id === 'web' && pageViewer && <LocalNetwork pageViewer={pageViewer} {...row} />}
          </Group>
        ))}
      <Skills agent={agent} canEdit={canEdit} chosen={skills} onChange={chooseSkill} />
      <CustomServers agent={agent} servers={saved.customServers} />
    </>
  );
}

const useStyles = createStyles(() => ({
  waiting: { alignItems: 'center', marginTop: 32, marginHorizontal: 18 },
}));
