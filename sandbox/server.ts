import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { control } from './control';
import { Exchange, type ExchangeOptions } from './Exchange';
import { features } from './features';
import { createApi } from './http/api';
import { createHandshake } from './streams/handshake';

/** A client sends by a connection that it takes for open; a busy machine must not close it just then. */
const keepAliveTimeout = 60_000;

type Handler = (request: IncomingMessage, response: ServerResponse) => void;

/**
 * The exchange, its web site, who sells coins and a stranger answer on these hosts; every other host
 * shows the app.
 */
const isExchangeHost = (host: string | undefined) =>
  /^(api|ws|kline|www|m|pay|stranger)\./.test(host ?? '');

/** Below a bare address there are no such hosts, so the app is shown below the name. */
function leadToName({ headers, url }: IncomingMessage, response: ServerResponse): boolean {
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
 * Starts the exchange on one port of this machine; port 0 takes a free one. With `serveApp` the app
 * stands on the same port; without it the exchange answers whatever host it is called by.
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
  await control(api, () => exchange, reset);
  await api.ready();
  const openStream = createHandshake(() => exchange);
  const forExchange = (request: IncomingMessage) =>
    !serveApp || isExchangeHost(request.headers.host);

  const http = createServer({ keepAliveTimeout }, (request, response) => {
    if (!serveApp || forExchange(request)) api.routing(request, response);
    else if (!leadToName(request, response)) serveApp(request, response);
  });
  http.on('upgrade', (request, connection, head) => {
    if (forExchange(request)) openStream(request, connection, head);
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
