/** What an agent is told first: a message without the call on the agent that it opens with. */
export function briefFor(text: string, handle: string): string {
  const call = `@${handle}`.toLowerCase();
  const message = text.trimStart();
  const rest = message.slice(call.length);
  const calls = message.toLowerCase().startsWith(call) && !/^[\w-]/.test(rest);
  return calls ? rest.trimStart() : text;
}
