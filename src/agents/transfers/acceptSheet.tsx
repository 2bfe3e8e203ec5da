/*
 * Takes a person from an offered agent to owning it, in one sheet with two stages. The terms stage
 * collects a computer and, for a workspace, a funding note, then sends the acceptance. Its answer
 * goes up into the sheet's state, and that alone swaps the terms for the outcome. The offer itself
 * comes in as a prop and must stay the same while the sheet is open, because the outcome still
 * reads from it whether the workspace or the person took over.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { AcceptedTransfer, AgentTransfer } from '#/core/records/agentSetup';
import { plural } from '#/core/text/format';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Action, ActionList } from '#/ui/controls/lists';
import { Hint, Label } from '#/ui/controls/text';
import { useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useOwnershipApi } from './api';

interface AcceptSheetProps {
  transfer: AgentTransfer;
  /** The offer was answered, or refused because it is over. The sheet stays and says how it went. */
  onDone: () => void;
  onClose: () => void;
}

export function AcceptSheet({ transfer, onDone, onClose }: AcceptSheetProps) {
  // Falls back to "the agent" when the member isn't in the workspace records, so the title stays
  // readable.
  const agent = useWorkspaceValue(({ member }) => member(transfer.agentId)?.displayName ?? 'the agent');
  // Undefined until the server has accepted; a refused attempt leaves it so, and the terms stay on
  // screen.
  const [accepted, setAccepted] = useState<AcceptedTransfer>();
  return (
    <Sheet full title={`Take over ${agent}`} onClose={onClose}>
      {accepted ? (
        <Outcome accepted={accepted} toWorkspace={transfer.toKind === 'workspace'} />
      ) : (
        <Terms transfer={transfer} onDone={onDone} onAccepted={setAccepted} />
      )}
    </Sheet>
  );
}

interface TermsProps extends Pick<AcceptSheetProps, 'transfer' | 'onDone'> {
  onAccepted: (answer: AcceptedTransfer) => void;
}

function Terms({ transfer: { id, toKind }, onDone, onAccepted }: TermsProps) {
  const styles = useStyles();
  const api = useOwnershipApi();
  const workspaceNow = useWorkspaceNow();
  const toWorkspace = toKind === 'workspace';
  const { gateways, meId } = useWorkspaceValue(({ state, me }) => ({
    gateways: state.gateways,
    meId: me.id,
  }));
  // A workspace takeover lists workspace computers only. A personal one lists computers that the
  // person owns, except those marked as the workspace's, even if the person is their owner. A
  // missing mark counts as not owned by the workspace.
  const computers = [...gateways.values()].filter(({ workspaceOwned = false, ownerMemberId }) =>
    toWorkspace ? workspaceOwned : ownerMemberId === meId && !workspaceOwned,
  );
  // The form's key holds the transfer's id, so fields of two offers don't share a key.
  const form = useForm(`transfer:${id}`, { picked: '', funding: '' });
  const { picked, funding } = form.fields;
  const { busy, run } = useSubmit(form);
  // With nothing picked, or a pick that has left the list, the first computer counts. With
  // computers A and B and an empty pick, A is shown as checked and is also what gets sent.
  const computer = computers.find((one) => one.id === picked) ?? computers[0];

  const accept = async () => {
    // Null is a valid answer for a personal takeover, where the computer can be chosen later. For
    // a workspace the button stays disabled until there is a computer.
    const gatewayId = computer?.id ?? null;
    const takeover = toWorkspace ? { gatewayId, funding } : { gatewayId };
    // The finally tells the parent about a failure as well as a success, so a refused offer can
    // leave the list. The error still passes on to the submit handler, and the two steps below are
    // then skipped.
    const answer = await api.accept(id, takeover).finally(onDone);
    // Puts the agent from the answer into the workspace records right away, before the outcome
    // shows.
    workspaceNow().upsertMember(answer.agent);
    onAccepted(answer);
  };
  return (
    <>
      <FormFields form={form}>
        <Text style={styles.text}>
          It moves to{' '}
          {toWorkspace ? 'a workspace computer, paid for as you say' : 'your computer, with your login'}. Its
          instructions, tools and sharing come along; the previous owner's MCP servers, private memories,
          grants and sessions don't.
        </Text>
        <Label>{toWorkspace ? 'Workspace computer' : 'Your computer'}</Label>
        <ActionList>
          {computers.map(({ id: computerId, name, online }) => (
            <Action
              key={computerId}
              icon="laptop"
              label={name}
              sub={online ? 'Online' : 'Offline'}
              checked={computerId === computer?.id}
              onPress={() => form.set({ picked: computerId })}
            />
          ))}
        </ActionList>
        {!computer && (
          <Hint>
            {toWorkspace
              ? 'No workspace computer yet.'
              : 'No computer yet: choose one later in its settings.'}
          </Hint>
        )}
        {toWorkspace && (
          <Input
            aria-label="Paid for by"
            placeholder="Paid for by: the company's Anthropic API key on the office server"
            multiline
            value={funding}
            onChangeText={(text) => form.set({ funding: text })}
            style={styles.funding}
          />
        )}
      </FormFields>
      <Button
        full
        busy={busy}
        disabled={toWorkspace && (!computer || !funding.trim())}
        onPress={() => run(accept, "Couldn't take it over.")}
        style={styles.button}
      >
        Take it over
      </Button>
    </>
  );
}

interface OutcomeProps {
  accepted: AcceptedTransfer;
  toWorkspace: boolean;
}

function Outcome({ accepted: { droppedServers, retiredMemories }, toWorkspace }: OutcomeProps) {
  const styles = useStyles();
  const { close } = useSheet();
  const memories = plural(retiredMemories, 'private memory', 'private memories');
  // Conditions that don't hold leave false in the array, which is filtered out before joining.
  // With no dropped servers and 0 retired memories, only the first sentence remains.
  const sentences = [
    `It's ${toWorkspace ? "the workspace's" : 'yours'} now.`,
    droppedServers.length > 0 &&
      `Add your own MCP servers for ${droppedServers.join(', ')}: the previous owner's stayed with them.`,
    retiredMemories > 0 &&
      `${memories} of the previous owner's ${retiredMemories === 1 ? 'was' : 'were'} retired.`,
  ];
  return (
    <View aria-live="polite">
      <Text style={styles.text}>{sentences.filter(Boolean).join(' ')}</Text>
      <Button full onPress={() => close()} style={styles.button}>
        Done
      </Button>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  text: { ...type.body, color: c.textBody },
  funding: { marginTop: 12 },
  button: { marginTop: 20 },
}));
