/*
 * Tests `fetchCrossOrigin` from the call to the finished `Response`, with a fake shell in place of
 * native code. A request arrives in `invoke`, is kept in `calls`, and on `open` is handed to
 * `respond`, which emits `begin`, `data`, `end` or `fail` with the request's id. Each test sets
 * `respond` before it sends a request, unless the default of `beforeEach`, an empty response with
 * status 200, will do.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fetchCrossOrigin } from './fetchCrossOrigin';
import { installFakeShell } from './testing/fakeShell';

const CHANNEL = 'com.raduvaza.request';
const ORDERS_URL = 'https://api.exchange.test/orders';

interface Call {
  readonly method: string;
  readonly args: {
    readonly id: string;
    readonly body?: string;
    readonly headers: HeadersInit;
    readonly sendBefore?: number;
  };
}

const calls: Call[] = [];
/** Sends the events with which the native side responds to a request. */
let respond: (id: string) => void;

const shell = installFakeShell({
  ShellChannels: {
    invoke(call: Call) {
      calls.push(call);
      // Only `open` gets a response. A `cancel` is just recorded, so tests can count it.
      if (call.method === 'open') respond(call.args.id);
      return {};
    },
    answer: () => {},
  },
});

/**
 * Two ids are involved: the one in `args` says which request the event belongs to, while that of
 * the message itself is empty.
 */
const emit = (method: string, args: object) =>
  shell.emit('ShellChannels', CHANNEL, { id: '', method, args });

const base64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));

const methods = () => calls.map(({ method }) => method);

beforeEach(() => {
  // The fake shell holds on to this array, so it is cleared rather than replaced.
  calls.length = 0;
  respond = (id) => {
    emit('begin', { id, status: 200, type: 'application/json' });
    emit('end', { id });
  };
});

test('puts a response together, whatever pieces it arrives in', async () => {
  // As a JavaScript number this id would be rounded, since it exceeds 2^53. Comparing the text
  // shows that the digits survive.
  const text = '{"id":1234567890123456789,"name":"比特币"}';
  respond = (id) => {
    emit('begin', { id, status: 201, type: 'application/json' });
    // Sends one byte per event, each encoded as base64 separately. The three bytes of a Chinese
    // character thus come in three events and must be joined before they are decoded.
    for (const byte of new TextEncoder().encode(text))
      emit('data', { id, content: base64(Uint8Array.of(byte)) });
    emit('end', { id });
  };
  const response = await fetchCrossOrigin(ORDERS_URL);
  expect([response.status, response.headers.get('content-type')]).toEqual([
    201,
    'application/json',
  ]);
  expect(await response.text()).toBe(text);
  // No `cancel` follows, because the response was read completely.
  expect(methods()).toEqual(['open']);
});

test('passes uploads, orders and the redirect setting to the shell unchanged', async () => {
  const upload = new FormData();
  upload.append('name', '张三');
  upload.append('file', new Blob([Uint8Array.of(0, 255, 128)]), 'face.png');
  await fetchCrossOrigin(ORDERS_URL, { method: 'POST', body: upload });
  await fetchCrossOrigin(ORDERS_URL, {
    method: 'POST',
    headers: { 'content-type': 'application/json', 'raduvaza-token': 'mine' },
    body: '{"amount":"0.10"}',
    redirect: 'error',
  });
  // The URL has a character outside ASCII, and the request has neither a body nor a redirect
  // setting, which shows the defaults.
  await fetchCrossOrigin(`${ORDERS_URL}/币.png`, { method: 'HEAD', needsNewConnection: true });

  const [uploaded, ordered, probed] = calls.map(({ args }) => args);
  // Decodes the base64 body with the browser's own `data:` URLs, so the bytes 0, 255 and 128 are
  // checked as they were sent.
  const sent = await fetch(`data:;base64,${uploaded?.body}`);
  // `formData()` needs the boundary from the `content-type` header, so this also proves that the
  // header matches the body.
  const form = await new Response(await sent.blob(), {
    headers: uploaded?.headers ?? {},
  }).formData();
  expect(form.get('name')).toBe('张三');
  expect(new Uint8Array(await (form.get('file') as File).arrayBuffer())).toEqual(
    Uint8Array.of(0, 255, 128),
  );
  // Compares the whole message. The amount stays "0.10" because the body is passed on as text, and
  // `redirect: 'error'` becomes `followsRedirects: false`.
  expect(ordered).toEqual({
    id: expect.any(String),
    method: 'POST',
    url: ORDERS_URL,
    headers: { 'content-type': 'application/json', 'raduvaza-token': 'mine' },
    body: btoa('{"amount":"0.10"}'),
    followsRedirects: false,
    needsNewConnection: false,
    isChange: false,
  });
  expect(probed).toMatchObject({
    method: 'HEAD',
    url: `${ORDERS_URL}/%E5%B8%81.png`,
    followsRedirects: true,
    needsNewConnection: true,
  });
  // A request without a body has no such property at all, not even an undefined one.
  expect(probed).not.toHaveProperty('body');
});

