/** A newer app package, as its publisher announces it. */
export interface ReleaseManifest {
  /** The version that people read. */
  version: string;
  /** The build number, which decides what is newer. */
  versionCode: number;
  url: string;
  /** Bytes. */
  size: number;
  sha256: string;
  md5?: string;
  notes?: string;
}

/** Earlier builds lack what hands a package to the installer. */
const INSTALL_SUPPORTED_FROM_CODE = 2;

/** The release in a text as the update host gives it, or null when it holds none. */
export function readRelease(text: string): ReleaseManifest | null {
  let json: unknown;
  try {
    json = JSON.parse(text);
  } catch {
    return null;
  }
  if (typeof json !== 'object' || json === null) return null;
  const { version, versionCode, url, size, sha256, md5, notes } = json as Record<string, unknown>;
  if (typeof version !== 'string') return null;
  if (typeof versionCode !== 'number' || !Number.isInteger(versionCode) || versionCode < 1) return null;
  if (typeof url !== 'string' || !url.startsWith('https://')) return null;
  if (typeof size !== 'number' || !(size > 0) || typeof sha256 !== 'string') return null;
  return {
    version,
    versionCode,
    url,
    size,
    sha256,
    ...(typeof md5 === 'string' && { md5 }),
    ...(typeof notes === 'string' && { notes }),
  };
}

export function isNewer(release: ReleaseManifest, installed: number | null): boolean {
  return installed !== null && release.versionCode > installed;
}

/** Whether a build can install packages itself. Others open them in the browser. */
export function installsInApp(code: number | null): boolean {
  return code !== null && code >= INSTALL_SUPPORTED_FROM_CODE;
}

/** Whether the sheet may open by itself: not for a build that was put off, and once for any other. */
export function shouldAutoOpen(
  release: ReleaseManifest,
  putOff: number | null,
  offered: ReadonlySet<number>,
): boolean {
  return release.versionCode !== putOff && !offered.has(release.versionCode);
}

interface Situation {
  release: ReleaseManifest;
  installed: number | null;
  /** The person has been sent to the install permission before. */
  guided: boolean;
  /** The package is on the phone already. */
  downloaded: boolean;
  /** The installer was opened for this very build since the app started. */
  handedOver: boolean;
}

type UpdateStep =
  | { step: 'installed' }
  | { step: 'permission' }
  /** `reuse`: with the package that is on the phone, if it is still good. */
  | { step: 'install'; reuse: boolean };

/** The first step in installing a release. */
export function nextStep({ release, installed, guided, downloaded, handedOver }: Situation): UpdateStep {
  if (installed !== null && installed >= release.versionCode) return { step: 'installed' };
  if (handedOver || guided) return { step: 'install', reuse: downloaded };
  return { step: 'permission' };
}
