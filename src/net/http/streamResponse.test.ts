import { afterEach, expect, test, vi } from 'vitest';
import { RequestError } from './ApiResult';
import { streamResponse } from './streamResponse';
import { connectTo } from './testing/connectTo';
import { startStubServer } from './testing/startStubServer';

const PATH = '/spot/api/agent/api/v1/agent/chat/stream';
const STREAM = { 'content-type': 'text/event-stream' };

let host: Awaited<ReturnType<typeof startStubServer>>;
afterEach(() => {
  vi.useRealTimers();
  return host.close();
});

test('returns the response piece by piece, until the caller cancels it', async () => {
  host = await startStubServer((response) => response.writeHead(200, STREAM).write('data: 1\n\n'));
  await connectTo(host);
  const caller = new AbortController();
  const pieces = streamResponse(PATH, {
    body: { message: 'hello' },
    headers: { accept: 'text/event-stream' },
    signal: caller.signal,
  });
  expect((await pieces.next()).value).toBe('data: 1\n\n');
  expect(host.requests[0]?.headers.accept).toBe('text/event-stream');
  caller.abort();
  await expect(pieces.next()).rejects.toThrow('abort');
});

test('fails after three minutes of silence, however long the response has taken', async () => {
  host = await startStubServer((response) => response.writeHead(200, STREAM).write('data: 1\n\n'));
  await connectTo(host);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const pieces = streamResponse(PATH, {});
  await pieces.next();
  vi.advanceTimersByTime(179_000);
  const next = pieces.next();
  vi.advanceTimersByTime(179_000);
  const isWaiting = Symbol();
  expect(await Promise.race([next, new Promise((done) => setImmediate(done, isWaiting))])).toBe(
    isWaiting,
  );
  vi.advanceTimersByTime(1_000);
  await expect(next).rejects.toThrow('No data received for 180 seconds');
});

test.each([
  ['a refusal', 200, { code: '50010', msg: 'Busy', succ: false }, 'Busy'],
  ['an error response', 503, { code: '503', msg: 'Closed', succ: false }, 'Closed'],
])('throws the reason that the exchange gives in %s', async (_, status, envelope, msg) => {
  host = await startStubServer((response) =>
    response
      .writeHead(status, { 'content-type': 'application/json' })
      .end(JSON.stringify(envelope)),
  );
  await connectTo(host);
  const error = await streamResponse(PATH, {})
    .next()
    .catch((reason) => reason);
  expect(error).toBeInstanceOf(RequestError);
  expect(error.msg).toBe(msg);
});