test("cancels aborted requests in the shell, or doesn't send them at all", async () => {
  const aborting = new AbortController();
  // Covers both kinds of body: a blob can only be read asynchronously, a string is there at once.
  const early = [new Blob(['photo']), 'order'].map((body) =>
    fetchCrossOrigin(ORDERS_URL, { method: 'POST', body, signal: aborting.signal }),
  );
  // No `await` lies between the calls and this line, so both requests are aborted while they wait
  // for the module.
  aborting.abort(new Error('too late'));
  const rejection = { status: 'rejected', reason: new Error('too late') };
  expect(await Promise.allSettled(early)).toEqual([rejection, rejection]);
  expect(methods()).toEqual([]);

  // Leaves out `end`, so that both responses below are still incomplete when they are given up.
  respond = (id) => emit('begin', { id, status: 200, type: '' });
  const reading = new AbortController();
  const { body } = await fetchCrossOrigin(ORDERS_URL, { signal: reading.signal });
  const piece = body?.getReader().read();
  reading.abort(new Error('left'));
  await expect(piece).rejects.toThrow('left');
  // Cancelling the body must reach the shell just as the signal does.
  await (await fetchCrossOrigin(ORDERS_URL)).body?.cancel();
  expect(methods()).toEqual(['open', 'cancel', 'open', 'cancel']);
});

test('passes an order to the shell before the phone can fall asleep', async () => {
  // Makes sure that the module is loaded. The order below then depends on microtasks only, which
  // is what the test is about.
  await fetchCrossOrigin(ORDERS_URL);
  const order = fetchCrossOrigin(ORDERS_URL, { method: 'POST', body: 'order' });
  // Lets microtasks run, but no timers and no events.
  for (let step = 0; step < 100; step += 1) await null;
  // Checked before `order` is awaited, since waiting for it would give timers and events a chance
  // to run.
  expect(methods()).toEqual(['open', 'open']);
  await order;
});

test('gives requests 14 seconds to be sent, except uploads of photos and downloads of pictures', async () => {
  const headers = { timestamp: '1700000000000' };
  const photo = new FormData();
  for (const request of [
    { method: 'POST', body: 'order', headers },
    { headers },
    { method: 'POST', body: photo, headers },
    {},
  ])
    await fetchCrossOrigin(ORDERS_URL, request);
  // 1700000000000 + 14,000 ms gives the first two values. A form gets no limit even with a
  // `timestamp`, and neither does a request without that header.
  const latest = calls.map(({ args }) => args.sendBefore);
  expect(latest).toEqual([1700000014000, 1700000014000, undefined, undefined]);
});

test('fails if there is no response, or only a part of it', async () => {
  respond = (id) => emit('fail', { id, content: 'no route' });
  await expect(fetchCrossOrigin(ORDERS_URL)).rejects.toThrow('no route');
  respond = (id) => emit('fail', { id, content: 'too late', wasNeverSent: true });
  await expect(fetchCrossOrigin(ORDERS_URL)).rejects.toMatchObject({ wasNeverSent: true });
  // The response has already begun, so `fetchCrossOrigin` resolves and the error reaches whoever
  // reads the body.
  respond = (id) => {
    emit('begin', { id, status: 200, type: '' });
    emit('fail', { id, content: 'broken off' });
  };
  const begun = await fetchCrossOrigin(ORDERS_URL);
  await expect(begun.body?.getReader().read()).rejects.toThrow('broken off');
  // 999 is outside the range of 200 to 599 that the `Response` constructor allows. Its error has
  // to reject the request, which would otherwise stay pending.
  respond = (id) => emit('begin', { id, status: 999, type: '' });
  await expect(fetchCrossOrigin(ORDERS_URL)).rejects.toThrow(RangeError);
  // A 204 must be built without a body, or the `Response` constructor throws.
  respond = (id) => {
    emit('begin', { id, status: 204, type: '' });
    emit('end', { id });
  };
  expect(await (await fetchCrossOrigin(ORDERS_URL)).text()).toBe('');
});

test("cancels responses that were requested before a reload of the page, and loads the app's own files without the shell", async () => {
  await fetchCrossOrigin(ORDERS_URL);
  // Forgets the `open` of the request above, which only served to start the connection to the
  // shell.
  calls.length = 0;
  // No request of this page has the id `old`, as if it came from the page before a reload.
  for (const event of ['begin', 'data', 'end', 'fail']) emit(event, { id: 'old' });
  // The cancels may follow a moment after the events, so the test waits for them.
  await vi.waitFor(() => expect(methods()).toEqual(['cancel', 'cancel']));
  expect((await fetchCrossOrigin(`${location.origin}/`)).ok).toBe(true);
  expect((await fetchCrossOrigin('/')).ok).toBe(true);
  // The count is unchanged, so the absolute and the relative URL of the app's own host both went
  // to plain `fetch`.
  expect(methods()).toEqual(['cancel', 'cancel']);
});
