/*
 * Picks files through the browser's own file dialog. Each function opens it with other options,
 * waits for the chosen files and turns them into items whose addresses are object URLs. A square
 * picture is redrawn on a canvas in between. Closing the dialog without a choice gives an empty
 * list or null, not an error.
 */
import type { DocumentChoice, PickedItem } from './types';

export type { PickedItem } from './types';

export async function pickMedia(limit: number): Promise<PickedItem[]> {
  const files = await chooseFiles({ accept: 'image/*,video/*', multiple: limit > 1 });
  // The dialog knows only one file or several, so the limit is applied afterwards: of five files
  // with a limit of 3, the first three stay.
  return files.slice(0, limit).map(itemOf);
}

export async function pickSquarePicture(quality: number): Promise<PickedItem | null> {
  const [file] = await chooseFiles({ accept: 'image/*' });
  return file ? itemOf(await cropToSquare(file, quality)) : null;
}

export async function takePhotoOrVideo(): Promise<PickedItem | null> {
  const [file] = await chooseFiles({ accept: 'image/*,video/*', capture: 'environment' });
  return file ? itemOf(file) : null;
}

export async function pickDocuments({ several }: DocumentChoice): Promise<PickedItem[]> {
  return (await chooseFiles({ multiple: several })).map(itemOf);
}

/** The browser's file dialog. On a phone `capture` makes it the camera. */
function chooseFiles(options: { accept?: string; multiple?: boolean; capture?: string }): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true, ...options });
  document.body.append(input);
  return new Promise((resolve) => {
    const finish = () => {
      // Runs after a choice and after a cancel, so the input leaves the page either way. After a
      // cancel there are no files, and the promise still resolves.
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    input.click();
  });
}

function itemOf(file: File): PickedItem {
  return {
    uri: URL.createObjectURL(file),
    name: file.name,
    type: file.type || null,
    size: file.size,
    video: file.type.startsWith('video/'),
  };
}

/** Keeps the middle of the picture. One that is square already, or that can't be drawn, stays as it is. */
async function cropToSquare(file: File, quality: number): Promise<File> {
  // A file that the browser can't decode becomes null here and is returned unchanged below.
  const picture = await createImageBitmap(file).catch(() => null);
  if (!picture || picture.width === picture.height) return file;
  const side = Math.min(picture.width, picture.height);
  const canvas = new OffscreenCanvas(side, side);
  // A negative offset pushes the edges off the canvas: at 400 by 300 the side is 300 and x is -50,
  // so 50 pixels go on the left and on the right.
  canvas.getContext('2d')?.drawImage(picture, (side - picture.width) / 2, (side - picture.height) / 2);
  // JPEG stays JPEG, any other type is written as PNG, for which `quality` has no effect.
  const type = file.type === 'image/jpeg' ? file.type : 'image/png';
  return new File([await canvas.convertToBlob({ type, quality })], file.name, { type });
}
