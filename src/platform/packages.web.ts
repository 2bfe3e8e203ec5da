/*
 * Notes what would have been opened, but throws before noting an installer when `phoneAnswers` has
 * none.
 */
import { noteAsked, phoneAnswers } from './testing';

export async function openInstaller(uri: string): Promise<void> {
  if (!phoneAnswers().installer) throw new Error("A browser can't install the app.");
  noteAsked('installer', uri);
}

export async function openInstallPermission(applicationId: string): Promise<void> {
  noteAsked('install permission', applicationId);
}
