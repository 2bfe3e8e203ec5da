/** Three numbers and perhaps a pre-release. Build information after a "+" counts for nothing. */
const VERSION = /^v?(\d+)\.(\d+)\.(\d+)(?:-([A-Za-z0-9.-]+))?(?:\+[A-Za-z0-9.-]+)?$/;

interface Version {
  numbers: [major: number, minor: number, patch: number];
  /** "" for a finished version. */
  preRelease: string;
}

type VersionGap =
  | { relation: 'unknown' | 'same' }
  | { relation: 'app-older' | 'app-newer'; size: 'major' | 'minor' | 'patch'; app: string; server: string };

function parseVersion(text: string | null | undefined): Version | null {
  const found = VERSION.exec(text?.trim() ?? '');
  if (!found) return null;
  const [, major, minor, patch, preRelease = ''] = found;
  return { numbers: [Number(major), Number(minor), Number(patch)], preRelease };
}

// Counts the digits in a text as numbers: rc.2 comes before rc.10.
const comparePreReleases = new Intl.Collator('en', { numeric: true }).compare;

/** Below 0 when `a` is older, above 0 when it is newer, 0 when they are equal or one says nothing. */
function compareVersions(a: string | null | undefined, b: string | null | undefined): number {
  const [one, other] = [parseVersion(a), parseVersion(b)];
  if (!one || !other) return 0;
  for (const [index, number] of one.numbers.entries()) {
    const difference = number - (other.numbers[index] ?? 0);
    if (difference) return difference;
  }
  if (one.preRelease === other.preRelease) return 0;
  if (!one.preRelease) return 1;
  if (!other.preRelease) return -1;
  return comparePreReleases(one.preRelease, other.preRelease);
}

/** How far the app and its server are apart. */
export function versionGap(app: string | null | undefined, server: string | null | undefined): VersionGap {
  const [ours, theirs] = [parseVersion(app), parseVersion(server)];
  if (!app || !server || !ours || !theirs) return { relation: 'unknown' };
  const order = compareVersions(app, server);
  if (order === 0) return { relation: 'same' };
  const differing = ours.numbers.findIndex((number, index) => number !== theirs.numbers[index]);
  const size = differing === 0 ? 'major' : differing === 1 ? 'minor' : 'patch';
  return { relation: order < 0 ? 'app-older' : 'app-newer', size, app, server };
}

/** Whether the gap is so small that the person is told of it only once. */
export function isGentle(gap: VersionGap): boolean {
  return 'size' in gap && gap.size === 'patch';
}
