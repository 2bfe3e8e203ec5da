/*
 * Shows owners the settings and storage use of a workspace, and pauses or resumes all of it. The
 * settings are fixed sample values, switched on by the capabilities in the space's record. A pause
 * is one timestamp in the state that workOf gives, and both pause routes answer through pauseOf.
 */
import type { WorkspacePause, WorkspaceSettings } from '#/core/records/account';
import { startNext, workOf } from '../agents/runs';
import { filesOf } from '../files/files';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { ownersOnly } from './access';
import { note } from './audit';

export function settingsRoutes(routes: Router): void {
  routes.member('GET /api/workspace/settings', (call): WorkspaceSettings => {
    ownersOnly(call);
    const { files, mail, transcription } = call.space.record.capabilities;
    return {
      storage: files ? { bucket: 'in-memory', endpoint: 'this server' } : null,
      mail: mail ? { host: 'localhost', port: 25 } : null,
      transcription: transcription === 'off' ? null : { provider: 'demo', mode: 'always' },
    };
  });

  routes.member('GET /api/workspace/settings/storage/usage', (call) => {
    ownersOnly(call);
    const files = [...filesOf(call.space).values()];
    const versions = files.flatMap((file) => file.versions);
    // All versions count towards the bytes, but a file counts once: one file with versions of 10
    // and 20 bytes gives a count of 1 and 30 bytes.
    return { count: files.length, bytes: versions.reduce((sum, { size }) => sum + size, 0) };
  });

  const pausing = routes.needing('pause');

  pausing.member('GET /api/workspace/pause', ({ space }) => pauseOf(space));

  pausing.member('POST /api/workspace/pause', (call) => {
    ownersOnly(call);
    const { space, me, fields } = call;
    const paused = fields.flag('paused');
    workOf(space).workspacePausedAt = paused ? space.now() : null;
    note(space, { action: paused ? 'workspace.paused' : 'workspace.resumed', actorId: me.id });
    // Comes after the timestamp is written, so startNext works with the new state, on pausing as
    // on resuming.
    for (const { id, kind } of space.members.values()) if (kind === 'agent') startNext(space, id);
    return pauseOf(space);
  });
}

/**
 * Lists the agents that carry a pausedAt of their own. Pausing the workspace doesn't set those.
 */
function pauseOf(space: Space): WorkspacePause {
  const paused = [...space.members.values()].filter(({ agent }) => agent?.pausedAt);
  return { workspacePausedAt: workOf(space).workspacePausedAt, pausedAgentIds: paused.map(({ id }) => id) };
}
