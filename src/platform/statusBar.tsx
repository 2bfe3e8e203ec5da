import { StatusBar } from 'react-native';

/** The colour of the clock and signs at the top of the phone. The one that was drawn last holds. */
export function StatusBarContent({ colour }: { colour: 'light' | 'dark' }) {
  return <StatusBar barStyle={colour === 'light' ? 'light-content' : 'dark-content'} />;
}
