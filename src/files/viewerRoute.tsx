/*
 * The file viewer with light marks in the status bar.
 */
import { StatusBarContent } from '#/platform/statusBar';
import { FileViewerScreen } from './viewer/viewerScreen';

export function ViewerRoute() {
  return (
    <>
      <StatusBarContent colour="light" />
      <FileViewerScreen />
    </>
  );
}
