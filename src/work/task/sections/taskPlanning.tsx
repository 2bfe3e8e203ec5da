/** The plan that several agents make for the task. */
export function TaskPlanning() {
  return null;
}
