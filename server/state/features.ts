import type { Capabilities } from '#/core/records/workspace';
import { FEATURE_NAMES } from '#/core/server/features';
import app from '../../package.json';

export type ServerAge = 'new' | 'old';

/** A server is released together with the app. */
export const VERSION = { new: app.version, old: '0.9.2' };

/** What a server of today can do, and one that nobody has updated for a long while. */
export function capabilitiesOf(age: ServerAge): Capabilities & { features: string[] } {
  const base = { files: true, maxUploadBytes: 100 * 1024 * 1024 };
  return age === 'old'
    ? { ...base, features: ['room-mention', 'dm-archive', 'message-edit'], mail: false, transcription: 'off' }
    : {
        ...base,
        features: Object.keys(FEATURE_NAMES),
        mail: true,
        transcription: 'always',
        publicLinks: true,
        huddles: true,
        messageDeleteMinutes: 15,
      };
}
