import type { Permission } from './types';

export async function mediaPermission(name: 'camera' | 'microphone'): Promise<Permission> {
  try {
    const { state } = await navigator.permissions.query({ name: name as PermissionName });
    return state === 'prompt' ? 'undetermined' : state;
  } catch {
    // Not every browser tells about the camera and the microphone.
    return 'undetermined';
  }
}

/** The browser asks by itself as soon as a page wants to see or hear. */
export async function askMedia(wanted: MediaStreamConstraints): Promise<boolean> {
  try {
    endStream(await navigator.mediaDevices.getUserMedia(wanted));
    return true;
  } catch {
    return false;
  }
}

export function endStream(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}
