/** What happened to the task, and the comments on it. */
export function TaskActivity() {
  return null;
}
