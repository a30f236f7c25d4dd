import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { TestProject } from 'vitest/node';
import type { SandboxServer } from '../server';

declare module 'vitest' {
  interface ProvidedContext {
    /** Port of a server that starts a new exchange for each request and returns its port. */
    exchangesPort: number;
  }
}

/**
 * Starts exchanges for tests that run in the browser, which can't do so themselves.
 * `src/net/http/testing/openExchange.ts` requests them here.
 */
export default async function serveExchanges({ provide }: TestProject) {
  const exchanges: SandboxServer[] = [];
  // Load the server while the browser starts, so that the first test doesn't have to wait.
  const loading = import('../server');
  const server = createServer(async (_request, response) => {
    const { startSandbox } = await loading;
    const exchange = await startSandbox(0, null, { repeatsPrices: true });
    exchanges.push(exchange);
    response.writeHead(200, { 'access-control-allow-origin': '*' }).end(String(exchange.port));
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  provide('exchangesPort', (server.address() as AddressInfo).port);

  return async () => {
    // A short run may end before the server has loaded, and would then fail.
    await loading;
    server.closeAllConnections();
    server.close();
    await Promise.all(exchanges.map((exchange) => exchange.close()));
  };
}
