import type { ServerResponse } from 'node:http';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { anything, integer, list, record, text } from '@/lib/read';
import { currentConfig, replaceConfig, withDomain } from '@/platform/config';
import { log } from '@/platform/log';
import { textTable } from '@/texts/textTable';
import { startTestExchange } from '../../../sandbox/testing';
import { responseIsSuccess } from './ApiResult';
import { provideFailover } from './ports';
import { get, post } from './request';
import { connectTo } from './testing/connectTo';
import { sendJson, startStubServer } from './testing/startStubServer';

let respond: (response: ServerResponse) => unknown;
let host: Awaited<ReturnType<typeof startStubServer>>;
const failedUrls: string[] = [];

beforeEach(async () => {
  host = await startStubServer((response) => respond(response));
  await connectTo(host);
  failedUrls.length = 0;
  provideFailover({ reportFailure: (url) => failedUrls.push(url) });
});

afterEach(async () => {
  vi.useRealTimers();
  await host.close();
});

const NETWORK_ERROR = { code: '-1', msg: '网络请求失败', data: null };
const PARSE_ERROR = { code: '-1', msg: '数据解析错误', data: null };

const fetchPrices = () =>
  get('/spot/api/prices', { read: record({ prices: list(record({ id: integer, price: text })) }) });

describe('responses', () => {
  const data = { prices: [{ id: 1, price: '0.1' }] };

  test.each([
    ['a success', 200, { code: '0', msg: 'ok', succ: true, data }, { code: '0', data }],
    [
      'a code that is sent as a number',
      200,
      { code: 0, msg: null, data },
      { code: '0', msg: '', data },
    ],
    [
      'a response that contains only a code',
      200,
      { code: '200' },
      { code: '200', msg: '', data: null },
    ],
    ['a refusal', 200, { code: '1', msg: 'No', succ: true, data }, { code: '1', msg: 'No' }],
    [
      'a refusal with its reason in `message`',
      200,
      { code: '1', message: 'No' },
      { code: '1', msg: 'No' },
    ],
    [
      'a refusal with a text key as its reason',
      200,
      { code: '1', msg: 'too_many.orders' },
      { code: '1', msg: 'Too many' },
    ],
    [
      'a refusal with unexpected data',
      200,
      { code: '7', msg: 'No', data: 5 },
      { code: '7', msg: 'No' },
    ],
    [
      'a refusal whose reason is not a text',
      200,
      { code: '1', msg: 5, message: {} },
      { code: '1', msg: '' },
    ],
    [
      'a success with unexpected data',
      200,
      { code: '0', data: { prices: [{ id: 1 }] } },
      PARSE_ERROR,
    ],
    ['a response that is a list', 200, [1], NETWORK_ERROR],
    ['a server error with a reason', 500, { code: '88', msg: 'Busy' }, { code: '88', msg: 'Busy' }],
    ['a server error without a reason', 503, {}, { ...NETWORK_ERROR, code: '503' }],
  ])('reads %s', async (_name, status, body, expected) => {
    respond = (response) => sendJson(response, body, status);
    textTable.setState(({ messages }) => ({
      messages: { ...messages, services_tooManyOrders: 'Too many' },
    }));
    expect(await fetchPrices()).toMatchObject(expected);
  });

  test.each([
    '/benefit/task/list',
    '/futures/api/user/riskPreference/save',
    '/spot/api/agent/api/v1/agent/conversations',
  ])('requires the success flag in addition to code "0": %s', async (path) => {
    const codes = [
      { code: '0', succ: true },
      { code: '0', succ: false, msg: 'No' },
      { code: '200', succ: true },
    ];
    const results = [];
    for (const body of codes) {
      respond = (response) => sendJson(response, body);
      results.push(responseIsSuccess(await get(path, { read: anything })));
    }
    expect(results).toEqual([true, false, false]);
  });

  test.each([
    [502, { ...NETWORK_ERROR, code: '502' }],
    [401, { ...NETWORK_ERROR, code: '401' }],
    [200, NETWORK_ERROR],
  ])('returns an error for an HTML page with status %d', async (status, expected) => {
    respond = (response) => response.writeHead(status).end('<h1>Sorry</h1>');
    expect(await fetchPrices()).toMatchObject(expected);
  });

  test('logs where the data was unreadable, but not its value', async () => {
    respond = (response) =>
      sendJson(response, { code: 0, data: { prices: [{ id: 1, price: 'x' }, { id: 'secret' }] } });
    await fetchPrices();
    expect(log.recent().at(-1)?.text).toBe(
      'Reading the response failed: /spot/api/prices ReadError: data.prices[1].id: expected an integer, found a string',
    );
  });
});

