/*
 * Offers the access levels as radio choices, from the fewest rights to the most. It holds no state
 * of its own: the parent passes the chosen level in and hears of each press through onChange, so a
 * press shows only once the parent has passed the new value back. The warning follows that value
 * too, and is there just while it is full.
 */
import { View } from 'react-native';
import type { AccessLevel } from '#/core/records/agents';
import { Note } from '#/ui/controls/card';
import { Choice } from '#/ui/controls/choice';
import { accessLabel } from '../vocabulary/access';

/** Shorter than in an agent's settings, where the words follow its runtime. */
const DETAILS: [AccessLevel, string][] = [
  ['read_only', 'Reads files and searches the web.'],
  ['edit', 'Also creates and edits files in its folder.'],
  ['full', 'Runs any command, without asking.'],
];

interface AccessChoicesProps {
  value: AccessLevel;
  onChange: (level: AccessLevel) => void;
}

export function AccessChoices({ value, onChange }: AccessChoicesProps) {
  return (
    <View role="radiogroup" aria-label="What it may do" style={{ gap: 8 }}>
      {DETAILS.map(([level, detail]) => (
        <Choice
          key={level}
          on={level === value}
          label={accessLabel(level)}
          detail={detail}
          onPress={() => onChange(level)}
        />
      ))}
      {value === 'full' && (
        <Note tone="warn" icon="triangle-alert">
          Only for agents you trust with this computer. Everything it does is listed in the thread's activity.
        </Note>
      )}
    </View>
  );
}
