import { type Check, listOf, withFields, withId } from '#/core/records/check';
import { type Abort, EMPTY, type Method, notWickloft, request, UNREADABLE } from './request';

/** Fields that a call sends just as its caller gives them. */
export type Fields = object;

export type Calls = ReturnType<typeof callsTo>;

/**
 * The calls of one account and workspace, each named after what its answer promises. An answer
 * without it has failed: a hotel's sign-in page must not pass for an empty list or a sent message.
 */
export function callsTo(server: string, token: string | null, workspaceId: string | null) {
  const ask = (method: Method, path: string, body?: unknown, abort?: Abort) =>
    request(server, token, workspaceId, method, path, body, abort);
  const read = async <T>(check: Check<T>, method: Method, path: string, body?: unknown, abort?: Abort) =>
    expectAnswer(check, await ask(method, path, body, abort));

  return {
    /** Nobody reads the answer, which may be empty. */
    send: async (method: Method, path: string, body?: unknown): Promise<void> =>
      expectSuccess(await ask(method, path, body)),
    /** What the check makes of the answer. */
    read,
    /** Records of which only the id is needed. */
    list: <T extends { id: string }>(method: Method, path: string, body?: unknown) =>
      read(listOf(withId<T>), method, path, body),
    /** One such record. */
    record: <T extends { id: string }>(method: Method, path: string, body?: unknown) =>
      read(withId<T>, method, path, body),
    /** An object with at least the `promised` fields. A change that promises none may be answered by nothing. */
    answer: async <T extends object>(
      promised: readonly (keyof T & string)[],
      method: Method,
      path: string,
      body?: unknown,
    ): Promise<T> => {
      const check = withFields<T>(promised);
      if (method === 'GET' || promised.length > 0) return read(check, method, path, body);
      const given = await ask(method, path, body);
      expectSuccess(given);
      return { ...check(given) } as T;
    },
  };
}

export function expectAnswer<T>(check: Check<T>, answer: unknown): T {
  const checked = answer === EMPTY || answer === UNREADABLE ? undefined : check(answer);
  if (checked === undefined) throw notWickloft();
  return checked;
}

export function expectSuccess(answer: unknown): void {
  if (answer === UNREADABLE) throw notWickloft();
}

/** "?a=1&b=two+words" of the values that aren't empty, or "". */
export function query(values: Record<string, string | number | boolean | null | undefined>): string {
  const filled = Object.entries(values).filter(([, value]) => value);
  if (filled.length === 0) return '';
  return `?${new URLSearchParams(filled.map(([name, value]) => [name, value === true ? '1' : String(value)]))}`;
}
