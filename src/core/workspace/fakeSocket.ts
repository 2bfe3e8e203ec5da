/** Stands in for the platform's socket in tests, which play the server. */
export class FakeSocket {
  static readonly OPEN = 1;
  private static made: FakeSocket[] = [];

  /**
   * Empties the list, so that `last` and `count` tell only of sockets made since this call.
   */
  static install(): void {
    FakeSocket.made = [];
    Object.assign(globalThis, { WebSocket: FakeSocket });
  }
  static get last(): FakeSocket {
    const socket = FakeSocket.made.at(-1);
    if (!socket) throw new Error('Nothing has connected.');
    return socket;
  }
  /**
   * Closed and lost sockets still count, so a reconnect raises this by one.
   */
  static get count(): number {
    return FakeSocket.made.length;
  }

  readyState = 0;
  sent: unknown[] = [];
  onopen: (() => void) | null = null;
  onmessage: ((event: { data: string }) => void) | null = null;
  onclose: (() => void) | null = null;
  onerror: (() => void) | null = null;

  constructor(readonly url: string) {
    FakeSocket.made.push(this);
  }
  send(text: string): void {
    if (this.readyState !== FakeSocket.OPEN) throw new Error('The socket is not open.');
    // Kept parsed, so tests compare values instead of JSON text. Text that isn't JSON throws here.
    this.sent.push(JSON.parse(text));
  }
  /**
   * Calls no handler, unlike `lose`. Afterwards `send` throws.
   */
  close(): void {
    this.readyState = 3;
  }

  open(): void {
    // Set before the handler runs, so that `onopen` can already send.
    this.readyState = FakeSocket.OPEN;
    this.onopen?.();
  }
  receive(frame: object): void {
    this.receiveText(JSON.stringify(frame));
  }
  /**
   * Takes text as it is, so a test can also deliver broken JSON.
   */
  receiveText(data: string): void {
    this.onmessage?.({ data });
  }
  /** As platforms do it: an error, then the end. */
  lose(): void {
    this.readyState = 3;
    this.onerror?.();
    this.onclose?.();
  }
}
