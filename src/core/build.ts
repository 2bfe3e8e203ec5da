import { pushProjectId, variant } from '#/platform/device';

/** What the build fixed. */

/** A production build connects over https only. */
export const PRODUCTION = variant === 'production';

export const PLATFORM_NAME = 'Android';

/** Without one the phone never asks for a push token. */
export const PROJECT_ID = pushProjectId;
