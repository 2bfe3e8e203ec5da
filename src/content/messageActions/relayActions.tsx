/*
 * Lists what relays offer to do with one message and runs the action that is pressed. The list is
 * asked for by room, and only where the rules let relays be sent the message. A press calls the
 * API with the message, the relay and the action; a readable answer goes on to takeIn, which may
 * open a form, and anything else ends in a short toast. Apart from a hint when loading fails,
 * nothing is drawn until there is at least one action.
 */
import { Text } from 'react-native';
import { useLoaded } from '#/core/loaded';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useAfterwards } from '#/ui/afterwards';
import { Action, ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { RelayFace } from '#/ui/faces';
import { Steady } from '#/ui/steady';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { readResult } from '../blocks/results';
import { useMessageActionsApi } from './api';
import { offersRelayActions } from './rules';
import { useTakeIn } from './takeIn';
import type { MessageActionProps, RelayMessageAction } from './types';

/** What relays offer to do with a message. */
export function RelayActions({ message, conversation }: MessageActionProps) {
  const styles = useStyles();
  const api = useMessageActionsApi();
  const viewerId = useWorkspaceValue(({ me }) => me.id);
  const afterwards = useAfterwards();
  const toast = useToast();
  const takeIn = useTakeIn();
  // The key is the room and not the message, so messages of one room ask for the same list. It is
  // null for messages outside rooms, in archived rooms, or of another kind than 'message'.
  const { value, error } = useLoaded(
    offersRelayActions(conversation, message) ? message.roomId : null,
    api.list,
  );

  async function run({ id, relayId, relayName: name }: RelayMessageAction) {
    const result = readResult(await api.run(message.id, relayId, id));
    // The viewer and the room are those of the render in which the press was made, so a slow
    // answer still belongs to whoever asked for it.
    const target = { viewerId, messageId: message.id, roomId: message.roomId, relay: { id: relayId, name } };
    if (result) takeIn(target, result);
    else toast.show(`Sent to ${name}.`);
  }

  // A list that is already there outlives a later error: the hint shows only when there is nothing
  // else to show.
  if (error && !value) return <Hint>Couldn't load relays' actions.</Hint>;
  if (!value?.actions.length) return null;
  return (
    // These actions load late and take the place of other entries: a tap just then is meant for those.
    <Steady order={value.actions.map(keyOf).join()} style={{ gap: 8 }}>
      <Text role="heading" style={styles.heading}>
        From relays
      </Text>
      <ActionList>
        {value.actions.map((action) => (
          <Action
            key={keyOf(action)}
            lead={<RelayFace kind="custom" size={22} />}
            label={action.label}
            sub={`Sends this message to ${action.relayName}${
              action.fromWorkspace ? `, a relay from ${action.fromWorkspace}` : ''
            }`}
            onPress={afterwards(() => run(action))}
          />
        ))}
      </ActionList>
    </Steady>
  );
}

/**
 * Joins both ids, since two relays may use the same action id: 'pin' of 'tides' becomes 'tides
 * pin'. The joined keys also tell Steady when the order of the list has changed.
 */
const keyOf = ({ relayId, id }: RelayMessageAction) => `${relayId} ${id}`;

const useStyles = createStyles((c) => ({
  heading: { ...type.meta, color: c.textFaint, marginHorizontal: 2 },
}));
