import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { TestProject } from 'vitest/node';
import type { SandboxServer } from '../server';

declare module 'vitest' {
  interface ProvidedContext {
    /** Answers each request with the port of a new exchange. */
    exchangesPort: number;
  }
}

/** Tests in the browser can't start an exchange themselves: `src/net/http/testing/openExchange.ts` asks here. */
export default async function serveExchanges({ provide }: TestProject) {
  const exchanges: SandboxServer[] = [];
  // Loaded while the browser starts, not in the time of the first test that asks for one.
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
    // Short runs without an exchange end before it is there, and would fail by that.
    await loading;
    server.closeAllConnections();
    server.close();
    await Promise.all(exchanges.map((exchange) => exchange.close()));
  };
}
