import { request } from 'node:http';
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import WebSocket from 'ws';
import { Exchange } from './Exchange';
import { pushClientOf } from './features/session';
import { aboutScenarios, beginScenario } from './scenarios';
import { startTestExchange, type TestExchange } from './testing';

const INFO = '/spot/api/common/public_info_v7';
let test: TestExchange;

beforeAll(async () => {
  test = await startTestExchange();
});
beforeEach(() => test.reset());
afterAll(() => test.close());

async function call(path: string, body?: unknown, headers: Record<string, string> = {}) {
  const response = await fetch(test.url + path, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers },
    ...(body !== undefined && { body: JSON.stringify(body) }),
  });
  return { status: response.status, text: await response.text() };
}

const callJson = async (path: string, body?: unknown) => JSON.parse((await call(path, body)).text);
const begin = (name: string, options = {}) => callJson('/sandbox/scenario', { name, ...options });

describe('symbol information', () => {
  it('contains only depth steps that the streams offer', async () => {
    const spot = (await callJson(INFO)).data.market.market;
    const futures = (await callJson('/futures/api/common/public_info_v2')).data.contractList;
    const channels = [
      ...Object.values<Record<string, { symbol: string; depth: string }>>(spot).flatMap((group) =>
        Object.values(group).flatMap(({ symbol, depth }) =>
          depth.split(',').map((step) => ['spot', `market_${symbol}_depth_${step}`] as const),
        ),
      ),
      ...futures.flatMap((contract: { symbol: string; coinResultVo: { depthList: string[] } }) =>
        contract.coinResultVo.depthList.map((step) => [
          'futures',
          `market_e_${contract.symbol.replace('-', '').toLowerCase()}_depth_${step}`,
        ]),
      ),
    ];
    const { openFeed } = await import('./streams/openFeed');
    const missing = channels.filter(
      ([market, channel]) => !openFeed(test.exchange().markets, market, channel),
    );
    expect(missing).toEqual([]);
    expect(channels.length).toBeGreaterThan(400);
  });
});

describe('market tabs', () => {
  type Tab = { id: number; title: string; children: Tab[] };
  const fetchMarketTabs = async (path: string, language: string) => {
    const response = await fetch(`${test.url}/spot/api/index-market/${path}`, {
      headers: { language },
    });
    return (await response.json()).data;
  };

  it("have titles in the client's language, and contain only listed symbols", async () => {
    const tabs: Tab[] = await fetchMarketTabs('tabs', 'zh-CN');
    expect(tabs.map((tab) => tab.title)).toEqual(['自选', '加密货币', '传统金融']);
    const traditional: Tab[] = await fetchMarketTabs('tabs', 'el-GR');
    expect(traditional.map((tab) => tab.title)).toEqual(['自選', '加密貨幣', '傳統金融']);
    for (const { id } of tabs.flatMap((tab) => [tab, ...tab.children])) {
      const { symbolList } = await fetchMarketTabs(`symbols?tabId=${id}`, 'en-US');
      for (const { marketType, symbol } of symbolList) {
        const market = marketType === 'SPOT' ? 'spot' : 'futures';
        expect(test.exchange().markets.find(market, symbol)).not.toBeNull();
      }
    }
  });
});

describe('candle history', () => {
  const history = async (query: string) => {
    const response = await fetch(`${test.url}/v1/spot/market/kline?${query}`);
    return response.json();
  };

  it('returns older pages without gaps or duplicates', async () => {
    const query = 'symbol=BTCUSDT&scaleType=15min&limit=100';
    const first = (await history(query)).data.data;
    const oldest = first.at(-1).id;
    const second = (await history(`${query}&endIdx=${oldest}`)).data.data;
    expect(first).toHaveLength(100);
    expect(second[0].id).toBe(oldest - 900);
    expect(second[0].close).toBe(first.at(-1).open);
  });

  it.each([
    'symbol=nonsense&scaleType=1min',
    'symbol=BTCUSDT&scaleType=7min',
    'symbol=BTCUSDT&scaleType=1min&limit=0',
    'symbol=BTCUSDT&scaleType=1min&limit=99999',
    'symbol=BTCUSDT&scaleType=1min&endIdx=soon',
  ])('refuses %s', async (query) => {
    expect(await history(query)).toMatchObject({ code: '10001', succ: false });
  });

  it('returns several symbols in one response, oldest candles first', async () => {
    const symbols = 'e_btcusdt,e_ethusdt,e_nonsense';
    const url = `${test.url}/v1/future/market/kline/batch`;
    const response = await fetch(`${url}?symbols=${symbols}&scaleType=60min&limit=24&endIdx=`);
    const { data } = await response.json();
    expect(Object.keys(data)).toEqual(['e_btcusdt', 'e_ethusdt']);
    expect(data.e_btcusdt.data).toHaveLength(24);
    expect(data.e_btcusdt.data[0].id).toBeLessThan(data.e_btcusdt.data[23].id);
  });
});

