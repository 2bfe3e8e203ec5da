/*
 * Records the microphone in a browser and reports its loudness as it goes. One stream feeds both
 * the recorder and an analyser; a timer reads the analyser until `stop`, which waits for the saved
 * recording before it ends the stream and closes the audio context.
 */
import { askMedia, endStream, mediaPermission } from './mediaPermission';
import { recordStream } from './mediaRecording';
import { hushSounds } from './soundTurns';
import type { Permission, RecorderReport, Recording } from './types';

export type { RecorderReport, Recording } from './types';

export function microphonePermission(): Promise<Permission> {
  return mediaPermission('microphone');
}

export function askMicrophone(): Promise<boolean> {
  return askMedia({ audio: true });
}

export async function startRecording(
  everyMs: number,
  onReport: (report: RecorderReport) => void,
): Promise<Recording> {
  hushSounds();
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  const context = new AudioContext();
  const analyser = new AnalyserNode(context, { fftSize: 4096 });
  context.createMediaStreamSource(stream).connect(analyser);
  const samples = new Float32Array(analyser.fftSize);

  const recording = recordStream(stream, 'audio/mp4');
  const start = performance.now();
  const reports = setInterval(() => {
    analyser.getFloatTimeDomainData(samples);
    // A trough counts as much as a peak: samples of 0.1 and -0.5 give 0.5, about -6 dB. Pure
    // silence gives 0, whose logarithm is minus infinity, hence the floor below.
    const loudest = samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);
    // The phone's recorder calls silence -160.
    const level = Math.max(-160, 20 * Math.log10(loudest));
    onReport({ durationMs: Math.round(performance.now() - start), level });
  }, everyMs);

  return {
    async stop() {
      // The timer goes first, so no report follows while the rest is awaited.
      clearInterval(reports);
      recording.stop();
      const uri = await recording.saved;
      endStream(stream);
      if (context.state !== 'closed') await context.close();
      return uri;
    },
  };
}
