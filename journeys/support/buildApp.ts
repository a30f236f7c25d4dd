import { rm } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';

declare module 'vitest' {
  interface ProvidedContext {
    appFolder: string;
    /** Whether all exchanges are as in the scenario "sparse answers". */
    saysLess: boolean;
    /** Whether the app runs in a phone's shell, at an exchange that serves native apps alone. */
    isInShell: boolean;
  }
}

const root = fileURLToPath(new URL('../..', import.meta.url));
/** Builds the app as it ships, once for all journeys. */
export default async function buildApp({ provide }: TestProject) {
  // Two runs at a time don't replace each other's app.
  const outDir = `${root}.cache/journeys/${process.pid}`;
  provide('appFolder', outDir);
  // Each project runs this file as its own: that the app is there already, only the process knows.
  if (process.env.BUILT_APP === outDir) return;
  process.env.BUILT_APP = outDir;
  const { NODE_ENV } = process.env;
  // What the test runner says would give the journeys React's development build.
  process.env.NODE_ENV = 'production';
  await build({ root, mode: 'sandbox', logLevel: 'warn', build: { outDir, emptyOutDir: true } });
  process.env.NODE_ENV = NODE_ENV;
  return () => rm(outDir, { recursive: true, force: true });
}
