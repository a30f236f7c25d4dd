import type { ServerResponse } from 'node:http';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { anything, integer, list, record, text } from '@/lib/read';
import { currentConfig, replaceConfig, withDomain } from '@/platform/config';
import { log } from '@/platform/log';
import { textTable } from '@/texts/table';
import { startTestExchange } from '../../../sandbox/testing';
import { responseIsSuccess } from './ApiResult';
import { provideRouting } from './ports';
import { get, post } from './request';
import { connectTo } from './testing/connectTo';
import { sendJson, startHost } from './testing/startHost';

let answer: (response: ServerResponse) => unknown;
let host: Awaited<ReturnType<typeof startHost>>;
const failedAddresses: string[] = [];

beforeEach(async () => {
  host = await startHost((response) => answer(response));
  await connectTo(host);
  failedAddresses.length = 0;
  provideRouting({ reportFailure: (address) => failedAddresses.push(address) });
});

afterEach(async () => {
  vi.useRealTimers();
  await host.close();
});

const NETWORK_ERROR = { code: '-1', msg: '网络请求失败', data: null };
const NOT_UNDERSTOOD = { code: '-1', msg: '数据解析错误', data: null };

const fetchPrices = () =>
  get('/spot/api/prices', { read: record({ prices: list(record({ id: integer, price: text })) }) });

describe('an answer becomes a result', () => {
  const data = { prices: [{ id: 1, price: '0.1' }] };

  test.each([
    ['a good one', 200, { code: '0', msg: 'ok', succ: true, data }, { code: '0', data }],
    ['a number as code', 200, { code: 0, msg: null, data }, { code: '0', msg: '', data }],
    ['nothing but a code', 200, { code: '200' }, { code: '200', msg: '', data: null }],
    ['a refusal', 200, { code: '1', msg: 'No', succ: true, data }, { code: '1', msg: 'No' }],
    ['another name for it', 200, { code: '1', message: 'No' }, { code: '1', msg: 'No' }],
    ['a key', 200, { code: '1', msg: 'too_many.orders' }, { code: '1', msg: 'Too many' }],
    ['a refusal with other data', 200, { code: '7', msg: 'No', data: 5 }, { code: '7', msg: 'No' }],
    ['a message that is none', 200, { code: '1', msg: 5, message: {} }, { code: '1', msg: '' }],
    ['other data than agreed', 200, { code: '0', data: { prices: [{ id: 1 }] } }, NOT_UNDERSTOOD],
    ['a list', 200, [1], NETWORK_ERROR],
    ['an error with a reason', 500, { code: '88', msg: 'Busy' }, { code: '88', msg: 'Busy' }],
    ['an error without one', 503, {}, { ...NETWORK_ERROR, code: '503' }],
  ])('%s', async (_name, status, body, expected) => {
    answer = (response) => sendJson(response, body, status);
    textTable.setState(({ messages }) => ({
      messages: { ...messages, services_tooManyOrders: 'Too many' },
    }));
    expect(await fetchPrices()).toMatchObject(expected);
  });

  test.each([
    '/benefit/task/list',
    '/futures/api/user/riskPreference/save',
    '/spot/api/agent/api/v1/agent/conversations',
  ])('where "0" alone says nothing, the flag decides: %s', async (path) => {
    const codes = [
      { code: '0', succ: true },
      { code: '0', succ: false, msg: 'No' },
      { code: '200', succ: true },
    ];
    const results = [];
    for (const body of codes) {
      answer = (response) => sendJson(response, body);
      results.push(responseIsSuccess(await get(path, { read: anything })));
    }
    expect(results).toEqual([true, false, false]);
  });

  test.each([
    [502, { ...NETWORK_ERROR, code: '502' }],
    [401, { ...NETWORK_ERROR, code: '401' }],
    [200, NETWORK_ERROR],
  ])('a page of HTML with status %d', async (status, expected) => {
    answer = (response) => response.writeHead(status).end('<h1>Sorry</h1>');
    expect(await fetchPrices()).toMatchObject(expected);
  });

  test('what could not be read is in the log by its place, without its value', async () => {
    answer = (response) =>
      sendJson(response, { code: 0, data: { prices: [{ id: 1, price: 'x' }, { id: 'secret' }] } });
    await fetchPrices();
    expect(log.recent().at(-1)?.text).toBe(
      'answer not understood: /spot/api/prices ReadError: data.prices[1].id: expected an integer, found another text',
    );
  });
});

