/*
 * Runs `fetchAnywhere` against a fake shell. `invoke` records each call that reaches the native
 * side, and for `open` it runs `answer`, which sends events back through `tell`. The tests replace
 * `answer` to play a certain response, then compare the `Response` and the recorded calls. `calls`
 * and `answer` are shared, so `beforeEach` resets both.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fetchAnywhere } from './fetchAnywhere';
import { installFakeShell } from './testing/fakeShell';

const CHANNEL = 'com.raduvaza.request';
const ADDRESS = 'https://api.exchange.test/orders';

interface Call {
  readonly method: string;
  readonly args: {
    readonly id: string;
    readonly body?: string;
    readonly headers: HeadersInit;
    readonly leavesBefore?: number;
  };
}

const calls: Call[] = [];
/** What the native side does once it is asked. */
let answer: (id: string) => void;

const shell = installFakeShell({
  ShellChannels: {
    invoke(call: Call) {
      calls.push(call);
      // The events are sent before `invoke` has returned, so a request must be ready for them by
      // the time it calls `open`.
      if (call.method === 'open') answer(call.args.id);
      return {};
    },
    answer: () => {},
  },
});

/**
 * The request's id travels inside `args`; the outer `id` stays empty.
 */
const tell = (method: string, args: object) =>
  shell.emit('ShellChannels', CHANNEL, { id: '', method, args });

const base64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));

const methods = () => calls.map(({ method }) => method);

beforeEach(() => {
  // Emptied in place, because the fake shell keeps pushing to this same array.
  calls.length = 0;
  answer = (id) => {
    tell('begin', { id, status: 200, type: 'application/json' });
    tell('end', { id });
  };
});

test('an answer comes as it was sent, in whichever pieces', async () => {
  // The number is above 2^53 and would lose digits if it were parsed as JSON on the way, so the
  // test compares text.
  const text = '{"id":1234567890123456789,"name":"比特币"}';
  answer = (id) => {
    tell('begin', { id, status: 201, type: 'application/json' });
    // Each Chinese character has three bytes in UTF-8. One byte per event splits them, so decoding
    // each piece as text by itself would garble the name.
    for (const byte of new TextEncoder().encode(text))
      tell('data', { id, content: base64(Uint8Array.of(byte)) });
    tell('end', { id });
  };
  const response = await fetchAnywhere(ADDRESS);
  expect([response.status, response.headers.get('content-type')]).toEqual([
    201,
    'application/json',
  ]);
  expect(await response.text()).toBe(text);
  // A response that was read to its end needs no `cancel`.
  expect(methods()).toEqual(['open']);
});

test('an order and an upload leave whole, and a token follows no redirect', async () => {
  const upload = new FormData();
  upload.append('name', '张三');
  upload.append('file', new Blob([Uint8Array.of(0, 255, 128)]), 'face.png');
  await fetchAnywhere(ADDRESS, { method: 'POST', body: upload });
  await fetchAnywhere(ADDRESS, {
    method: 'POST',
    headers: { 'content-type': 'application/json', 'raduvaza-token': 'mine' },
    body: '{"amount":"0.10"}',
    redirect: 'error',
  });
  await fetchAnywhere(`${ADDRESS}/币.png`, { method: 'HEAD', isFresh: true });

  const [uploaded, ordered, probed] = calls.map(({ args }) => args);
  // The body crosses to the shell as base64. A `data:` URL turns it back into bytes.
  const sent = await fetch(`data:;base64,${uploaded?.body}`);
  // The form can be parsed only with the `content-type` that was sent along, as it names the
  // boundary between the parts.
  const form = await new Response(await sent.blob(), {
    headers: uploaded?.headers ?? {},
  }).formData();
  expect(form.get('name')).toBe('张三');
  expect(new Uint8Array(await (form.get('file') as File).arrayBuffer())).toEqual(
    Uint8Array.of(0, 255, 128),
  );
  // `leavesBefore` is absent, since this request has no `timestamp` header.
  expect(ordered).toEqual({
    id: expect.any(String),
    method: 'POST',
    address: ADDRESS,
    headers: { 'content-type': 'application/json', 'raduvaza-token': 'mine' },
    body: btoa('{"amount":"0.10"}'),
    followsRedirects: false,
    isFresh: false,
    isChange: false,
  });
  // The address arrives percent-encoded: 币 is E5 B8 81 in UTF-8. Redirects are followed unless the
  // request says otherwise.
  expect(probed).toMatchObject({
    method: 'HEAD',
    address: `${ADDRESS}/%E5%B8%81.png`,
    followsRedirects: true,
    isFresh: true,
  });
  expect(probed).not.toHaveProperty('body');
});

