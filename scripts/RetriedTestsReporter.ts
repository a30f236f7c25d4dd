import { appendFileSync } from 'node:fs';
import { relative } from 'node:path';
import type { Reporter, TestModule } from 'vitest/node';

/**
 * Writes the tests that only passed after a retry to the file in the environment variable
 * `RETRIED`. If that fails, the results of the tests stay the same.
 */
export default class RetriedTestsReporter implements Reporter {
  onTestModuleEnd({ children, moduleId }: TestModule) {
    try {
      for (const test of children.allTests('passed')) {
        const tries = 1 + (test.diagnostic()?.retryCount ?? 0);
        const line = `${relative('.', moduleId)}: ${test.fullName} (${tries} attempts)\n`;
        if (tries > 1 && process.env.RETRIED) appendFileSync(process.env.RETRIED, line);
      }
    } catch (error) {
      console.warn('Could not list the retried tests:', error);
    }
  }
}
