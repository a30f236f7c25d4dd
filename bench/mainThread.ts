import type { Page } from 'playwright-core';

interface TraceEvent {
  readonly name: string;
  readonly pid: number;
  readonly tid: number;
  /** Microseconds of processor time. */
  readonly tdur?: number;
  readonly args: { readonly name?: string };
}

interface Work {
  /** How long the page kept its processor busy at a stretch, each time, in milliseconds. */
  readonly tasks: readonly number[];
  /** How many pictures it has drawn. */
  readonly frames: number;
}

/** What the page did while `run` went on. What other programs take of this machine doesn't count. */
async function workOf(page: Page, run: () => Promise<unknown>): Promise<Work> {
  const browser = page.context().browser();
  if (!browser) throw new Error('The page has no browser of its own');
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

export const longestTask = async (page: Page, run: () => Promise<unknown>): Promise<number> =>
  Math.max(0, ...(await workOf(page, run)).tasks);

/** All of it: scripts, styles, and handing over what was drawn. */
export const busyTime = async (page: Page, run: () => Promise<unknown>): Promise<number> =>
  sum((await workOf(page, run)).tasks);

/** For a page that nobody touches: both figures are those of a second. */
export async function workAtRest(page: Page, seconds: number) {
  const { tasks, frames } = await workOf(page, () => page.waitForTimeout(seconds * 1000));
  return { busy: sum(tasks) / seconds, frames: frames / seconds };
}

/**
 * Whatever else this machine does can only lengthen a round: a quarter of them are taken to have been
 * spared.
 */
export const undisturbed = (figures: readonly number[]) =>
  [...figures].sort((one, other) => one - other)[Math.floor(figures.length / 4)] ?? 0;
