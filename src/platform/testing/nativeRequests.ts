import { type ClientRequest, type IncomingMessage, request } from 'node:http';
import { resolveLocalhost } from './resolveLocalhost';

interface RequestCall {
  readonly id: string;
  readonly method: string;
  readonly url: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body?: string;
  readonly followsRedirects: boolean;
}

/**
 * Does in Node.js what the shell's native code does on `com.raduvaza.request`: sends requests that
 * browsers don't allow a page to send.
 */
export function nativeRequests(emitEvent: (event: string, args: object) => void) {
  const pending = new Map<string, ClientRequest>();

  function end(id: string, event: string, content?: string) {
    if (pending.delete(id)) emitEvent(event, { id, content });
  }

  async function passResponse(call: RequestCall, response: IncomingMessage) {
    const { id, followsRedirects, url } = call;
    const { statusCode: status, headers } = response;
    if (headers.location) {
      response.resume();
      if (!followsRedirects) return end(id, 'fail', 'redirected');
      return open({ ...call, url: new URL(headers.location, url).href });
    }
    emitEvent('begin', { id, status, type: headers['content-type'] ?? '' });
    try {
      for await (const piece of response)
        emitEvent('data', { id, content: piece.toString('base64') });
      end(id, 'end');
    } catch (error) {
      end(id, 'fail', String(error));
    }
  }

  function open(call: RequestCall) {
    const { id, method, url, headers, body } = call;
    const target = resolveLocalhost(url);
    const outgoing = request(target.url, { method, headers: { ...headers, host: target.host } });
    outgoing.on('response', (response) => void passResponse(call, response));
    outgoing.on('error', (error) => end(id, 'fail', String(error)));
    pending.set(id, outgoing);
    outgoing.end(body && Buffer.from(body, 'base64'));
  }

  return {
    call(method: string, args: RequestCall) {
      if (method === 'open') return open(args);
      const cancelled = pending.get(args.id);
      pending.delete(args.id);
      cancelled?.destroy();
    },
  };
}
