import type { ComponentType } from 'react';
import type { CrashFilters } from './types';

export type { CrashEvent, CrashFilters, CrashTrace } from './types';

/** Loaded only when a build reports crashes at all. */
function service() {
  return require('@sentry/react-native') as typeof import('@sentry/react-native');
}

/** Starts reporting crashes under the build's key. Nothing leaves the phone that the filters haven't seen. */
export function startCrashReports(key: string, filters: CrashFilters): void {
  service().init({
    dsn: key,
    sendDefaultPii: false,
    attachScreenshot: false,
    attachViewHierarchy: false,
    // Reports made by the system's side would go out past the filters.
    enableNativeCrashHandling: false,
    beforeBreadcrumb: (trace) => filters.trace(trace),
    beforeSend: (event) => filters.event(event),
  });
}

export function wrapCrashReports<Props extends Record<string, unknown>>(
  root: ComponentType<Props>,
): ComponentType<Props> {
  return service().wrap(root);
}
