/*
 * Lets a member pick an agent and, if wanted, some rooms, then grants the connection and closes.
 * The sheet holds the choice in local state, and the button in its foot turns that choice into the
 * call, with hints about the chosen agent above it. After a successful call a toast comes first,
 * and then the sheet is finished with the parent's callback.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Connection, ConnectionsOverview } from '#/core/records/integrations';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Choice, toggled } from '#/ui/controls/choice';
import { Hint, Label } from '#/ui/controls/text';
import { PickField } from '#/ui/pickField';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { useConnectionsApi } from './api';
import { runsCommand, target } from './connection';

type Room = ConnectionsOverview['rooms'][number];

interface GrantSheetProps {
  connection: Connection;
  rooms: Room[];
  /** The sheet has gone by then. */
  onGranted: () => void;
  onClose: () => void;
}

/** Gives a connection to one more agent. */
export function GrantSheet({ connection, rooms, onGranted, onClose }: GrantSheetProps) {
  const agents = useWorkspaceValue((workspace) => workspace.agents);
  // Agents with a job are left out, and so are those that have a grant of this connection already,
  // whatever its status. One still waiting for its owner is therefore not offered again.
  const candidates = agents.filter(
    ({ id, agent }) => !agent?.job && !connection.grants.some(({ agentId }) => agentId === id),
  );
  // Starts at the first candidate, or undefined without any. Only the first render sets it, so
  // later changes of the list don't move the choice.
  const [agentId, setAgentId] = useState(candidates[0]?.id);
  const [limited, setLimited] = useState(false);
  // Kept when the member switches back to everywhere, so the rooms are still picked on returning.
  // Meanwhile the button is handed an empty list instead.
  const [chosen, setChosen] = useState<string[]>([]);
  // Looked up on each render, since the chosen agent may stop being a candidate while the sheet is
  // open. It is undefined then, which disables the button.
  const agent = candidates.find(({ id }) => id === agentId);
  // Has the same order and length as the candidates, because the options below pair the two by
  // index. Sorting or filtering only one of them would put the wrong owner under an agent.
  const owners = useWorkspaceValue(({ me, member }) =>
    candidates.map(({ agent }) => ownerLine(agent?.ownerMemberId, me, member)),
  );
  const options = candidates.map(({ id, displayName }, index) => ({
    value: id,
    label: displayName,
    detail: owners[index],
  }));
  const title = `Grant ${connection.name}`;

  // Has to stay below the hooks above, which React needs to run in the same order on each render.
  if (candidates.length === 0) {
    return (
      <Sheet full title={title} onClose={onClose}>
        <Hint>
          Every agent that can have it has it. Agents with a job (status reporters, stand-ins) never get
          connections.
        </Hint>
      </Sheet>
    );
  }
  return (
    <Sheet
      full
      title={title}
      onClose={onClose}
      foot={
        <GrantButton
          connection={connection}
          agent={agent}
          rooms={limited ? chosen : []}
          ready={!limited || chosen.length > 0}
          onGranted={onGranted}
        />
      }
    >
      <Label style={{ marginTop: 4 }}>Agent</Label>
      <PickField
        title="Which agent"
        otherwise="Pick an agent…"
        value={agentId}
        options={options}
        onPick={setAgentId}
      />
      <Label>Where it gets it</Label>
      <View role="radiogroup" aria-label="Where it gets it" style={{ gap: 8 }}>
        <Choice on={!limited} label="Everywhere it works" onPress={() => setLimited(false)} />
        <Choice on={limited} label="Only in some rooms" onPress={() => setLimited(true)} />
      </View>
      {limited && (
        <View style={{ marginTop: 8 }}>
          <PickField
            title="Which rooms"
            otherwise="Pick rooms…"
            value={chosen}
            options={rooms.map((room) => ({
              value: room.id,
              label: `${room.private ? '' : '#'}${room.name}`,
            }))}
            onPick={(id) => setChosen((now) => toggled(now, id))}
          />
        </View>
      )}
    </Sheet>
  );
}

function ownerLine(
  ownerId: string | null | undefined,
  me: Member,
  member: WorkspaceContext['member'],
): string | undefined {
  // An agent without an owner gets no detail line in the picker.
  if (!ownerId) return;
  return ownerId === me.id ? 'Yours' : `${firstName(member(ownerId)?.displayName)}'s`;
}

interface GrantButtonProps {
  connection: Connection;
  agent: Member | undefined;
  rooms: string[];
  /**
   * False while the grant is limited to some rooms but none is picked. The empty list would
   * otherwise go out as it is and mean everywhere, the opposite of what was chosen.
   */
  ready: boolean;
  onGranted: () => void;
}

/** Stays in view with what there is to know of the chosen agent, however long the lists above are. */
function GrantButton({ connection, agent, rooms, ready, onGranted }: GrantButtonProps) {
  const api = useConnectionsApi();
  const toast = useToast();
  const { finish } = useSheet();
  const { busy, run } = useBusy();
  const other = useOwner(agent);

  const grant = async ({ id, displayName }: Member) => {
    // When this rejects, neither the toast nor the closing below is reached, so the sheet keeps
    // the choice for another try.
    await api.grant(connection.id, id, rooms);
    // Only a command on somebody else's computer needs that person's consent first. For the
    // member's own agent the owner name is undefined, and the other message applies.
    toast.show(
      runsCommand(connection) && other
        ? `Granted. ${other} allows it on their computer first.`
        : `${displayName} has ${connection.name} from its next run`,
    );
    // Handed over instead of called here, so that the parent's reload waits until the sheet has
    // closed.
    finish(onGranted);
  };
  return (
    <>
      {agent && <Hints connection={connection} agent={agent} />}
      <Button
        full
        size="lg"
        busy={busy}
        disabled={!agent || !ready}
        onPress={() => agent && run(() => grant(agent))}
      >
        Grant
      </Button>
    </>
  );
}

function Hints({ connection, agent }: { connection: Connection; agent: Member }) {
  const styles = useStyles();
  const other = useOwner(agent);
  const { kind, transport } = connection;
  // The first two hints exclude each other: a stdio server gives the warning, another mcp server
  // the line about keys, and both need an owner other than the member. The Codex line looks at
  // runtime and transport only, so it can stand below the one about keys. A connection of the api
  // kind shows none of them.
  const command = runsCommand(connection);
  return (
    <>
      {command && other && (
        <Text style={styles.warning}>
          {`It runs ${target(connection)} on ${other}'s computer, so it waits for them to allow it.`}
        </Text>
      )}
      {kind === 'mcp' && !command && other && (
        <Text style={styles.hint}>
          {`Its keys reach ${other}'s computer with each run, in a file only they can read.`}
        </Text>
      )}
      {agent.agent?.runtime === 'codex' && kind === 'mcp' && transport === 'sse' && (
        <Text style={styles.warning}>
          {`Codex can't use SSE servers: ${agent.displayName} won't get it.`}
        </Text>
      )}
    </>
  );
}

/** The first name of the agent's owner, unless it is the member's own. */
function useOwner(agent: Member | undefined): string | undefined {
  // No agent, no owner and the member's own id all end as undefined, so callers need just one test
  // to know that somebody else's computer is involved.
  const ownerId = agent?.agent?.ownerMemberId;
  return useWorkspaceValue(({ me, member }) =>
    ownerId && ownerId !== me.id ? firstName(member(ownerId)?.displayName) : undefined,
  );
}

const useStyles = createStyles((c) => ({
  hint: { ...type.small, marginHorizontal: 2, color: c.textMuted },
  warning: { ...type.small, marginHorizontal: 2, color: c.warningText },
}));
