/** How long one sign of typing counts when no other follows. */
const TYPING_EXPIRES_MS = 7000;
const REPEAT_MS = 2000;
const IDLE_MS = 3000;

/** Until when each member counts as typing, in milliseconds. */
export type Typists = ReadonlyMap<string, number>;

/** Tells others of one's own typing: at its first key, now and then while it goes on, and when it ends. */
export function typingSender(send: (typing: boolean) => void, now: () => number = Date.now) {
  let typing = false;
  let told = Number.NEGATIVE_INFINITY;
  let idle: ReturnType<typeof setTimeout> | undefined;

  const stop = () => {
    clearTimeout(idle);
    if (typing) send(false);
    typing = false;
    told = Number.NEGATIVE_INFINITY;
  };
  const update = (isTyping: boolean) => {
    if (!isTyping) return stop();
    if (!typing || now() - told >= REPEAT_MS) {
      send(true);
      told = now();
    }
    typing = true;
    clearTimeout(idle);
    idle = setTimeout(stop, IDLE_MS);
  };
  return { update, stop };
}

/** The same map when nobody has expired: nothing is drawn again then. */
export function stillTyping(typists: Typists, at: number): Typists {
  const still = [...typists].filter(([, until]) => until > at);
  return still.length === typists.size ? typists : new Map(still);
}

export function applyTyping(typists: Typists, memberId: string, typing: boolean, at: number): Typists {
  if (typing) return new Map(typists).set(memberId, at + TYPING_EXPIRES_MS);
  if (!typists.has(memberId)) return typists;
  const others = new Map(typists);
  others.delete(memberId);
  return others;
}

export function typingLabel(names: readonly string[]): string {
  const [first, second, third] = names;
  switch (names.length) {
    case 0:
      return '';
    case 1:
      return `${first} is typing`;
    case 2:
      return `${first} and ${second} are typing`;
    case 3:
      return `${first}, ${second} and ${third} are typing`;
    default:
      return `${first}, ${second} and ${names.length - 2} others are typing`;
  }
}
