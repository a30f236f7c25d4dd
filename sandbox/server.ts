import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { addControlRoutes } from './addControlRoutes';
import { Exchange, type ExchangeOptions } from './Exchange';
import { features } from './features';
import { createApi } from './http/api';
import { createHandshake } from './streams/handshake';

/**
 * A request fails if the server closes an idle connection just when the client reuses it. A long
 * timeout makes that unlikely, even on a busy machine.
 */
const keepAliveTimeout = 60_000;

type Handler = (request: IncomingMessage, response: ServerResponse) => void;

/**
 * Hosts of the exchange, its web site, the seller of coins, and a foreign site. All other hosts
 * serve the app.
 */
const isExchangeHost = (host: string | undefined) =>
  /^(api|ws|kline|www|m|pay|stranger)\./.test(host ?? '');

/**
 * Redirects from 127.0.0.1 to "localhost", as an IP address has no subdomains for the exchange.
 * Returns false if no redirect is needed.
 */
function redirectToLocalhost({ headers, url }: IncomingMessage, response: ServerResponse): boolean {
  const name = headers.host?.replace(/^127\.0\.0\.1/, 'localhost');
  if (name === headers.host) return false;
  response.writeHead(302, { location: `http://${name}${url}` }).end();
  return true;
}

export interface SandboxServer {
  readonly http: Server;
  readonly port: number;
  exchange(): Exchange;
  reset(): void;
  close(): Promise<void>;
}

/**
 * Starts the exchange on this machine. Port 0 picks a free port. With `serveApp`, the same port
 * also serves the app; without it, the exchange responds under any host name.
 */
export async function startSandbox(
  port: number,
  serveApp: Handler | null,
  options: ExchangeOptions = {},
): Promise<SandboxServer> {
  let exchange = new Exchange(options);
  const reset = () => {
    exchange.close();
    exchange = new Exchange(options);
  };
  const api = createApi(
    () => exchange,
    features.flatMap((feature) => feature.routes ?? []),
  );
  await addControlRoutes(api, () => exchange, reset);
  await api.ready();
  const openStream = createHandshake(() => exchange);
  const isForExchange = (request: IncomingMessage) =>
    !serveApp || isExchangeHost(request.headers.host);

  const http = createServer({ keepAliveTimeout }, (request, response) => {
    if (!serveApp || isForExchange(request)) api.routing(request, response);
    else if (!redirectToLocalhost(request, response)) serveApp(request, response);
  });
  http.on('upgrade', (request, connection, head) => {
    if (isForExchange(request)) openStream(request, connection, head);
    else connection.destroy();
  });
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject);
    http.listen(port, '127.0.0.1', resolve);
  });
  const address = http.address();
  return {
    http,
    port: typeof address === 'object' && address ? address.port : port,
    exchange: () => exchange,
    reset,
    async close() {
      exchange.close();
      http.closeAllConnections();
      await new Promise((resolve) => http.close(resolve));
      await api.close();
    },
  };
}
