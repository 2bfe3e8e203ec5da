/** What a blocked task needs, and the way to unblock it. */
export function TaskBlocked() {
  return null;
}
