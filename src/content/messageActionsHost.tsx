export function MessageActionsHost() {
  return null;
}
