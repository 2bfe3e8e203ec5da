/*
 * Renders the blocks that point to something else: a card, a task, media, a link, a member or a
 * room. REFERENCE_KINDS maps each block type to the component that draws it. Blocks for people and
 * rooms carry just an id, and the name is looked up in the workspace.
 */
import { Text } from 'react-native';
import { text } from '#/core/records/check';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openInApp } from '#/platform/browser';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { BotCard } from '../../cards/botCard';
import { TaskCard } from '../../cards/taskCard';
import { useBlockPalette } from '../palette';
import { memberName } from '../people';
import type { BlockKinds, BlockProps } from '../types';
import { Gallery, ImageBlock, Video } from './media';

function Card({ block }: BlockProps<'card'>) {
  return <BotCard card={block.card} />;
}

function Task({ block, blockId, ctx }: BlockProps<'task'>) {
  // Two ids are at work: `block.id` names the task, `blockId` finds the state of this block.
  // Without such a state the card is undefined and TaskCard gets the id alone.
  return <TaskCard id={block.id} card={ctx.state[blockId]?.task} />;
}

function Link({ block: { url, title, site, description } }: BlockProps<'link'>) {
  const styles = useStyles();
  const { info } = useBlockPalette();
  const address = text(url);
  // This return has to stay below the hooks, because React needs the same hooks to run in every
  // render.
  if (!address) return null;
  return (
    <Pressable
      role="link"
      onPress={() => openInApp(address)}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      {site ? <Text style={styles.site}>{site}</Text> : null}
      <Text style={[styles.name, { color: info }]}>{title || address}</Text>
      {description ? <Text style={styles.description}>{description}</Text> : null}
    </Pressable>
  );
}

function Person({ block }: BlockProps<'person'>) {
  // No `you` is passed, so readers see their own name here, and an unknown id becomes 'Someone'.
  const name = useWorkspaceValue((workspace) => memberName(workspace, block.member));
  return <Text style={useStyles().name}>{name}</Text>;
}

function Room({ block }: BlockProps<'room'>) {
  const rooms = useWorkspaceValue((workspace) => workspace.rooms);
  // A room that isn't among the workspace's rooms shows as "#a room".
  const name = rooms.find(({ id }) => id === block.room)?.name;
  return <Text style={useStyles().name}>{`#${name ?? 'a room'}`}</Text>;
}

export const REFERENCE_KINDS: BlockKinds<
  'card' | 'task' | 'image' | 'gallery' | 'video' | 'link' | 'person' | 'room'
> = {
  card: Card,
  task: Task,
  image: ImageBlock,
  gallery: Gallery,
  video: Video,
  link: Link,
  person: Person,
  room: Room,
};

const useStyles = createStyles((c) => ({
  link: {
    padding: 10,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  site: { ...type.meta, color: c.textFaint },
  name: { ...type.body, fontWeight: '600', color: c.textStrong },
  description: { ...type.small, color: c.textMuted },
}));
