import { copyText } from './clipboard';
import { families } from './fonts';
import { noteAsked } from './testing';

export async function shareText({ message, title }: { message: string; title?: string }): Promise<void> {
  noteAsked('share', { message, title });
  if ('share' in navigator) return openShareSheet({ text: message, title });
  await copyText(message);
  tell('Copied, since this browser has no share sheet.');
}

export async function shareFile(uri: string, about: { type?: string; title?: string } = {}): Promise<void> {
  noteAsked('share', { uri, ...about });
  const content = await (await fetch(uri)).blob();
  const name = about.title ?? uri.slice(uri.lastIndexOf('/') + 1);
  const file = new File([content], name, { type: about.type ?? content.type });
  if (navigator.canShare?.({ files: [file] })) return openShareSheet({ files: [file], title: about.title });
  saveFile(file);
}

/** Ends quietly when the person closes the sheet without choosing, as on the phone. */
async function openShareSheet(data: ShareData): Promise<void> {
  try {
    await navigator.share(data);
  } catch (error) {
    if (!(error instanceof DOMException && error.name === 'AbortError')) throw error;
  }
}

function saveFile(file: File): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  // The browser reads the address after the click has returned.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}

/** A line at the foot of the page that goes by itself and is in nobody's way. */
function tell(text: string): void {
  const line = document.createElement('output');
  line.textContent = text;
  line.style.cssText = `position: fixed; bottom: 88px; left: 50%; transform: translateX(-50%); z-index: 10000;
    padding: 10px 16px; border-radius: 20px; background: #2b2930; color: #ffffff; pointer-events: none;
    font: 14px ${families.sans}; white-space: nowrap;`;
  document.body.append(line);
  setTimeout(() => line.remove(), 2500);
}
