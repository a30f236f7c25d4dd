import { HOUR, SECOND } from '@/lib/dates';

interface Task {
  readonly time: number;
  run(): unknown;
}

/** Time of the exchange. Follows the machine's clock, and can be moved forward. */
export class Clock {
  private offset = 0;
  private tasks: Task[] = [];
  private readonly timer: NodeJS.Timeout;

  constructor(
    private readonly machineTime: () => number,
    private readonly everySecond: () => void,
  ) {
    this.timer = setInterval(() => this.runDueWork(), SECOND).unref();
  }

  readonly now = () => this.machineTime() + this.offset;

  /**
   * Moves the time on. At every full hour in between, and at the end, runs the periodic tasks and
   * the delayed ones that have become due, in order.
   */
  advance(milliseconds: number) {
    const end = this.now() + milliseconds;
    for (let time = this.now(); time < end; ) {
      const next = Math.min(end, (Math.floor(time / HOUR) + 1) * HOUR);
      this.offset += next - time;
      time = next;
      this.runDueWork();
    }
  }

  /** Runs a task once after a delay, which is over sooner if the clock is moved forward. */
  after(milliseconds: number, run: () => unknown) {
    this.tasks.push({ time: this.now() + milliseconds, run });
    setTimeout(() => this.runTasks(), milliseconds).unref();
  }

  close() {
    clearInterval(this.timer);
    this.tasks = [];
  }

  private runDueWork() {
    this.runTasks();
    this.everySecond();
  }

  private runTasks() {
    const now = this.now();
    const due = this.tasks.filter(({ time }) => time <= now);
    this.tasks = this.tasks.filter(({ time }) => time > now);
    for (const { run } of due.sort((one, other) => one.time - other.time)) runAndLogErrors(run);
  }
}

/** Runs a task. Logs its error instead of throwing, so that other tasks continue. */
export async function runAndLogErrors(run: () => unknown) {
  try {
    await run();
  } catch (error) {
    console.error(error);
  }
}
