/*
 * Draws a square of the given size with the file's thumbnail, or with an icon for its category
 * when there is no address to load. A file that an agent uploaded gets a small badge over the
 * lower right corner, whichever of the two is shown.
 */
import { View } from 'react-native';
import type { WorkspaceFile } from '#/core/records/files';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Picture } from '#/platform/image';
import { AgentMark } from '#/ui/glyphs';
import { Icon } from '#/ui/icon';
import { useLoadable } from '#/ui/loadable';
import { createStyles, useTheme } from '#/ui/theme';
import { palette } from '#/ui/tokens';
import { categoryOf, fileIcon } from './categories';

/** A file's small picture, or the sign of its kind. */
export function FileThumb({ file, size = 40 }: { file: WorkspaceFile; size?: number }) {
  const { c } = useTheme();
  const styles = useStyles();
  // False too when the uploader isn't found among the members, so such a file has no badge.
  const byAgent = useWorkspaceValue(({ member }) => member(file.uploadedBy)?.kind === 'agent');
  // The picture reports a failed load back through `onError`. Whenever `uri` is empty, the branch
  // with the icon is drawn instead.
  const { uri, onError } = useLoadable(file.thumbnailUrl);
  // Corner and icon grow with the square: at the usual 40 the radius is 9.6 and the icon 18.4.
  // Picture and icon share this frame, so rows keep their shape whichever is drawn.
  const frame = { width: size, height: size, borderRadius: size * 0.24 };
  return (
    <View style={{ width: size, height: size }}>
      {uri ? (
        <Picture uri={uri} recyclingKey={uri} style={[styles.square, frame]} onError={onError} />
      ) : (
        <View style={[styles.square, frame]}>
          <Icon name={fileIcon(categoryOf(file))} size={size * 0.46} color={c.textMuted} />
        </View>
      )}
      {byAgent && (
        <View style={styles.agent}>
          <AgentMark size={8} color={palette.signal400} />
        </View>
      )}
    </View>
  );
}

/**
 * The badge is 16 wide with a radius of 8, which makes it a circle, and it reaches 3 beyond the
 * square. It therefore lies in the outer view, beside the square and not within it.
 */
const useStyles = createStyles((c) => ({
  square: { alignItems: 'center', justifyContent: 'center', backgroundColor: c.surfaceSunken },
  agent: {
    position: 'absolute',
    right: -3,
    bottom: -3,
    width: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 8,
    borderColor: c.surfaceRoom,
    backgroundColor: palette.ink900,
  },
}));
