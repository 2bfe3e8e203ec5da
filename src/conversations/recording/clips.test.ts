/*
 * Checks how recorder reports become levels from 0 to 100, and what a voice clip holds when
 * nothing was heard.
 */
import { heard, NO_TAKE, voiceClip } from './clips';

const levelsOf = (reports: [durationMs: number, level: number | null][]) =>
  reports.reduce((take, [durationMs, level]) => heard(take, { durationMs, level }), NO_TAKE).levels;

test('hears silence from 55 decibels down, and each moment once', () => {
  const reports: [number, number | null][] = [
    [80, -160],
    [160, -55],
    [160, 0],
    [240, -27.5],
    [320, 0],
    [400, null],
  ];
  // The second report at 160 ms is dropped although it is louder. -27.5 gives (27.5 / 55) * 100 =
  // 50, and a null level counts as 0.
  expect(levelsOf(reports)).toEqual([0, 0, 50, 100, 0]);
});

test('names a clip by the moment it is sent, and draws one without levels flat', () => {
  jest.useFakeTimers({ now: new Date('2026-03-05T14:07:09.420Z') });
  const { file, meta } = voiceClip('file:///take', NO_TAKE);
  expect(file.name).toBe('voice-clip-2026-03-05-14-07-09.m4a');
  expect(Object.keys(meta)).toEqual(['kind', 'durationMs', 'waveform', 'transcript']);
  expect(meta.waveform).toEqual(Array(64).fill(12));
  jest.useRealTimers();
});
