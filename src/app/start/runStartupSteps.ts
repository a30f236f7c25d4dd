import { withTimeout } from '@/lib/withTimeout';
import { log } from '@/platform/log';

interface StartupStep {
  name: string;
  action: () => Promise<void>;
  /** Number of further attempts after a failure. */
  retries?: number;
  /**
   * Steps with the same priority run in parallel; those with a higher number wait for them.
   * Default: 0.
   */
  priority?: number;
  timeoutMs?: number;
}

const STEP_TIMEOUT_MS = 10_000;

const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

async function runStep(step: StartupStep): Promise<void> {
  const retries = step.retries ?? 0;
  for (let attempt = 0; ; attempt++) {
    console.debug(`Initialization start [${step.name}]`);
    try {
      // The action continues after its timeout, as native services can't be cancelled.
      await withTimeout(step.action(), step.timeoutMs ?? STEP_TIMEOUT_MS);
      console.debug(`Initialization end [${step.name}]`);
      return;
    } catch (error) {
      if (attempt >= retries) {
        const stack = error instanceof Error ? `\n${error.stack}` : '';
        log.warning(`Initialization failed [${step.name}]: ${error}${stack}`);
        return;
      }
      await wait((attempt + 1) * 1000);
    }
  }
}

/** Runs the startup steps. Never rejects: a failed step stops neither the others nor the app. */
export async function runStartupSteps(steps: readonly StartupStep[]): Promise<void> {
  const priorities = [...new Set(steps.map((step) => step.priority ?? 0))].sort((a, b) => a - b);
  for (const priority of priorities) {
    await Promise.all(steps.filter((step) => (step.priority ?? 0) === priority).map(runStep));
  }
}
