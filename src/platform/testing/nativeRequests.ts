import { type ClientRequest, type IncomingMessage, request } from 'node:http';
import { resolveLocalhost } from './resolveLocalhost';

interface RequestCall {
  readonly id: string;
  readonly method: string;
  readonly address: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string;
  readonly followsRedirects: boolean;
}

/**
 * Does in Node.js what the shell's native code does on `com.raduvaza.request`: sends requests that
 * browsers don't allow a page to send.
 */
export function nativeRequests(tell: (event: string, args: object) => void) {
  const underWay = new Map<string, ClientRequest>();

  function end(id: string, event: string, content?: string) {
    if (underWay.delete(id)) tell(event, { id, content });
  }

  async function pass(call: RequestCall, answer: IncomingMessage) {
    const { id, followsRedirects, address } = call;
    const { statusCode: status, headers } = answer;
    if (headers.location) {
      answer.resume();
      if (!followsRedirects) return end(id, 'fail', 'redirected');
      return open({ ...call, address: new URL(headers.location, address).href });
    }
    tell('begin', { id, status, type: headers['content-type'] ?? '' });
    try {
      for await (const piece of answer) tell('data', { id, content: piece.toString('base64') });
      end(id, 'end');
    } catch (error) {
      end(id, 'fail', String(error));
    }
  }

  function open(call: RequestCall) {
    const { id, method, address, headers, body } = call;
    const { url, host } = resolveLocalhost(address);
    const outgoing = request(url, { method, headers: { ...headers, host } });
    outgoing.on('response', (answer) => void pass(call, answer));
    outgoing.on('error', (error) => end(id, 'fail', String(error)));
    underWay.set(id, outgoing);
    outgoing.end(body && Buffer.from(body, 'base64'));
  }

  return {
    call(method: string, args: RequestCall) {
      if (method === 'open') return open(args);
      const cancelled = underWay.get(args.id);
      underWay.delete(args.id);
      cancelled?.destroy();
    },
  };
}
