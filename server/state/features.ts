import { FEATURE_NAMES } from '#/core/server/features';

/** What a server of today can do. */
export const FEATURES = Object.keys(FEATURE_NAMES);

/** What a server had that nobody has updated for a long while. */
export const OLD_FEATURES = ['room-mention', 'dm-archive', 'message-edit'];
