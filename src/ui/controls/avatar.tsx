/*
 * Draws the square or round marks that stand for people, agents and workspaces. People and
 * workspaces show a picture when `useLoadable` gives an address for it, and otherwise initials on
 * a colour; agents have a drawn mark with a halo while they work. Sizes inside each mark are
 * shares of `size`, so it keeps its proportions at any scale.
 */
import { Text, View } from 'react-native';
import { initials } from '#/core/text/format';
import { Picture } from '#/platform/image';
import { Breathing } from '../animations';
import { AgentMark } from '../glyphs';
import { useLoadable } from '../loadable';
import { avatarColour, fonts, palette, serif } from '../tokens';

/**
 * `handle` and `photo` matter only for people, `working` and `offline` only for agents.
 */
interface AvatarProps {
  name?: string;
  /** Gives the colour, so that it stays when a person changes their name. */
  handle?: string;
  kind?: 'human' | 'agent';
  size?: number;
  working?: boolean;
  offline?: boolean;
  photo?: string | null;
}

/**
 * Without a `kind` the avatar is drawn as a person's.
 */
export function Avatar({ name = '?', handle, kind, size = 32, working, offline, photo }: AvatarProps) {
  if (kind === 'agent') return <AgentAvatar name={name} size={size} working={working} offline={offline} />;
  return <PersonAvatar name={name} handle={handle} size={size} photo={photo} />;
}

function PersonAvatar({
  name,
  handle,
  size,
  photo,
}: Pick<AvatarProps, 'handle' | 'photo'> & { name: string; size: number }) {
  const { uri, onError } = useLoadable(photo);
  // The corners grow with the size: at 32 the radius is 8.96.
  const frame = { width: size, height: size, borderRadius: size * 0.28 };
  if (uri) {
    return (
      <View
        role="img"
        aria-label={name}
        style={[frame, { overflow: 'hidden', backgroundColor: palette.ink150 }]}
      >
        <Picture uri={uri} recyclingKey={uri} style={{ width: size, height: size }} onError={onError} />
      </View>
    );
  }
  // At size 32 the letters are 12.16 high and set about 0.24 closer together.
  const fontSize = size * 0.38;
  // With `||` an empty handle falls back to the name too, as a missing one does.
  return (
    <View
      role="img"
      aria-label={name}
      style={[frame, centred, { backgroundColor: avatarColour(handle || name) }]}
    >
      <Text
        style={{
          fontFamily: fonts.sans,
          fontSize,
          letterSpacing: fontSize * -0.02,
          fontWeight: '600',
          color: '#FFFFFF',
        }}
      >
        {initials(name)}
      </Text>
    </View>
  );
}

function AgentAvatar({
  name,
  size,
  working,
  offline,
}: Pick<AvatarProps, 'working' | 'offline'> & { name: string; size: number }) {
  // The halo reaches an eighth of the size beyond each side, but at least 3: size 32 gives 4, size
  // 16 would give 2 and gets 3. An offline agent has none, even while `working` is set.
  return (
    <Breathing size={size} spread={Math.max(3, Math.round(size / 8))} active={working && !offline}>
      <View
        role="img"
        aria-label={`${name}, agent${working ? ', working' : ''}`}
        style={[
          centred,
          {
            width: size,
            height: size,
            borderRadius: size / 2,
            borderWidth: 1.5,
            borderColor: offline ? palette.ink600 : palette.signal400,
            backgroundColor: palette.ink900,
          },
        ]}
      >
        <AgentMark size={Math.round(size * 0.52)} color={offline ? palette.ink400 : palette.signal400} />
      </View>
    </Breathing>
  );
}

interface WorkspaceTileProps {
  name: string;
  logoUrl?: string | null;
  size?: number;
}

export function WorkspaceTile({ name, logoUrl, size = 32 }: WorkspaceTileProps) {
  // The hook comes before the choice between picture and initials, so it runs in each render.
  const { uri, onError } = useLoadable(logoUrl);
  const frame = { width: size, height: size, borderRadius: size * 0.3 };
  if (uri) return <Picture uri={uri} style={frame} onError={onError} />;
  return (
    <View style={[frame, centred, { backgroundColor: avatarColour(name) }]}>
      <Text style={[serif(size * 0.4, 1), { fontWeight: '600', color: '#FFFFFF' }]}>{initials(name)}</Text>
    </View>
  );
}

/**
 * `as const` keeps the words as literal types; as plain strings they wouldn't fit the style types.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const;
