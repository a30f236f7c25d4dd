import { HOUR, SECOND } from '@/lib/dates';

interface Task {
  readonly time: number;
  run(): unknown;
}

/** The time of the exchange. It goes with the machine's, and can be moved on. */
export class Clock {
  private ahead = 0;
  private tasks: Task[] = [];
  private readonly pulse: NodeJS.Timeout;

  constructor(
    private readonly machineTime: () => number,
    private readonly everySecond: () => void,
  ) {
    this.pulse = setInterval(() => this.beat(), SECOND).unref();
  }

  readonly now = () => this.machineTime() + this.ahead;

  /** What is due on the way happens at the full hour after it, in its order. */
  moveOn(milliseconds: number) {
    const end = this.now() + milliseconds;
    for (let time = this.now(); time < end; ) {
      const next = Math.min(end, (Math.floor(time / HOUR) + 1) * HOUR);
      this.ahead += next - time;
      time = next;
      this.beat();
    }
  }

  /** Does something once, later. */
  after(milliseconds: number, run: () => unknown) {
    this.tasks.push({ time: this.now() + milliseconds, run });
    setTimeout(() => this.runTasks(), milliseconds).unref();
  }

  close() {
    clearInterval(this.pulse);
    this.tasks = [];
  }

  private beat() {
    this.runTasks();
    this.everySecond();
  }

  private runTasks() {
    const now = this.now();
    const due = this.tasks.filter(({ time }) => time <= now);
    this.tasks = this.tasks.filter(({ time }) => time > now);
    for (const { run } of due.sort((one, other) => one.time - other.time)) calmly(run);
  }
}

/** An error in one thing that happens by itself is printed and holds up no other. */
export async function calmly(run: () => unknown) {
  try {
    await run();
  } catch (error) {
    console.error(error);
  }
}
