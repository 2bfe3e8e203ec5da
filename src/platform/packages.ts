import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';

const NEW_TASK_AND_READ = 0x10000001;

/** Hands an app package to the system's installer. Answers once the installer is open. */
export async function openInstaller(uri: string): Promise<void> {
  await startActivityAsync('android.intent.action.VIEW', {
    data: new File(uri).contentUri,
    type: 'application/vnd.android.package-archive',
    flags: NEW_TASK_AND_READ,
  });
}

/** Opens the setting that lets this app install packages. Answers when the person comes back. */
export async function openInstallPermission(applicationId: string): Promise<void> {
  await startActivityAsync('android.settings.MANAGE_UNKNOWN_APP_SOURCES', {
    data: `package:${applicationId}`,
  });
}
