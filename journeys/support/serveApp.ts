import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';
import { serveFolder } from '../../sandbox/http/staticFiles';
import { startSandbox } from '../../sandbox/server';

declare module 'vitest' {
  interface ProvidedContext {
    appUrl: string;
  }
}

const root = fileURLToPath(new URL('../..', import.meta.url));
const outDir = `${root}.cache/journeys`;

async function buildApp() {
  const { NODE_ENV } = process.env;
  // What the test runner says would give the journeys React's development build.
  process.env.NODE_ENV = 'production';
  await build({ root, mode: 'sandbox', logLevel: 'warn', build: { outDir, emptyOutDir: true } });
  process.env.NODE_ENV = NODE_ENV;
}

/** Builds the app once for all journeys and serves it with an exchange of their own. */
export default async function serveApp({ provide }: TestProject) {
  await buildApp();
  const server = await startSandbox(0, serveFolder(outDir));
  provide('appUrl', `http://localhost:${server.port}`);
  return server.close;
}
