/** The server's time. Tests may move it; it goes on from there. */
export class Clock {
  private offset = 0;

  now(): number {
    return Date.now() + this.offset;
  }

  /** Null brings the real time back. */
  set(now: number | null): void {
    this.offset = now === null ? 0 : now - Date.now();
  }
}
