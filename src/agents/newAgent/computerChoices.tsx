/*
 * Lets a person pick which of their own computers an agent runs on, or asks them to connect one
 * when they have none. The parent holds the choice. A computer that is offline can be picked too,
 * and tells when it was last seen.
 */
import { View } from 'react-native';
import { formatLastSeen } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Note } from '#/ui/controls/card';
import { Choice } from '#/ui/controls/choice';
import { computersOf } from '../computers';

interface ComputerChoicesProps {
  /**
   * Undefined, or an id that isn't among the person's own computers, leaves every choice off.
   */
  value: string | undefined;
  onChange: (gatewayId: string) => void;
}

export function ComputerChoices({ value, onChange }: ComputerChoicesProps) {
  const today = useToday();
  const { own: computers } = useWorkspaceValue(computersOf);
  if (computers.length === 0) {
    return (
      <Note icon="laptop">Connect a computer first: agents run on your Mac or PC, not on your phone.</Note>
    );
  }
  return (
    <View role="radiogroup" aria-label="Runs on" style={{ gap: 8 }}>
      {computers.map(({ id, name, online, lastSeenAt }) => (
        <Choice
          key={id}
          on={id === value}
          label={name}
          detail={online ? 'Online' : `Offline · ${formatLastSeen(lastSeenAt, today)}`}
          onPress={() => onChange(id)}
        />
      ))}
    </View>
  );
}
