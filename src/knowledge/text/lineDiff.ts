export type DiffLine =
  /** "del" stands only in the old text, "add" only in the new one. */
  | { kind: 'same' | 'del' | 'add'; text: string }
  /** So many unchanged lines. */
  | { kind: 'fold'; count: number };

/** How many pairs of lines are compared at most. Texts that would take more are told apart no further. */
const MOST_PAIRS = 1_000_000;

/** What became of each line. Of all ways to tell it with the fewest changes, the one that deletes first. */
export function lineDiff(before: string, after: string): DiffLine[] {
  const old = before.split('\n');
  const now = after.split('\n');
  const shorter = Math.min(old.length, now.length);
  let head = 0;
  while (head < shorter && old[head] === now[head]) head += 1;
  let tail = 0;
  while (tail < shorter - head && old.at(-1 - tail) === now.at(-1 - tail)) tail += 1;
  return [
    ...lines('same', old.slice(0, head)),
    ...middleDiff(old.slice(head, old.length - tail), now.slice(head, now.length - tail)),
    ...lines('same', old.slice(old.length - tail)),
  ];
}

function lines(kind: 'same' | 'del' | 'add', texts: string[]): DiffLine[] {
  return texts.map((text) => ({ kind, text }));
}

function middleDiff(old: string[], now: string[]): DiffLine[] {
  // Lines of only one text say nothing about what both share, and a rewritten text is full of them.
  const inOld = new Set(old);
  const inNow = new Set(now);
  const oldKnown = old.filter((text) => inNow.has(text));
  const nowKnown = now.filter((text) => inOld.has(text));
  const endings = sharedEndings(oldKnown, nowKnown);
  if (!endings) return [...lines('del', old), ...lines('add', now)];
  let { common } = endings;
  let oldLeft = oldKnown.length;
  let nowLeft = nowKnown.length;

  const diff: DiffLine[] = [];
  let i = 0;
  let j = 0;
  while (i < old.length && j < now.length) {
    const text = old[i] as string;
    const other = now[j] as string;
    const same = text === other;
    const deleted = !same && (!inNow.has(text) || endings.have(common, oldLeft - 1, nowLeft));
    diff.push(same ? { kind: 'same', text } : deleted ? { kind: 'del', text } : { kind: 'add', text: other });
    if (same) common -= 1;
    if (same || deleted) {
      i += 1;
      if (inNow.has(text)) oldLeft -= 1;
    }
    if (!deleted) {
      j += 1;
      if (inOld.has(other)) nowLeft -= 1;
    }
  }
  return [...diff, ...lines('del', old.slice(i)), ...lines('add', now.slice(j))];
}

/**
 * How many lines two texts have in common, in one order, and whether their ends still have so many. A table of all
 * pairs of lines would tell too, but takes a phone a second where this takes as long as there are changes. Null
 * when it would take too long.
 */
function sharedEndings(old: string[], now: string[]) {
  const flipped = old.length > now.length;
  const short = [...(flipped ? now : old)].reverse();
  const long = [...(flipped ? old : now)].reverse();
  /**
   * How many lines of the shorter text are passed at most: by how many of them are skipped, and then by how
   * far the search is ahead in it, compared to the longer text. Skipping lines of the longer one is free.
   */
  const passed: Int32Array[] = [];
  const at = (ahead: number) => ahead + long.length;
  while ((passed.at(-1)?.[at(short.length - long.length)] ?? -1) < short.length) {
    const skipped = passed.length;
    if (skipped * long.length > MOST_PAIRS) return null;
    const before = passed.at(-1);
    const reach = new Int32Array(at(skipped) + 2);
    for (let ahead = skipped; ahead >= -long.length; ahead -= 1) {
      let lines = Math.max((before?.[at(ahead - 1)] ?? -1) + 1, reach[at(ahead + 1)] as number);
      while (lines < short.length && short[lines] === long[lines - ahead]) lines += 1;
      reach[at(ahead)] = lines;
    }
    passed.push(reach);
  }
  return {
    common: short.length - passed.length + 1,
    have(common: number, ofOld: number, ofNow: number): boolean {
      const [ofShort, ofLong] = flipped ? [ofNow, ofOld] : [ofOld, ofNow];
      return (passed[ofShort - common]?.[at(ofShort - ofLong)] ?? -1) >= ofShort;
    },
  };
}

/** Folds what is unchanged, but for `context` lines beside each change. A fold stands for two lines or more. */
export function foldDiff(diff: DiffLine[], context = 2): DiffLine[] {
  const folded: DiffLine[] = [];
  let start = 0;
  while (start < diff.length) {
    let end = start;
    while (diff[end]?.kind === 'same') end += 1;
    const above = start === 0 ? 0 : context;
    const below = end === diff.length ? 0 : context;
    const count = end - start - above - below;
    if (count > 1) {
      folded.push(
        ...diff.slice(start, start + above),
        { kind: 'fold', count },
        ...diff.slice(end - below, end),
      );
    } else {
      folded.push(...diff.slice(start, end));
    }
    const change = diff[end];
    if (change) folded.push(change);
    start = end + 1;
  }
  return folded;
}
