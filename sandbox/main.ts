import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { DEMO_PASSWORD } from './accounts';
import { serveFolder } from './http/staticFiles';
import { startSandbox } from './server';

const port = Number(process.env.PORT ?? 4100);
const isDevelopment = process.argv.includes('--dev');
const root = fileURLToPath(new URL('..', import.meta.url));

/** In development, Vite serves the app from its sources and reloads it when they change. */
async function startVite() {
  const { createServer } = await import('vite');
  const vite = await createServer({
    root,
    mode: 'sandbox',
    appType: 'spa',
    server: { middlewareMode: true, hmr: { host: '127.0.0.1', port: port + 1 } },
  });
  return vite.middlewares;
}

/**
 * Returns a warning if no app has been built, or if the build is for another exchange and can't
 * connect to this one.
 */
function buildWarning(page: string): string | null {
  if (!existsSync(page)) return 'The app has not been built yet.';
  const isSandboxBuild = readFileSync(page, 'utf8').includes(
    '<meta name="build" content="sandbox"',
  );
  return isSandboxBuild
    ? null
    : 'The app in "dist" was built for another exchange and does not work here.';
}

let serveApp: ReturnType<typeof serveFolder> = serveFolder(`${root}dist`);

const server = await startSandbox(port, (request, response) => serveApp(request, response), {
  print: console.log,
});
// Open pages reload as soon as Vite is running, so the exchange must already be up.
if (isDevelopment) serveApp = await startVite();

const demoAccount = server.exchange().accounts.all()[0];
console.log(`
  App             http://localhost:${server.port}   (sandbox exchange, no real money)
  Demo account    ${demoAccount?.email}   password: ${DEMO_PASSWORD}
  Codes           verification codes are printed here
  Scenarios       curl http://api.localhost:${server.port}/sandbox/scenarios
  Add funds       curl http://api.localhost:${server.port}/sandbox/funds -H 'content-type: application/json' \\
                    -d '{"email": "${demoAccount?.email}", "coin": "USDT", "amount": "1000"}'
`);
const warning = isDevelopment ? null : buildWarning(`${root}dist/index.html`);
if (warning) console.warn(`  ${warning} Run "npm start" to build it for the sandbox exchange.\n`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => server.close().then(() => process.exit(0)));
}
