/** The agent that works on the task, and what it hands in. */
export function TaskAgent() {
  return null;
}
