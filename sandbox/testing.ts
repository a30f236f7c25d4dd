import type { Exchange, ExchangeOptions } from './Exchange';
import { startSandbox } from './server';

export interface TestExchange {
  port: number;
  /** Where the HTTP paths begin, without a slash at the end. */
  url: string;
  /** Where the streams begin: add "/spot/ws?compress=2". */
  streamUrl: string;
  exchange(): Exchange;
  /** A token of the first demo account, or of another one. */
  signIn(uid?: string): string;
  reset(): void;
  close(): Promise<void>;
}

/** An exchange of its own for a test, on a free port. It answers under any host name. */
export async function startTestExchange(options?: ExchangeOptions): Promise<TestExchange> {
  const server = await startSandbox(0, null, options);
  return {
    port: server.port,
    url: `http://127.0.0.1:${server.port}`,
    streamUrl: `ws://127.0.0.1:${server.port}`,
    exchange: server.exchange,
    signIn: (uid = '10000001') => server.exchange().accounts.signIn(uid),
    reset: server.reset,
    close: server.close,
  };
}
