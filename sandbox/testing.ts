import type { Exchange, ExchangeOptions } from './Exchange';
import { startSandbox } from './server';

export interface TestExchange {
  port: number;
  /** URL of the HTTP API, without a slash at the end. */
  url: string;
  /** URL of the streams. Add a path such as "/spot/ws?compress=2". */
  streamUrl: string;
  exchange(): Exchange;
  /** Returns a new token. The default is the first demo account. */
  signIn(uid?: string): string;
  /**
   * Sends a request and returns the whole envelope. With a body, the request is a POST. The default
   * is the first demo account.
   */
  request(path: string, body?: object | null, uid?: string, headers?: object): JsonResponse;
  /** Like `request`, but returns only the `data`, and throws if the request is refused. */
  requestData(path: string, body?: object | null, uid?: string): JsonResponse;
  reset(): void;
  close(): Promise<void>;
}

/** `any`, as each test knows the type of its response. */
type JsonResponse = ReturnType<Response['json']>;

/** Starts an exchange for a test, on a free port. It responds under any host name. */
export async function startTestExchange(options?: ExchangeOptions): Promise<TestExchange> {
  const server = await startSandbox(0, null, { repeatsPrices: true, ...options });
  const url = `http://127.0.0.1:${server.port}`;
  const signIn = (uid = '10000001') => server.exchange().accounts.signIn(uid);

  const request: TestExchange['request'] = async (path, body, uid, headers) => {
    const isForm = body instanceof FormData;
    const response = await fetch(`${url}/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        ...(!isForm && { 'content-type': 'application/json' }),
        'raduvaza-token': signIn(uid),
        language: 'en-US',
        ...headers,
      },
      ...(body && { body: isForm ? body : JSON.stringify(body) }),
    });
    return response.json();
  };

  return {
    port: server.port,
    url,
    streamUrl: `ws://127.0.0.1:${server.port}`,
    exchange: server.exchange,
    signIn,
    request,
    async requestData(...args) {
      const { code, data, msg } = await request(...args);
      if (code !== '0') throw new Error(msg);
      return data;
    },
    reset: server.reset,
    close: server.close,
  };
}
