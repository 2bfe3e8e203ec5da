import { requireNativeModule } from 'expo';
import { getDocumentAsync } from 'expo-document-picker';
import { File } from 'expo-file-system';
import { type ImagePickerResult, launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';
import { askAlert } from './alert';
import type { DocumentChoice, PickedItem } from './types';
import { unfinishedUntil } from './unfinished';

export type { PickedItem } from './types';

/** Photos and videos from the library, `limit` at most. None when the person changes their mind. */
export async function pickMedia(limit: number): Promise<PickedItem[]> {
  const picking = launchImageLibraryAsync({
    mediaTypes: ['images', 'videos'],
    allowsMultipleSelection: true,
    selectionLimit: limit,
    quality: 0.9,
  }).then(withoutPlace);
  return itemsOf(await unfinishedUntil(picking));
}

/** One picture from the library, cropped to a square. */
export async function pickSquarePicture(quality: number): Promise<PickedItem | null> {
  const picking = launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsEditing: true,
    aspect: [1, 1],
    quality,
  }).then(withoutPlace);
  return itemsOf(await unfinishedUntil(picking))[0] ?? null;
}

/** Takes a photo or a video with the phone's own camera app. */
export async function takePhotoOrVideo(): Promise<PickedItem | null> {
  const kind = await askKind();
  if (!kind) return null;
  const taking = launchCameraAsync({ mediaTypes: [kind], quality: 0.9 }).then(withoutPlace);
  return itemsOf(await unfinishedUntil(taking))[0] ?? null;
}

interface PickedFiles {
  /** Answers the address of a copy that the app can read at any time. */
  copy(uri: string): Promise<string>;
  /** Takes out of a photo where it was taken. What else it tells stays if possible. */
  forgetPlace(uri: string): Promise<void>;
}

/**
 * Whoever gets a photo could read in it where it was taken: older phones leave that in the library's photos, too.
 * PNGs, which hardly ever are photos, stay as they are: those phones could only turn them into JPEGs.
 */
async function withoutPlace(result: ImagePickerResult): Promise<ImagePickerResult> {
  for (const { uri, type, mimeType } of result.assets ?? []) {
    if (type === 'image' && mimeType !== 'image/png')
      await requireNativeModule<PickedFiles>('PickedFiles').forgetPlace(uri);
  }
  return result;
}

/** Files of any kind from the document picker, copied to where the app can read them. */
export const pickDocuments = (choice: DocumentChoice) => unfinishedUntil(pickAndCopy(choice));

async function pickAndCopy({ several, maxBytes }: DocumentChoice): Promise<PickedItem[]> {
  // The picker's own copy is made while nothing can be drawn: of a long film, or of one in a cloud, that takes too long.
  const { assets } = await getDocumentAsync({ multiple: several, copyToCacheDirectory: false });
  if (!assets) return [];
  const files = requireNativeModule<PickedFiles>('PickedFiles');
  return Promise.all(
    assets.map(async ({ uri, name, mimeType, size }) => {
      const item = { name, type: mimeType ?? null, video: mimeType?.startsWith('video/') ?? false };
      if (maxBytes && size && size > maxBytes) return { ...item, uri, size };
      const copy = await files.copy(uri);
      return { ...item, uri: copy, size: new File(copy).size };
    }),
  );
}

/** The system opens its camera for photos or for videos, never for both. */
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
  return (result.assets ?? []).map(({ uri, fileName, mimeType, type }) => {
    const video = type === 'video';
    const name = fileName && !MADE_UP.test(fileName) ? fileName : null;
    // The phone tells the size of the original, and a picture was made smaller since.
    const item = { uri, name, type: mimeType ?? null, size: new File(uri).size, video };
    if (video || /^image\/(png|jpeg)$/.test(mimeType ?? '')) return item;
    // The phone turns a picture of any other kind into a JPEG, but leaves it the old name and type.
    return { ...item, name: name?.replace(/(\.\w+)?$/, '.jpg') ?? null, type: 'image/jpeg' };
  });
}

/** What the phone calls a picture that was cropped or just taken: "3fa85f64-5717-4562-b3fc-2c963f66afa6.jpeg". */
const MADE_UP = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}\.\w+$/i;
