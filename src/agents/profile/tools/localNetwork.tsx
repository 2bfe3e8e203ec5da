/*
 * Renders one checkbox row that decides whether the page viewer tool may open pages on the local
 * network. The tick is read from the choices passed in, and a press goes back through onChange, so
 * the row keeps no state.
 */
import { View } from 'react-native';
import type { AgentTool, ToolChoice } from '#/core/records/agentSetup';
import { savedSettings } from '../draft';
import { useOwnerName } from '../owner';
import type { SectionProps } from '../section';
import { CheckRows } from '../sectionKit';
import { isOn, type ToolChoices } from './choices';

interface LocalNetworkProps extends Pick<SectionProps, 'agent' | 'canEdit'> {
  pageViewer: AgentTool;
  choices: ToolChoices;
  onChange: (id: string, choice: ToolChoice) => void;
}

/** Whether the agent may look at pages that only its owner's computer reaches. */
export function LocalNetwork({ agent, canEdit, pageViewer, choices, onChange }: LocalNetworkProps) {
  const owner = useOwnerName(agent);
  const { id } = pageViewer;
  // Web access is read from the saved settings, so an unsaved change of it doesn't unlock the row.
  const usable = isOn(pageViewer, choices) && savedSettings(agent).web;
  return (
    <View style={{ marginTop: 10 }}>
      <CheckRows
        rows={[
          {
            id,
            label: "May view pages on this computer's network",
            detail: owner
              ? `Only ${owner} can change this: it's about pages on ${owner}'s own computer and network.`
              : `Off: it can't open localhost or anything else on your network. Turn on only if you want ${agent.displayName} to look at pages you run yourself.`,
            checked: choices[id]?.localNetwork === true,
            disabled: !canEdit || owner !== null || !usable,
            // Passes one field alone: useToolEdits files the edit under that field's name, so an
            // unsaved switch or note of this tool stays as it is.
            onChange: (localNetwork) => onChange(id, { localNetwork }),
          },
        ]}
      />
    </View>
  );
}
