import { View } from 'react-native';
import { Input } from '#/ui/controls/input';
import { MAX_STARTERS } from '../draft';

const EXAMPLES = [
  'What changed in the API this week?',
  'Where is the health check defined?',
  'Draft a migration note for v0.2',
  'Summarise the open pull requests',
];

interface StartersProps {
  starters: string[];
  onChange: (starters: string[]) => void;
}

/** A field for each suggested question, and an empty one for the next. */
export function Starters({ starters, onChange }: StartersProps) {
  const fields = EXAMPLES.slice(0, Math.min(starters.length + 1, MAX_STARTERS));
  const type = (place: number, text: string) => {
    const next = [...starters];
    next[place] = text;
    // A cleared question takes the spare field after it along. One between others keeps its place.
    while (next.at(-1) === '') next.pop();
    onChange(next);
  };
  return (
    <View style={{ gap: 10 }}>
      {fields.map((example, place) => (
        <Input
          key={example}
          aria-label={`Suggested question ${place + 1}`}
          placeholder={example}
          maxLength={120}
          value={starters[place] ?? ''}
          onChangeText={(text) => type(place, text)}
        />
      ))}
    </View>
  );
}
