import type { ComponentType } from 'react';
import { readPref, writePref } from '#/core/session/preferences';
import {
  type CrashEvent,
  type CrashTrace,
  startCrashReports,
  wrapCrashReports,
} from '#/platform/crashReports';
import { crashKey } from '#/platform/device';
import { configureTraces } from '#/platform/observe';
import { scrub } from './scrub';

/** Whether this build reports crashes at all. */
export const CRASH_REPORTS = Boolean(crashKey);

/** What routes carry of people's work: it never becomes part of a trace. */
const HIDDEN_PARAMETERS = [
  'id',
  'q',
  'room',
  'thread',
  'message',
  'todo',
  'where',
  'draft',
  'file',
  'handle',
  'code',
  'context',
  'share',
  'scope',
  'focus',
  'roomId',
  'meetingId',
  'memberId',
];

/** Steps that would tell what someone typed, touched or asked of the server. */
const PRIVATE_STEPS = ['console', 'xhr', 'fetch', 'ui.input', 'touch'];

/** Comes before the first screen draws. */
export function startTelemetry(): void {
  configure(sharesPerformance());
  if (crashKey) startCrashReports(crashKey, { trace: scrubTrace, event: scrubEvent });
}

export function sharesPerformance(): boolean {
  return readPref('sharePerformance') !== 'off';
}

export function setSharesPerformance(on: boolean): void {
  writePref('sharePerformance', on ? 'on' : 'off');
  configure(on);
}

export function withCrashReports<Props extends Record<string, unknown>>(
  component: ComponentType<Props>,
): ComponentType<Props> {
  return CRASH_REPORTS ? wrapCrashReports(component) : component;
}

function configure(sending: boolean): void {
  try {
    configureTraces({ sending, hiddenParameters: HIDDEN_PARAMETERS });
  } catch {}
}

function scrubTrace<Trace extends CrashTrace>(trace: Trace): Trace | null {
  const { data: _dropped, ...kept } = trace;
  if (PRIVATE_STEPS.includes(trace.category ?? '')) return null;
  return { ...kept, ...(trace.message && { message: scrub(trace.message) }) } as Trace;
}

/** The crash as it may be reported: what happened, and nothing of who was at work or with what. */
function scrubEvent<Event extends CrashEvent>(event: Event): Event {
  if (event.message) event.message = scrub(event.message);
  for (const exception of event.exception?.values ?? []) {
    if (exception.value) exception.value = scrub(exception.value);
  }
  delete event.request;
  delete event.user;
  delete event.extra;
  return event;
}
