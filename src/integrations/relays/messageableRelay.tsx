/*
 * Shows one relay as a row with a button that opens the conversation with it. A press goes to
 * `care.message`, and the button is disabled for as long as `care.busy` holds the relay's id. The
 * row keeps no state of its own.
 */
import type { RelayProfile } from '#/core/records/integrations';
import { Button } from '#/ui/controls/button';
import { Row } from '#/ui/controls/lists';
import { RelayFace } from '#/ui/faces';
import type { RelayCare } from './useRelayCare';

interface MessageableRelayProps {
  profile: RelayProfile;
  care: RelayCare;
}

/** A relay of somebody else's that people can write to. */
export function MessageableRelay({ profile, care }: MessageableRelayProps) {
  const { id, name, handle, kind, description } = profile;
  return (
    <Row
      lead={<RelayFace kind={kind} size={32} />}
      name={name}
      sub={`@${handle}${description ? ` · ${description}` : ''}`}
      trail={
        <Button
          size="sm"
          variant="secondary"
          disabled={care.busy.has(id)}
          accessibilityLabel={`Message ${name}`}
          onPress={() => care.message(id)}
          style={{ alignSelf: 'center' }}
        >
          Message
        </Button>
      }
    />
  );
}