describe('requests', () => {
  test('sends parameters, body and headers', async () => {
    respond = (response) => sendJson(response, { code: '0' });
    await get('spot/api/list', { query: { page: 1, coin: 'A&B', none: null }, read: text });
    await post('/spot/api/save', { body: { amount: '0.10' }, read: text });
    const upload = new FormData();
    upload.append('file', new Blob(['picture']), 'me.png');
    await post('/spot/api/upload', { body: upload, read: text });

    const [listed, saved, uploaded] = host.requests;
    expect(listed).toMatchObject({
      method: 'GET',
      url: '/spot/api/list?page=1&coin=A%26B',
      headers: { 'persistent-uuid': expect.stringMatching(/^[0-9a-f]{64}$/) },
    });
    expect(saved).toMatchObject({
      method: 'POST',
      url: '/spot/api/save',
      body: '{"amount":"0.10"}',
    });
    expect(saved?.headers).toMatchObject({
      'content-type': 'application/json',
      'x-app-version': '2.0.1119',
      language: 'zh-CN',
      'raduvaza-language': 'zh_CN',
      'persistent-uuid': listed?.headers['persistent-uuid'],
      timestamp: expect.stringMatching(/^\d{13}$/),
    });
    expect(saved?.headers).not.toHaveProperty('raduvaza-token');
    expect(uploaded?.headers['content-type']).toMatch(/^multipart\/form-data; boundary=/);
  });
});

/**
 * Waits until data has arrived on the other side. Host and client share this process, so a few
 * turns of the event loop are enough.
 */
async function waitForDelivery() {
  for (let turn = 0; turn < 10; turn++) await new Promise((resolve) => setImmediate(resolve));
}

describe('missing responses', () => {
  test("reports to the domain failover that the exchange isn't running", async () => {
    await host.close();
    expect(await fetchPrices()).toMatchObject(NETWORK_ERROR);
    expect(failedUrls).toEqual([`http://api.localhost:${host.port}/spot/api/prices`]);
  });

  test("reports that nothing was sent and that it took long, so that the caller doesn't retry", async () => {
    vi.useFakeTimers({ toFake: ['performance'] });
    const fetching = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
      vi.advanceTimersByTime(14_000);
      throw Object.assign(new TypeError('no connection'), { wasNeverSent: true });
    });
    expect(await fetchPrices()).toMatchObject({ wasNeverSent: true, tookLong: true });
    fetching.mockRestore();
  });

  test('accepts a response that takes longer than 15 seconds but never pauses that long', async () => {
    let response: ServerResponse | undefined;
    respond = (started) => {
      response = started;
    };
    const sendPiece = async (piece: string) => {
      await vi.waitUntil(() => response);
      response?.write(piece);
      await waitForDelivery();
    };
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const slow = get('/spot/api/slow', { read: text });
    for (const piece of ['{"code"', ':"0","data"', ':"done"']) {
      await sendPiece(piece);
      vi.advanceTimersByTime(10_000);
    }
    response?.end('}');
    expect(await slow).toMatchObject({ code: '0', data: 'done' });
  });

  test.each([
    ['/spot/api/silent', 15],
    ['/spot/api/agent/api/v1/agent/chat', 180],
  ])('waits for data from %s for %d seconds', async (path, seconds) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    respond = () => {};
    let settled = false;
    const result = post(path, { query: { v: 1 }, read: text }).finally(() => {
      settled = true;
    });
    await vi.waitUntil(() => host.requests.length > 0);
    vi.advanceTimersByTime((seconds - 1) * 1000);
    await waitForDelivery();
    expect(settled).toBe(false);
    vi.advanceTimersByTime(1000);
    expect(await result).toMatchObject(NETWORK_ERROR);
    expect(failedUrls).toHaveLength(1);
  });

  test('sends the next request to the new domain if the domain changes during a request', async () => {
    const config = currentConfig();
    respond = (response) => {
      replaceConfig({
        ...config,
        environment: withDomain(config.environment, `localhost:${next.port}`),
      });
      response.destroy();
    };
    const next = await startStubServer((response) =>
      sendJson(response, { code: '0', data: 'here' }),
    );
    expect(await get('/spot/api/any', { read: text })).toMatchObject(NETWORK_ERROR);
    expect(await get('/spot/api/any', { read: text })).toMatchObject({ data: 'here' });
    expect(failedUrls).toEqual([`http://api.localhost:${host.port}/spot/api/any`]);
    await next.close();
  });

  test('returns no message and reports no failure if the caller cancels the request', async () => {
    const search = new AbortController();
    respond = () => search.abort();
    const result = await get('/spot/api/search', { read: text, signal: search.signal });
    expect(result).toMatchObject({ code: '-1', msg: '' });
    expect(failedUrls).toEqual([]);
  });
});

test('reads a response of the sandbox exchange', async () => {
  const exchange = await startTestExchange();
  await connectTo(exchange);
  const result = await post('/spot/api/common/public_info_v7', {
    read: record({ sysTime: integer }),
  });
  expect(responseIsSuccess(result)).toBe(true);
  expect(result.data?.sysTime).toBeGreaterThan(1e12);
  await exchange.close();
});
