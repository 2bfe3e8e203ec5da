import { type Method, notWickloft, request, UNREADABLE } from './request';

/** Fields that a call sends just as its caller gives them. */
export type Fields = object;

export type Calls = ReturnType<typeof callsTo>;

/**
 * The calls of one account and workspace, each named after what its answer promises. An answer
 * without it has failed: a hotel's sign-in page must not pass for an empty list or a sent message.
 */
export function callsTo(server: string, token: string | null, workspaceId: string | null) {
  const ask = (method: Method, path: string, body?: unknown) =>
    request(server, token, workspaceId, method, path, body);

  return {
    /** Nobody reads the answer. */
    send: async (method: Method, path: string, body?: unknown): Promise<void> => {
      await ask(method, path, body);
    },
    list: async <T>(method: Method, path: string, body?: unknown) =>
      expectList<T>(await ask(method, path, body)),
    /** A record with its id. */
    record: async <T extends { id: string }>(method: Method, path: string, body?: unknown) =>
      expectRecord<T>(await ask(method, path, body)),
    /** An object with at least the `promised` fields. */
    answer: async <T extends object>(
      promised: readonly (keyof T & string)[],
      method: Method,
      path: string,
      body?: unknown,
    ) => expectFields<T>(await ask(method, path, body), promised),
  };
}

export function expectList<T>(answer: unknown): T[] {
  if (!Array.isArray(answer)) throw notWickloft();
  return answer;
}

export function expectRecord<T extends { id: string }>(answer: unknown): T {
  return expectFields<T>(answer, ['id']);
}

function expectFields<T extends object>(answer: unknown, promised: readonly (keyof T & string)[] = []): T {
  if (typeof answer !== 'object' || answer === null || answer === UNREADABLE || Array.isArray(answer)) {
    throw notWickloft();
  }
  const fields = answer as T;
  if (promised.some((name) => fields[name] === undefined || fields[name] === null)) throw notWickloft();
  return fields;
}

/** "?a=1&b=two+words" of the values that aren't empty, or "". */
export function query(values: Record<string, string | number | boolean | null | undefined>): string {
  const filled = Object.entries(values).filter(([, value]) => value);
  if (filled.length === 0) return '';
  return `?${new URLSearchParams(filled.map(([name, value]) => [name, value === true ? '1' : String(value)]))}`;
}
