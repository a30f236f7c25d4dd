import { afterEach, expect, test } from 'vitest';
import { openStream } from './openStream';
import { connectTo } from './testing/connectTo';
import { startHost } from './testing/startHost';

let host: Awaited<ReturnType<typeof startHost>>;
afterEach(() => host.close());

test('the answer is handed over while it comes, until the caller has had enough', async () => {
  host = await startHost((response) => response.writeHead(200).write('data: 1\n\n'));
  await connectTo(host);
  const run = new AbortController();
  const response = await openStream('/spot/api/chat/stream', {
    body: { message: 'hello' },
    headers: { accept: 'text/event-stream' },
    signal: run.signal,
  });
  expect(host.requests[0]?.headers.accept).toBe('text/event-stream');
  const reader = response.body?.getReader();
  expect(new TextDecoder().decode((await reader?.read())?.value)).toBe('data: 1\n\n');
  run.abort();
  await expect(reader?.read()).rejects.toThrow('abort');
});

test('a refusal is an error', async () => {
  host = await startHost((response) => response.writeHead(503).end());
  await connectTo(host);
  await expect(openStream('/spot/api/chat/stream', {})).rejects.toThrow('status 503');
});
