/*
 * Reads what a recorder sends about a clip and fills in a fixed transcript after a delay. The
 * state sits on the stored file's clip, whose status goes to "pending" and then "done", and both
 * steps are announced through the messages that have the file attached.
 */
import type { Clip } from '#/core/records/messages';
import type { Upload } from '../http/body';
import type { Fields } from '../http/fields';
import { badRequest, conflict } from '../http/refusal';
import { changed } from '../messages/posting';
import type { Space } from '../state/space';
import type { World } from '../state/world';
import type { StoredFile } from './files';
import { storePicture } from './store';

const TRANSCRIPT = 'This server has no ears: a real one writes down here what was said.';

/** What the recorder says about a clip. */
export function clipFrom(world: World, fields: Fields, poster: Upload | undefined): Clip {
  let meta: Partial<Clip> | null = null;
  try {
    meta = JSON.parse(fields.text('clip'));
  } catch {
    // Refused below.
  }
  // Text that can't be parsed and a JSON null both end as an empty object here, whose missing kind
  // is refused below.
  const { kind, durationMs, waveform = [], transcript = null } = meta ?? {};
  if ((kind !== 'audio_clip' && kind !== 'video_clip') || typeof durationMs !== 'number') {
    throw badRequest('That clip could not be read.');
  }
  // Stored after the checks, so a refused clip leaves no picture behind.
  const posterUrl = poster ? storePicture(world, poster) : null;
  return { kind, durationMs, waveform, transcript, transcriptStatus: null, posterUrl };
}

export function transcribe(space: Space, file: StoredFile): void {
  const { clip } = file;
  if (!clip) throw badRequest('Only voice and video clips can be transcribed.');
  if (space.record.capabilities.transcription === 'off')
    throw conflict('This workspace has no speech-to-text.');
  // Asking again while one is pending, or once there is a transcript, does nothing and starts no
  // second timer.
  if (clip.transcript || clip.transcriptStatus === 'pending') return;
  clip.transcriptStatus = 'pending';
  tell(space, file);
  space.world.later(3000, () => {
    clip.transcript = TRANSCRIPT;
    clip.transcriptStatus = 'done';
    tell(space, file);
  });
}

function tell(space: Space, file: StoredFile): void {
  // A file can be attached to several messages, so the search doesn't stop at the first.
  for (const message of space.messages.values()) {
    if (message.attachments?.some(({ id }) => id === file.id)) changed(space, message);
  }
}
