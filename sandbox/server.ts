import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { Exchange } from './Exchange';
import { createApi } from './http/api';
import { routes } from './routes';

type Handler = (request: IncomingMessage, response: ServerResponse) => void;

/** The exchange answers on these hosts; every other host shows the app. */
const isExchangeHost = (host: string | undefined) => /^(api|ws|kline)\./.test(host ?? '');

export interface SandboxServer {
  readonly http: Server;
  readonly port: number;
  exchange(): Exchange;
  reset(): void;
  close(): Promise<void>;
}

/** Starts the exchange and the app on one port of this machine; port 0 takes a free one. */
export async function startSandbox(port: number, serveApp: Handler): Promise<SandboxServer> {
  let exchange = new Exchange();
  const reset = () => {
    exchange = new Exchange();
  };
  const api = createApi(() => exchange, routes);
  await api.ready();

  const http = createServer((request, response) => {
    if (isExchangeHost(request.headers.host)) api.routing(request, response);
    else serveApp(request, response);
  });
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject);
    http.listen(port, 'localhost', resolve);
  });
  const address = http.address();
  return {
    http,
    port: typeof address === 'object' && address ? address.port : port,
    exchange: () => exchange,
    reset,
    async close() {
      http.closeAllConnections();
      await new Promise((resolve) => http.close(resolve));
      await api.close();
    },
  };
}
