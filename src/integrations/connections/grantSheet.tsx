import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Connection, ConnectionsOverview } from '#/core/records/integrations';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Choice, toggled } from '#/ui/controls/choice';
import { Hint, Label } from '#/ui/controls/text';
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
  const candidates = agents.filter(
    ({ id, agent }) => !agent?.job && !connection.grants.some(({ agentId }) => agentId === id),
  );
  const [agentId, setAgentId] = useState(candidates[0]?.id);
  const [limited, setLimited] = useState(false);
  const [chosen, setChosen] = useState<string[]>([]);
  const agent = candidates.find(({ id }) => id === agentId);
  const title = `Grant ${connection.name}`;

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
      scroll={false}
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
      <LongList
        data={[...candidates, WHERE, ...(limited ? rooms : [])]}
        extraData={[agentId, limited, chosen]}
        keyExtractor={(entry) => (entry === WHERE ? WHERE : entry.id)}
        getItemType={typeOf}
        estimatedItemSize={62}
        ListHeaderComponent={<Label style={{ marginTop: 4 }}>Agent</Label>}
        renderItem={({ item }) => {
          if (item === WHERE) return <Where limited={limited} onChange={setLimited} />;
          if (isRoom(item)) {
            return (
              <Choice
                single
                on={chosen.includes(item.id)}
                label={`${item.private ? '' : '#'}${item.name}`}
                onPress={() => setChosen((now) => toggled(now, item.id))}
                style={GAP}
              />
            );
          }
          return <Candidate agent={item} on={item.id === agentId} onPress={() => setAgentId(item.id)} />;
        }}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
        contentContainerStyle={{ paddingBottom: 12 }}
      />
    </Sheet>
  );
}

/** Stands between the agents and the rooms. */
const WHERE = 'where';
const GAP = { marginBottom: 8 };

const isRoom = (entry: Member | Room): entry is Room => !('kind' in entry);
const typeOf = (entry: Member | Room | typeof WHERE) => {
  if (entry === WHERE) return WHERE;
  return isRoom(entry) ? 'room' : 'agent';
};

function Candidate({ agent, on, onPress }: { agent: Member; on: boolean; onPress: () => void }) {
  const { mine, other } = useOwner(agent);
  return (
    <Choice
      on={on}
      label={agent.displayName}
      detail={mine ? 'Yours' : other && `${other}'s`}
      onPress={onPress}
      style={GAP}
    />
  );
}

function Where({ limited, onChange }: { limited: boolean; onChange: (limited: boolean) => void }) {
  return (
    <View role="radiogroup" aria-label="Where it gets it">
      <Label>Where it gets it</Label>
      <Choice on={!limited} label="Everywhere it works" onPress={() => onChange(false)} style={GAP} />
      <Choice on={limited} label="Only in some rooms" onPress={() => onChange(true)} style={GAP} />
    </View>
  );
}

interface GrantButtonProps {
  connection: Connection;
  agent: Member | undefined;
  rooms: string[];
  ready: boolean;
  onGranted: () => void;
}

/** Stays in view with what there is to know of the chosen agent, however long the lists above are. */
function GrantButton({ connection, agent, rooms, ready, onGranted }: GrantButtonProps) {
  const api = useConnectionsApi();
  const toast = useToast();
  const { finish } = useSheet();
  const { busy, run } = useBusy();
  const { other } = useOwner(agent);

  const grant = async ({ id, displayName }: Member) => {
    await api.grant(connection.id, id, rooms);
    toast.show(
      runsCommand(connection) && other
        ? `Granted. ${other} allows it on their computer first.`
        : `${displayName} has ${connection.name} from its next run`,
    );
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
  const { other } = useOwner(agent);
  const { kind, transport } = connection;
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

/** Whether an agent is the member's own, or else the first name of its owner, if it has one. */
function useOwner(agent: Member | undefined) {
  const ownerId = agent?.agent?.ownerMemberId;
  return useWorkspaceValue(({ me, member }) => ({
    mine: ownerId === me.id,
    other: ownerId && ownerId !== me.id ? firstName(member(ownerId)?.displayName) : undefined,
  }));
}

const useStyles = createStyles((c) => ({
  hint: { ...type.small, marginHorizontal: 2, color: c.textMuted },
  warning: { ...type.small, marginHorizontal: 2, color: c.warningText },
}));
