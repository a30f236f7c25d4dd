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
  /**
   * What the exchange answers to the first demo account, or to another one: the whole envelope. What
   * has a body is a POST.
   */
  ask(path: string, body?: object | null, uid?: string, headers?: object): Answer;
  /** Only its data; a refusal is an error with what was said. */
  dataOf(path: string, body?: object | null, uid?: string): Answer;
  reset(): void;
  close(): Promise<void>;
}

/** Tests say themselves what they expect of it. */
type Answer = ReturnType<Response['json']>;

/** An exchange of its own for a test, on a free port. It answers under any host name. */
export async function startTestExchange(options?: ExchangeOptions): Promise<TestExchange> {
  const server = await startSandbox(0, null, { repeatsPrices: true, ...options });
  const url = `http://127.0.0.1:${server.port}`;
  const signIn = (uid = '10000001') => server.exchange().accounts.signIn(uid);

  const ask: TestExchange['ask'] = async (path, body, uid, headers) => {
    const isForm = body instanceof FormData;
    const answer = await fetch(`${url}/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        ...(!isForm && { 'content-type': 'application/json' }),
        'raduvaza-token': signIn(uid),
        language: 'en-US',
        ...headers,
      },
      ...(body && { body: isForm ? body : JSON.stringify(body) }),
    });
    return answer.json();
  };

  return {
    port: server.port,
    url,
    streamUrl: `ws://127.0.0.1:${server.port}`,
    exchange: server.exchange,
    signIn,
    ask,
    async dataOf(...request) {
      const { code, data, msg } = await ask(...request);
      if (code !== '0') throw new Error(msg);
      return data;
    },
    reset: server.reset,
    close: server.close,
  };
}
