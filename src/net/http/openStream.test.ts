import { afterEach, expect, test, vi } from 'vitest';
import { RequestError } from './ApiResult';
import { openStream } from './openStream';
import { connectTo } from './testing/connectTo';
import { startHost } from './testing/startHost';

const PATH = '/spot/api/agent/api/v1/agent/chat/stream';
const STREAM = { 'content-type': 'text/event-stream' };

let host: Awaited<ReturnType<typeof startHost>>;
afterEach(() => {
  vi.useRealTimers();
  return host.close();
});

test('the answer is handed over while it comes, until the caller has had enough', async () => {
  host = await startHost((response) => response.writeHead(200, STREAM).write('data: 1\n\n'));
  await connectTo(host);
  const run = new AbortController();
  const answer = openStream(PATH, {
    body: { message: 'hello' },
    headers: { accept: 'text/event-stream' },
    signal: run.signal,
  });
  expect((await answer.next()).value).toBe('data: 1\n\n');
  expect(host.requests[0]?.headers.accept).toBe('text/event-stream');
  run.abort();
  await expect(answer.next()).rejects.toThrow('abort');
});

test('a silence of three minutes ends it, however long it has been coming', async () => {
  host = await startHost((response) => response.writeHead(200, STREAM).write('data: 1\n\n'));
  await connectTo(host);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const answer = openStream(PATH, {});
  await answer.next();
  vi.advanceTimersByTime(179_000);
  const next = answer.next();
  vi.advanceTimersByTime(179_000);
  const isWaiting = Symbol();
  expect(await Promise.race([next, new Promise((done) => setImmediate(done, isWaiting))])).toBe(
    isWaiting,
  );
  vi.advanceTimersByTime(1_000);
  await expect(next).rejects.toThrow('nothing came for 180 seconds');
});

test.each([
  ['a refusal', 200, { code: '50010', msg: 'Busy', succ: false }, 'Busy'],
  ['an error', 503, { code: '503', msg: 'Closed', succ: false }, 'Closed'],
])('%s says why', async (_, status, envelope, msg) => {
  host = await startHost((response) =>
    response
      .writeHead(status, { 'content-type': 'application/json' })
      .end(JSON.stringify(envelope)),
  );
  await connectTo(host);
  const error = await openStream(PATH, {})
    .next()
    .catch((reason) => reason);
  expect(error).toBeInstanceOf(RequestError);
  expect(error.msg).toBe(msg);
});
