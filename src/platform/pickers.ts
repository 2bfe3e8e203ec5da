import { getDocumentAsync } from 'expo-document-picker';
import { type ImagePickerResult, launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';
import { askAlert } from './alert';
import type { PickedItem } from './types';

export type { PickedItem } from './types';

/** Photos and videos from the library, `limit` at most. None when the person changes their mind. */
export async function pickMedia(limit: number): Promise<PickedItem[]> {
  const result = await launchImageLibraryAsync({
    mediaTypes: ['images', 'videos'],
    allowsMultipleSelection: true,
    selectionLimit: limit,
    quality: 0.9,
  });
  return itemsOf(result);
}

/** One picture from the library, cropped to a square. */
export async function pickSquarePicture(quality: number): Promise<PickedItem | null> {
  const result = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsEditing: true,
    aspect: [1, 1],
    quality,
  });
  return itemsOf(result)[0] ?? null;
}

/** Takes a photo or a video with the phone's own camera app. */
export async function takePhotoOrVideo(): Promise<PickedItem | null> {
  const kind = await askKind();
  if (!kind) return null;
  return itemsOf(await launchCameraAsync({ mediaTypes: [kind], quality: 0.9 }))[0] ?? null;
}

/** Files of any kind from the document picker, copied to where the app can read them. */
export async function pickDocuments({ several }: { several: boolean }): Promise<PickedItem[]> {
  const result = await getDocumentAsync({ multiple: several, copyToCacheDirectory: true });
  return (result.assets ?? []).map(({ uri, name, mimeType, size }) => ({
    uri,
    name,
    type: mimeType ?? null,
    size: size ?? null,
    video: mimeType?.startsWith('video/') ?? false,
  }));
}

/** The system opens its camera for one or the other, never for both. */
function askKind(): Promise<'images' | 'videos' | null> {
  return new Promise((resolve) => {
    askAlert({
      title: 'Photo or video?',
      buttons: [
        { text: 'Cancel', style: 'cancel', onPress: () => resolve(null) },
        { text: 'Photo', onPress: () => resolve('images') },
        { text: 'Video', onPress: () => resolve('videos') },
      ],
    });
  });
}

function itemsOf(result: ImagePickerResult): PickedItem[] {
  return (result.assets ?? []).map(({ uri, fileName, mimeType, fileSize, type }) => ({
    uri,
    name: fileName ?? null,
    type: mimeType ?? null,
    size: fileSize ?? null,
    video: type === 'video',
  }));
}
