import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from 'react-native';
import { isOpening } from './opening';

/** Opens the system's share sheet for a text. */
export async function shareText({ message, title }: { message: string; title?: string }): Promise<void> {
  if (isOpening(message)) return;
  await Share.share({ message, title }, { dialogTitle: title });
}

/** Opens the system's share sheet for a file on this phone. */
export async function shareFile(uri: string, about: { type?: string; title?: string } = {}): Promise<void> {
  if (!(await isAvailableAsync())) throw new Error("Sharing isn't available on this phone.");
  await shareAsync(uri, { mimeType: about.type, dialogTitle: about.title });
}
