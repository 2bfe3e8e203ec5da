import type { Sockets } from '../events/sockets';
import { Refusal } from '../http/refusal';
import type { Clock } from './clock';
import { People } from './people';
import type { Space } from './space';

interface WorldOptions {
  clock: Clock;
  sockets: Sockets;
  /** The address under which this server's files are found. */
  origin: () => string;
  /** Agents and transcripts take moments in place of seconds. */
  quick: boolean;
}

/** Everything that the server knows. A reset makes a new one. */
export class World {
  readonly people = new People();
  readonly spaces = new Map<string, Space>();
  readonly clock: Clock;
  readonly sockets: Sockets;
  readonly origin: () => string;
  readonly quick: boolean;
  private readonly timers = new Set<ReturnType<typeof setTimeout>>();
  private readonly chores = new Set<() => void>();

  constructor(options: WorldOptions) {
    this.clock = options.clock;
    this.sockets = options.sockets;
    this.origin = options.origin;
    this.quick = options.quick;
  }

  /** Does something after `ms`, or sooner when the server runs for tests, unless the world ends first. */
  later(ms: number, work: () => void): () => void {
    const timer = setTimeout(
      () => {
        this.timers.delete(timer);
        attempt(work);
      },
      this.quick ? Math.min(ms / 20, 150) : ms,
    );
    this.timers.add(timer);
    return () => {
      clearTimeout(timer);
      this.timers.delete(timer);
    };
  }

  /** Adds a check that runs again and again: what is due by the server's clock, say. */
  regularly(chore: () => void): void {
    this.chores.add(chore);
  }

  runChores(): void {
    for (const chore of this.chores) attempt(chore);
  }

  stop(): void {
    for (const timer of this.timers) clearTimeout(timer);
    this.timers.clear();
    this.chores.clear();
  }
}

/** Work that nobody waits for must not end the process; what it was meant to change may be gone. */
export function attempt(work: () => void): void {
  try {
    work();
  } catch (error) {
    if (!(error instanceof Refusal)) console.error(error);
  }
}
