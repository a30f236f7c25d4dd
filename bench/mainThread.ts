import type { Page } from 'playwright-core';

interface TraceEvent {
  readonly name: string;
  readonly pid: number;
  readonly tid: number;
  /** CPU time in microseconds. */
  readonly tdur?: number;
  readonly args: { readonly name?: string };
}

interface Work {
  /** CPU time of each task on the page's main thread, in milliseconds. */
  readonly tasks: readonly number[];
  readonly frames: number;
}

/**
 * Returns the main thread's work while `run` runs. Measures CPU time, so that other programs on
 * this machine don't count.
 */
async function measureWork(page: Page, run: () => Promise<unknown>): Promise<Work> {
  const browser = page.context().browser();
  if (!browser) throw new Error('Tracing the page failed: its context belongs to no browser');
  const timeline = 'disabled-by-default-devtools.timeline';
  await browser.startTracing(page, { categories: [timeline, `${timeline}.frame`] });
  await run();
  const trace = JSON.parse(String(await browser.stopTracing()));
  const events: TraceEvent[] = trace.traceEvents;
  const thread = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`;
  const pages = new Set(
    events
      .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
      .map(thread),
  );
  return {
    tasks: events
      .filter((event) => event.name === 'RunTask' && pages.has(thread(event)))
      .map(({ tdur = 0 }) => tdur / 1000),
    frames: events.filter(({ name }) => name === 'DrawFrame').length,
  };
}

const sum = (tasks: readonly number[]) => tasks.reduce((all, task) => all + task, 0);

/** Returns the CPU time of the longest task on the main thread, in milliseconds. */
export const measureLongestTask = async (
  page: Page,
  run: () => Promise<unknown>,
): Promise<number> => Math.max(0, ...(await measureWork(page, run)).tasks);

/** Returns the main thread's total CPU time in milliseconds: scripts, styles and painting. */
export const measureBusyTime = async (page: Page, run: () => Promise<unknown>): Promise<number> =>
  sum((await measureWork(page, run)).tasks);

/** Measures a page that nobody touches. Both figures are per second. */
export async function measureIdleWork(page: Page, seconds: number) {
  const { tasks, frames } = await measureWork(page, () => page.waitForTimeout(seconds * 1000));
  return { busy: sum(tasks) / seconds, frames: frames / seconds };
}

/**
 * Returns the lower quartile. Other programs on this machine can only make a round slower, and at
 * least a quarter of the rounds are assumed to be undisturbed.
 */
export const lowerQuartile = (values: readonly number[]) =>
  [...values].sort((one, other) => one - other)[Math.floor(values.length / 4)] ?? 0;