describe('what is sent', () => {
  test('parameters, body and headers', async () => {
    answer = (response) => sendJson(response, { code: '0' });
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

/** Host and client share this process: a few turns of its loop carry a piece from one to the other. */
async function delivery() {
  for (let turn = 0; turn < 10; turn++) await new Promise((resolve) => setImmediate(resolve));
}

describe('no answer', () => {
  test('the exchange is not running: the failure is reported to the domain failover', async () => {
    await host.close();
    expect(await fetchPrices()).toMatchObject(NETWORK_ERROR);
    expect(failedAddresses).toEqual([`http://api.localhost:${host.port}/spot/api/prices`]);
  });

  test('a phone that has long waited for a connection says both: nobody waits for two more tries', async () => {
    vi.useFakeTimers({ toFake: ['performance'] });
    const fetching = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
      vi.advanceTimersByTime(14_000);
      throw Object.assign(new TypeError('no connection'), { neverLeft: true });
    });
    expect(await fetchPrices()).toMatchObject({ neverLeft: true, tookLong: true });
    fetching.mockRestore();
  });

  test('an answer that keeps coming may take longer than the 15 seconds of silence allowed', async () => {
    let response: ServerResponse | undefined;
    answer = (started) => {
      response = started;
    };
    const sendPiece = async (piece: string) => {
      await vi.waitUntil(() => response);
      response?.write(piece);
      await delivery();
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
  ])('%s may be silent for %d seconds', async (path, seconds) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    answer = () => {};
    let settled = false;
    const result = post(path, { query: { v: 1 }, read: text }).finally(() => {
      settled = true;
    });
    await vi.waitUntil(() => host.requests.length > 0);
    vi.advanceTimersByTime((seconds - 1) * 1000);
    await delivery();
    expect(settled).toBe(false);
    vi.advanceTimersByTime(1000);
    expect(await result).toMatchObject(NETWORK_ERROR);
    expect(failedAddresses).toHaveLength(1);
  });

  test('the domain changes in mid-request: the next one goes to the new domain', async () => {
    const config = currentConfig();
    answer = (response) => {
      replaceConfig({
        ...config,
        environment: withDomain(config.environment, `localhost:${next.port}`),
      });
      response.destroy();
    };
    const next = await startHost((response) => sendJson(response, { code: '0', data: 'here' }));
    expect(await get('/spot/api/any', { read: text })).toMatchObject(NETWORK_ERROR);
    expect(await get('/spot/api/any', { read: text })).toMatchObject({ data: 'here' });
    expect(failedAddresses).toEqual([`http://api.localhost:${host.port}/spot/api/any`]);
    await next.close();
  });

  test('a request that the caller gives up says nothing and blames nobody', async () => {
    const search = new AbortController();
    answer = () => search.abort();
    const result = await get('/spot/api/search', { read: text, signal: search.signal });
    expect(result).toMatchObject({ code: '-1', msg: '' });
    expect(failedAddresses).toEqual([]);
  });
});

test('the sandbox exchange is understood', async () => {
  const exchange = await startTestExchange();
  await connectTo(exchange);
  const result = await post('/spot/api/common/public_info_v7', {
    read: record({ sysTime: integer }),
  });
  expect(responseIsSuccess(result)).toBe(true);
  expect(result.data?.sysTime).toBeGreaterThan(1e12);
  await exchange.close();
});
