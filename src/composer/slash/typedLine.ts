type TypedLine =
  /** Began with "//": `text` has one slash less. */
  | { kind: 'escaped'; text: string }
  | { kind: 'command'; name: string; rest: string }
  | { kind: 'text'; text: string };

/** Reads a finished line: "/todo milk" is a command, "/2fa" and "/todo!" are text. */
export function readTyped(text: string): TypedLine {
  const line = text.trimStart();
  if (line.startsWith('//')) return { kind: 'escaped', text: line.slice(1) };
  const command = /^\/([a-z][a-z0-9-]*)(?!\S)(.*)$/is.exec(line);
  if (!command) return { kind: 'text', text };
  const [, name = '', rest = ''] = command;
  return { kind: 'command', name: name.toLowerCase(), rest: rest.trim() };
}

/** The command under way while a line is typed. Without `args`, its name is still being typed. */
export function typingCommand(text: string): { name: string; args?: string } | null {
  const command = /^\/([a-z0-9-]*)(?:\s(.*))?$/i.exec(text);
  if (!command || text.includes('\n')) return null;
  const [, name = '', args] = command;
  return { name: name.toLowerCase(), args };
}
