import { rm } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';

declare module 'vitest' {
  interface ProvidedContext {
    appFolder: string;
    /** Whether all exchanges run in the scenario "sparse answers". */
    omitsEmptyValues: boolean;
    /** Whether the app runs in a phone's shell, with an exchange that serves only native apps. */
    isInShell: boolean;
  }
}

const root = fileURLToPath(new URL('../..', import.meta.url));

/** Builds the app as it ships, once for all journeys. */
export default async function buildApp({ provide }: TestProject) {
  // A folder for each run, so that parallel runs don't overwrite each other's build.
  const outDir = `${root}.cache/journeys/${process.pid}`;
  provide('appFolder', outDir);
  // Vitest loads this file separately for each project, so an environment variable records that the
  // app is already built.
  if (process.env.BUILT_APP === outDir) return;
  process.env.BUILT_APP = outDir;
  const { NODE_ENV } = process.env;
  // Vitest sets `NODE_ENV` to "test", which would build the app with React's development version.
  process.env.NODE_ENV = 'production';
  await build({ root, mode: 'sandbox', logLevel: 'warn', build: { outDir, emptyOutDir: true } });
  process.env.NODE_ENV = NODE_ENV;
  return () => rm(outDir, { recursive: true, force: true });
}
