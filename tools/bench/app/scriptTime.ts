import type { BrowserContext, Page } from '@playwright/test';

/** Milliseconds that a page's scripts take for what happens in it, with what follows from that. */
export async function scriptTime(phone: BrowserContext, page: Page, happen: () => Promise<unknown>) {
  const browser = await phone.newCDPSession(page);
  // The thread's own time: it doesn't count what else the machine does.
  await browser.send('Performance.enable', { timeDomain: 'threadTicks' });
  const spent = async () => {
    const { metrics } = await browser.send('Performance.getMetrics');
    return (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? 0) * 1000;
  };
  const before = await spent();
  await happen();
  // The cache is written once things have calmed.
  await page.waitForTimeout(2000);
  const time = (await spent()) - before;
  await browser.detach();
  return time;
}

/** The best time of each measure. They take turns, so that whatever slows one down slows all of them. */
export async function bestOf<Name extends string>(
  rounds: number,
  measures: Record<Name, () => Promise<number>>,
): Promise<Record<Name, number>> {
  const names = Object.keys(measures) as Name[];
  const best = Object.fromEntries(names.map((name) => [name, Number.POSITIVE_INFINITY])) as Record<
    Name,
    number
  >;
  for (let round = 0; round < rounds; round++) {
    for (const name of names) best[name] = Math.min(best[name], await measures[name]());
  }
  return best;
}

/** Says what one thing costs against another, which is over its limit when it costs too many times as much. */
export function compare(what: string, cost: number, than: string, other: number, limit: number): void {
  const costs = `${cost.toFixed(1)} ms against ${other.toFixed(1)} ms`;
  console.log(
    `${what} takes ${(cost / other).toFixed(2)} times as long as ${than} (${costs}; at most ${limit}).`,
  );
  if (cost / other > limit) process.exitCode = 1;
}