describe('scenarios', () => {
  it('force responses for a path, as often as requested', async () => {
    const responses = [
      { path: INFO, code: '10178', data: { email: 'demo@tembix.test' } },
      { path: INFO, status: 502, html: '<h1>Bad Gateway</h1>' },
      { path: '/spot/api/not/there/yet', status: 401 },
    ];
    await begin('default', { responses });
    expect(await callJson(`${INFO}?a=1`)).toMatchObject({
      code: '10178',
      data: { email: 'demo@tembix.test' },
    });
    expect(await call(INFO)).toEqual({ status: 502, text: '<h1>Bad Gateway</h1>' });
    expect((await call('/spot/api/not/there/yet')).status).toBe(401);
    expect(await callJson(INFO)).toMatchObject({ code: '0' });
  });

  it('disconnect the network, and connect it again', async () => {
    const socket = new WebSocket(`${test.streamUrl}/spot/ws`);
    const closed = new Promise((resolve) => socket.on('close', resolve));
    await new Promise((resolve) => socket.on('open', resolve));
    await begin('no network');
    expect(await closed).toBe(1006);
    await expect(call(INFO)).rejects.toThrow();
    await expect(streamOpens()).resolves.toBe(false);
    await begin('default');
    expect((await call(INFO)).status).toBe(200);
    await expect(streamOpens()).resolves.toBe(true);
  });

  it('interrupt the streams for a while, but not the requests', async () => {
    await begin('stream gap', { seconds: 1 });
    expect(await streamOpens()).toBe(false);
    expect((await call(INFO)).status).toBe(200);
    await expect.poll(streamOpens, { timeout: 3000 }).toBe(true);
  });

  it('delay all responses, and close the exchange for maintenance', async () => {
    await begin('slow network', { milliseconds: 120 });
    const start = performance.now();
    await call(INFO);
    expect(performance.now() - start).toBeGreaterThan(115);
    await begin('maintenance');
    expect((await call(INFO)).status).toBe(503);
  });

  it('respond with a gateway timeout, and execute the request later', async () => {
    const path = '/spot/api/push/saveCid';
    const account = test.exchange().accounts.find('10000001');
    const savedClientId = () => account && pushClientOf(test.exchange(), account).id;
    await begin('slow gateway', { path, seconds: 3600 });
    const headers = { 'raduvaza-token': test.signIn() };
    expect((await call(path, { platform: 1, clientId: 'phone' }, headers)).status).toBe(504);
    expect(savedClientId()).toBeNull();
    await callJson('/sandbox/clock', { hours: 1 });
    expect(savedClientId()).toBe('phone');
  });

  it('damage some records of a response, but not the others', async () => {
    await begin('broken records');
    const { USDT } = (await callJson(INFO)).data.market.market;
    expect([USDT.DOGEUSDT, USDT.XRPUSDT.price, USDT.BTCUSDT.price]).toEqual([null, -1, 2]);
    await begin('default');
    expect((await callJson(INFO)).data.market.market.USDT.XRPUSDT.price).toBe(4);
  });

  it('list 600 symbols in a busy market, and fewer afterwards', async () => {
    expect((await begin('busy market')).data.symbols.spot).toBe(600);
    expect((await begin('default')).data.symbols.spot).toBeLessThan(100);
  });

  it('add invalid frames to the streams without blocking the valid ones', async () => {
    await begin('bad frames');
    const socket = new WebSocket(`${test.streamUrl}/spot/ws`);
    const frames: string[] = [];
    socket.on('message', (data) => frames.push(String(data)));
    socket.on('open', () => socket.send('{"event":"sub","params":{"channel":"market_btcusdt"}}'));
    const countValidFrames = () =>
      frames.filter((frame) => frame.includes('"symbol":"BTCUSDT"')).length;
    await expect.poll(countValidFrames, { timeout: 4000 }).toBe(2);
    expect(frames.length).toBeGreaterThan(3);
    socket.terminate();
  });

  it.each(Object.entries(aboutScenarios()))('start as described (%s: %s)', (name, about) => {
    const example = /\{.*\}/.exec(about)?.[0] ?? '{}';
    const exchange = new Exchange();
    beginScenario(exchange, name, JSON.parse(example));
    exchange.close();
  });

  it('are refused if the name is unknown or an option is invalid', async () => {
    expect(await begin('tea time')).toMatchObject({ code: '10001' });
    expect(await begin('slow network', { milliseconds: 'long' })).toMatchObject({ code: '10001' });
    expect(await begin('default', { responses: [{}] })).toMatchObject({ code: '10001' });
  });

  const streamOpens = () =>
    new Promise<boolean>((resolve) => {
      const socket = new WebSocket(`${test.streamUrl}/spot/ws`);
      socket.on('open', () => {
        socket.close();
        resolve(true);
      });
      socket.on('error', () => resolve(false));
    });
});

describe('the control routes', () => {
  /** `fetch` can't set the headers `origin` and `host`. */
  const statusFor = (headers: Record<string, string>) =>
    new Promise((resolve, reject) => {
      const options = { method: 'POST', headers, port: test.port, path: '/sandbox/reset' };
      request(options, (response) => resolve(response.resume().statusCode))
        .on('error', reject)
        .end();
    });

  it.each([
    [{ host: 'api.localhost:4100' }, 200],
    [{ host: 'api.localhost:4100', origin: 'http://localhost:4100' }, 200],
    [{ host: 'api.localhost:4100', origin: 'https://evil.example' }, 403],
    [{ host: 'api.localhost:4100', origin: 'http://localhost.evil.example' }, 403],
    [{ host: 'api.localhost:4100', origin: 'null' }, 403],
    [{ host: 'api.evil.example:4100' }, 403],
  ])('respond to the headers %o with status %i', async (headers, status) => {
    expect(await statusFor(headers)).toBe(status);
  });

  it('invalidate all tokens on reset', async () => {
    const token = test.signIn();
    expect(test.exchange().accounts.findByToken(token)).not.toBeNull();
    await callJson('/sandbox/reset');
    expect(test.exchange().accounts.findByToken(token)).toBeNull();
  });
});