test('what is cancelled before it leaves never leaves, and later the shell hears of it', async () => {
  const leaving = new AbortController();
  const early = [new Blob(['photo']), 'order'].map((body) =>
    fetchAnywhere(ADDRESS, { method: 'POST', body, signal: leaving.signal }),
  );
  // Runs in the same turn as the two calls, which still wait for the module at this point, so
  // neither has reached `open`.
  leaving.abort(new Error('too late'));
  const late = { status: 'rejected', reason: new Error('too late') };
  expect(await Promise.allSettled(early)).toEqual([late, late]);
  expect(methods()).toEqual([]);

  // Without an `end` the body stays open, so there is still something to cancel.
  answer = (id) => tell('begin', { id, status: 200, type: '' });
  const reading = new AbortController();
  const { body } = await fetchAnywhere(ADDRESS, { signal: reading.signal });
  // This read is pending when the signal aborts, and has to reject with the reason given to
  // `abort`.
  const piece = body?.getReader().read();
  reading.abort(new Error('left'));
  await expect(piece).rejects.toThrow('left');
  await (await fetchAnywhere(ADDRESS)).body?.cancel();
  expect(methods()).toEqual(['open', 'cancel', 'open', 'cancel']);
});

test('an order leaves before the phone can fall asleep over it', async () => {
  // Loads the module first. Otherwise the order would have to wait for `import()`, which
  // microtasks alone may not complete.
  await fetchAnywhere(ADDRESS);
  const order = fetchAnywhere(ADDRESS, { method: 'POST', body: 'order' });
  // No timer runs and no event comes between these.
  for (let step = 0; step < 100; step += 1) await null;
  expect(methods()).toEqual(['open', 'open']);
  await order;
});

test('what the exchange is asked leaves within 14 seconds of the tap; photos and pictures may be late', async () => {
  const headers = { timestamp: '1700000000000' };
  const photo = new FormData();
  for (const request of [
    { method: 'POST', body: 'order', headers },
    { headers },
    { method: 'POST', body: photo, headers },
    {},
  ])
    await fetchAnywhere(ADDRESS, request);
  // The limit is the `timestamp` header plus 14,000 ms. The form has none in spite of its header,
  // and the last request has no time to count from.
  const latest = calls.map(({ args }) => args.leavesBefore);
  expect(latest).toEqual([1700000014000, 1700000014000, undefined, undefined]);
});

test('what ends without an answer, or in the middle of one, is a failure', async () => {
  answer = (id) => tell('fail', { id, content: 'no route' });
  await expect(fetchAnywhere(ADDRESS)).rejects.toThrow('no route');
  answer = (id) => tell('fail', { id, content: 'too late', neverLeft: true });
  await expect(fetchAnywhere(ADDRESS)).rejects.toMatchObject({ neverLeft: true });
  // After `begin` the promise has its response, so the failure can only show when the body is
  // read.
  answer = (id) => {
    tell('begin', { id, status: 200, type: '' });
    tell('fail', { id, content: 'broken off' });
  };
  const begun = await fetchAnywhere(ADDRESS);
  await expect(begun.body?.getReader().read()).rejects.toThrow('broken off');
  // `Response` accepts only statuses from 200 to 599 and throws a `RangeError` for others. The
  // caller must get that error instead of waiting forever.
  answer = (id) => tell('begin', { id, status: 999, type: '' });
  await expect(fetchAnywhere(ADDRESS)).rejects.toThrow(RangeError);
  // `Response` throws if a 204 is given a body, even an empty stream.
  answer = (id) => {
    tell('begin', { id, status: 204, type: '' });
    tell('end', { id });
  };
  expect(await (await fetchAnywhere(ADDRESS)).text()).toBe('');
});

test('an answer for a page that is gone is cancelled, and files of the app need no shell', async () => {
  await fetchAnywhere(ADDRESS);
  calls.length = 0;
  // This page never opened a request with the id `old`. The four events must lead to two cancels,
  // not one for each.
  for (const event of ['begin', 'data', 'end', 'fail']) tell(event, { id: 'old' });
  await vi.waitFor(() => expect(methods()).toEqual(['cancel', 'cancel']));
  expect((await fetchAnywhere(`${location.origin}/`)).ok).toBe(true);
  expect((await fetchAnywhere('/')).ok).toBe(true);
  // Still the same two calls: neither of the app's own files caused an `open`.
  expect(methods()).toEqual(['cancel', 'cancel']);
});
