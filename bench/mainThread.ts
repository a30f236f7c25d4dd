import type { Page } from 'playwright-core';

interface TraceEvent {
  readonly name: string;
  readonly pid: number;
  readonly tid: number;
  /** Microseconds of processor time. */
  readonly tdur?: number;
  readonly args: { readonly name?: string };
}

/**
 * How long the page kept its processor busy at a stretch, each time while `run` went on, in
 * milliseconds. What other programs take of this machine doesn't count.
 */
async function tasksOf(page: Page, run: () => Promise<unknown>): Promise<number[]> {
  const browser = page.context().browser();
  if (!browser) throw new Error('The page has no browser of its own');
  await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline'] });
  await run();
  const trace = JSON.parse(String(await browser.stopTracing()));
  const events: TraceEvent[] = trace.traceEvents;
  const thread = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`;
  const pages = new Set(
    events
      .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
      .map(thread),
  );
  return events
    .filter((event) => event.name === 'RunTask' && pages.has(thread(event)))
    .map(({ tdur = 0 }) => tdur / 1000);
}

export const longestTask = async (page: Page, run: () => Promise<unknown>): Promise<number> =>
  Math.max(0, ...(await tasksOf(page, run)));

/** All of it: scripts, styles, and handing over what was drawn. */
export const busyTime = async (page: Page, run: () => Promise<unknown>): Promise<number> =>
  (await tasksOf(page, run)).reduce((sum, task) => sum + task, 0);
