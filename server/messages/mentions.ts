/** Whether a text calls on `handle`: "hi @ana" and "(@Ana)" do; "x@ana" and "@ana-b" don't. */
export function mentionsHandle(text: string, handle: string): boolean {
  if (!handle) return false;
  const literal = handle.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  return new RegExp(`(?:^|[^\\w@])@${literal}(?![\\w-])`, 'i').test(text);
}
