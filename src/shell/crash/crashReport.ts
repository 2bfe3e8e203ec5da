import { scrub } from '#/core/reports/scrub';

const LONGEST = 240;

/** One line on what went wrong, for the person who sees it happen. */
export function crashSummary(failure: unknown): string {
  const line = scrub(messageOf(failure).trim().split('\n', 1)[0] ?? '').trim();
  if (!line) return 'Something went wrong while drawing this screen.';
  return line.length > LONGEST ? `${line.slice(0, LONGEST - 3)}…` : line;
}

/** Everything that helps whoever mends it. */
export function crashDetails(failure: unknown, componentStack: string | null | undefined): string {
  const text =
    failure instanceof Error ? `${failure.message}\n${failure.stack ?? ''}` : String(failure ?? '');
  const parts = [scrub(text).trim()];
  if (componentStack?.trim()) parts.push(`Component stack:\n${scrub(componentStack).trimEnd()}`);
  return parts.join('\n\n');
}

export function messageOf(failure: unknown): string {
  if (failure instanceof Error) return failure.message;
  return typeof failure === 'string' ? failure : '';
}
