import { appendFileSync } from 'node:fs';
import { relative } from 'node:path';
import type { Reporter, TestModule } from 'vitest/node';

/** Notes in a file which tests have passed at another try only. What it can't write changes no result. */
export default class ListRetried implements Reporter {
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
