import { View } from 'react-native';
import { Icon } from '#/ui/icon';
import { drawnIcon } from './icon';

interface AppTileProps {
  icon: string | null | undefined;
  size?: number;
}

/** An app's sign. Its name stands beside it, so a screen reader passes it over. */
export function AppTile({ icon, size = 40 }: AppTileProps) {
  const { line, colour } = drawnIcon(icon);
  return (
    <View
      aria-hidden
      style={{
        width: size,
        height: size,
        borderRadius: Math.round(size * 0.28),
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: `${colour}22`,
      }}
    >
      <Icon name={line} size={Math.round(size * 0.52)} color={colour} />
    </View>
  );
}
