/*
 * Lists the offers that the person can accept and lets them decline or take over each one.
 * Declining happens in the row: it calls the server, then reloads the shared list. Taking over
 * only stores the offer in this component's state, which opens the sheet where the terms are
 * settled. The sheet stands outside the list's condition, so it stays mounted when a reload
 * empties the list, and closing it clears the stored offer.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { AgentTransfer } from '#/core/records/agentSetup';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { SharedList } from '#/core/workspace/shared';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { SectionHead } from '#/ui/controls/lists';
import { Icon } from '#/ui/icon';
import { Steady } from '#/ui/steady';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { AcceptSheet } from './acceptSheet';
import { useOwnershipApi } from './api';

/** The agents that others offer to the person, or to the workspace that they own. */
export function IncomingTransfers({ value = [], reload }: SharedList<AgentTransfer[]>) {
  // The list can hold transfers that the person may see but not accept, and those are left out
  // here. Before the first load the value is undefined and counts as an empty list, so no heading
  // shows.
  const offers = value.filter(({ canAccept }) => canAccept);
  const styles = useStyles();
  // The open sheet keeps its own offer: it tells how it went after the offer has left the list.
  const [taken, setTaken] = useState<AgentTransfer>();
  return (
    <>
      {offers.length > 0 && (
        <View style={styles.group}>
          <SectionHead title="Handed to you" />
          <Steady>
            {offers.map((offer) => (
              <Offer key={offer.id} offer={offer} reload={reload} onTake={() => setTaken(offer)} />
            ))}
          </Steady>
        </View>
      )}
      {taken && (
        <AcceptSheet transfer={taken} onDone={() => void reload()} onClose={() => setTaken(undefined)} />
      )}
    </>
  );
}

interface OfferProps {
  offer: AgentTransfer;
  reload: () => Promise<void>;
  /**
   * Only opens the sheet: the server hears nothing until the terms are accepted there.
   */
  onTake: () => void;
}

/**
 * Each row has its own busy state. While one offer is being declined, its own take-over button is
 * disabled too, so the same offer can't get both answers from this row, while other rows stay
 * usable.
 */
function Offer({ offer: { id, agentId, fromMemberId, toKind }, reload, onTake }: OfferProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const api = useOwnershipApi();
  const { busy, run } = useBusy();
  const agent = useWorkspaceValue(({ member }) => member(agentId)?.displayName ?? 'an agent');
  // An offer without a sending member is worded as coming from the workspace itself.
  const from = useWorkspaceValue(({ displayName }) =>
    fromMemberId ? displayName(fromMemberId) : 'The workspace',
  );
  const toWorkspace = toKind === 'workspace';
  // The promise ends only after the reload, so the row counts as busy until the list is fresh. If
  // declining fails, the reload is skipped and the error goes to the busy handler.
  const decline = () => api.decline(id).then(reload);
  return (
    <View style={styles.offer}>
      <Icon name="hand" size={19} color={c.textMuted} style={styles.icon} />
      <View style={styles.words}>
        <Text style={styles.label}>
          {toWorkspace ? `${from} offers the workspace ${agent}` : `${from} wants to hand you ${agent}`}
        </Text>
        <Text style={styles.sub}>
          It would run on {toWorkspace ? 'a workspace computer' : 'your computer, with your login'}.
        </Text>
        <View style={styles.buttons}>
          <Button
            size="sm"
            variant="secondary"
            busy={busy}
            accessibilityLabel={`Decline: ${agent}`}
            onPress={() => run(decline)}
          >
            Decline
          </Button>
          <Button
            size="sm"
            icon="check"
            disabled={busy}
            accessibilityLabel={`Take it over: ${agent}`}
            onPress={onTake}
            style={styles.take}
          >
            Take it over
          </Button>
        </View>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  group: { marginBottom: 8, paddingBottom: 8, borderBottomWidth: 1, borderBottomColor: c.lineFaint },
  offer: { flexDirection: 'row', gap: 14, paddingVertical: 10, paddingHorizontal: 16 },
  icon: { marginTop: 1 },
  words: { flex: 1, gap: 3 },
  label: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 21, fontWeight: '500', color: c.textStrong },
  sub: { ...type.small, color: c.textMuted },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 8 },
  take: { flex: 1 },
}));
