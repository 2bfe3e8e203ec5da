/*
 * Plays a film or a recording and finds out why when the player fails. A failure before the start
 * leads to a question for a new address, which is tried out with a request of its own. The outcome
 * moves the state on: back to the player, to a card with another try, or to a card that says there
 * is no preview. A recording gets an icon and its transcript around the same player.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isForeground } from '#/platform/appState';
import { useScreenFocused } from '#/platform/screenFocused';
import { VideoPlayer } from '#/platform/video';
import { placeNow } from '#/ui/goingOn';
import { Icon } from '#/ui/icon';
import { createStyles, DarkColours } from '#/ui/theme';
import { palette, type } from '#/ui/tokens';
import type { ViewedFile } from '../viewerHandoff';
import { Card } from './card';
import { Waiting } from './waiting';

/**
 * In milliseconds, for the request that tries out an address.
 */
const LONGEST_SILENCE = 10_000;

interface PlayedPageProps {
  file: ViewedFile;
  kind: 'video' | 'audio';
  onShare: () => void;
}

/** A film or a recording, which begins at once. */
export function PlayedPage({ file, kind, onShare }: PlayedPageProps) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const inFront = useScreenFocused();
  // The renewed flag says that this address already came from asking again; begins says whether
  // the player may start by itself.
  const [source, setSource] = useState({ url: file.url, renewed: false, begins: true });
  const [state, setState] = useState<'plays' | 'asks' | 'lost' | 'unplayable'>('plays');

  /** To a player a lost connection, an address that has run out and a file that it can't read are the same. */
  const ask = () => {
    setState('asks');
    // Taken before the wait, so that it can be asked afterwards whether the person is still at the
    // same place.
    const stillHere = placeNow();
    reachableAddress(api, file.id).then(
      (url) => {
        // When the person has turned to something else, nothing begins to play behind it.
        setSource({ url, renewed: true, begins: stillHere() && isForeground() });
        // Here source is still the one that failed. If it was the first address, the new one gets
        // its turn; if it was a renewed one, the file can be reached and yet doesn't play, so the
        // fault lies with the file.
        setState(source.renewed ? 'unplayable' : 'plays');
      },
      () => setState('lost'),
    );
  };
  // Clears renewed, so that another failure before the start asks for a new address again and
  // isn't taken for an unplayable file.
  const retry = () => {
    setSource({ ...source, renewed: false, begins: true });
    setState('plays');
  };

  if (state === 'asks') return <Waiting />;
  if (state === 'unplayable') return <Card file={file} onShare={onShare} />;
  if (state === 'lost') return <Card file={file} note="Couldn't load it." onRetry={retry} />;
  // Playback that breaks off after it has begun has shown that the file can be played, so it goes
  // straight to the card with another try. A player that never began leads to ask.
  const player = (
    <VideoPlayer
      autoPlay={inFront && source.begins}
      uri={source.url}
      onFail={(begun) => (begun ? setState('lost') : ask())}
      style={{ flex: 1 }}
    />
  );
  if (kind === 'video') return player;
  return (
    <DarkColours>
      <Recording transcript={file.clip?.transcript}>{player}</Recording>
    </DarkColours>
  );
}

/** Where the file is now. Fails unless it can be loaded from there. */
async function reachableAddress(api: Api, id: string): Promise<string> {
  // A failure here rejects as well, and ask shows it as a lost connection.
  const { file } = await api.fileInfo(id);
  const loading = new AbortController();
  const patience = setTimeout(() => loading.abort(), LONGEST_SILENCE);
  try {
    // When the time is up the abort makes this reject. An answer such as 404 doesn't: fetch
    // resolves with it, hence the look at ok.
    const { ok, status } = await fetch(file.url, { signal: loading.signal });
    if (!ok) throw new ApiError("Couldn't load it.", status);
    return file.url;
  } finally {
    // Runs after success and failure alike, so no timer is left behind.
    clearTimeout(patience);
    // It's enough that the file comes.
    loading.abort();
  }
}

interface RecordingProps {
  transcript: string | null | undefined;
  /** Its player. */
  children: React.ReactNode;
}

function Recording({ transcript, children }: RecordingProps) {
  const styles = useStyles();
  return (
    <View style={styles.recording}>
      <View style={styles.tile}>
        <Icon name="audio-lines" size={44} color={palette.signal400} />
      </View>
      {transcript ? <Text style={styles.transcript}>{transcript}</Text> : null}
      <View style={styles.player}>{children}</View>
    </View>
  );
}

/**
 * The player has flex: 1 and no height of its own, so the box around it in a recording sets one.
 */
const useStyles = createStyles((c) => ({
  recording: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, paddingHorizontal: 24 },
  tile: {
    width: 96,
    height: 96,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.06)',
  },
  transcript: { ...type.bodyLg, color: c.textBody, textAlign: 'center' },
  player: { alignSelf: 'stretch', height: 120 },
}));
