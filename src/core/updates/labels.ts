/*
 * Turns versions, build numbers and byte counts into the short texts shown for an update.
 */
import type { ReleaseManifest } from './release';

interface Installed {
  version: string | null;
  versionCode: number | null;
}

/** The build number tells two packages of the same version apart. */
export function releaseLabel(release: ReleaseManifest, installed: Installed): string {
  return release.version === installed.version
    ? `${release.version} · build ${release.versionCode}`
    : release.version;
}

export function installedLabel(version: string | null, code: number | null): string {
  // An empty version also reads "unknown", while a build number of 0 is still shown.
  return (version || 'unknown') + (code === null ? '' : ` · build ${code}`);
}

export function formatMB(bytes: number): string {
  if (!Number.isFinite(bytes) || bytes <= 0) return '0 MB';
  // A small package never reads as nothing: 100,000 bytes round to 0 and are raised to 1 MB.
  return `${Math.max(1, Math.round(bytes / 1048576))} MB`;
}

export function progressLabel(written: number, total: number | null): string {
  if (total === null || !Number.isFinite(total) || total <= 0) return formatMB(written);
  // Only the percentage is capped: 12 of 10 MB gives 120, shown as 100%.
  const percent = Math.min(100, Math.max(0, Math.round((written / total) * 100)));
  return `${formatMB(written)} of ${formatMB(total)} · ${percent}%`;
}
