import { View } from 'react-native';
import { avatarColour } from '#/ui/tokens';

/** Marks what belongs to a project, in a colour of its own. Its name stands beside it. */
export function ProjectTile({ name, size = 10 }: { name: string; size?: number }) {
  return (
    <View
      style={{ width: size, height: size, borderRadius: size * 0.3, backgroundColor: avatarColour(name) }}
    />
  );
}
