import { afterEach, beforeEach, expect, test } from 'vitest';
import { fitsAddressPatterns } from '@/lib/text/fitsAddressPatterns';
import { beginScenario } from '../../scenarios';
import { startTestExchange, type TestExchange } from '../../testing';

const EMAIL = 'demo@tembix.test';

/** Codes of `status` in the deposit records. */
const [CONFIRMING, COMPLETED, NOT_CREDITED] = [0, 5, 7];

let server: TestExchange;
let now = Date.UTC(2026, 4, 20, 12);

beforeEach(async () => {
  server = await startTestExchange({ now: () => now });
});
afterEach(() => server.close());

const request = (path: string, body: object | null = {}, uid?: string) =>
  server.request(path, body, uid);

const networksOf = async (coin: string) =>
  (await request(`spot/api/transaction/deposit/coins/${coin}/networks`, null)).data;

test('gives each user their own address in the format of its network', async () => {
  const { market } = (await request('spot/api/common/public_info_v7')).data;
  const seen = new Set<string>();
  for (const coin of ['BTC', 'ETH', 'USDT', 'SOL', 'XRP', 'TON', 'TRX']) {
    for (const { name, regular } of await networksOf(coin)) {
      const symbol = market.followCoinList[coin][name].name;
      for (const uid of ['10000001', '10000002']) {
        const { data } = await request('spot/api/finance/get_charge_addressV2', { symbol }, uid);
        const address = data.addressStr.replace(`_${data.memo}`, '');
        expect(fitsAddressPatterns(address, regular), `${coin} ${name} ${address}`).toBe(true);
        expect(seen).not.toContain(data.addressStr);
        seen.add(data.addressStr);
      }
    }
  }
});

test('credits a deposit after its confirmations, unless it is too small or lacks its memo', async () => {
  const balance = async (coin: string) =>
    (await request('spot/api/finance/v4/account_balance')).data.allCoinMap[coin].normal_balance;
  const receiveDeposit = (options: object) =>
    beginScenario(server.exchange(), 'deposit', { email: EMAIL, ...options });
  receiveDeposit({ coin: 'XRP', amount: '10.123456' });
  receiveDeposit({ coin: 'XRP', amount: '20', memo: '' });
  receiveDeposit({ coin: 'XRP', amount: '0.001' });
  const depositStatuses = async () => {
    const dates = { startDate: new Date(0), endDate: new Date(now + 1000) };
    const { data } = await request('spot/api/record/new_deposit_list', { type: 1, ...dates });
    return data.financeList.map(({ status }: { status: number }) => status);
  };
  expect(await depositStatuses()).toEqual([CONFIRMING, CONFIRMING, CONFIRMING]);
  expect(await balance('XRP')).toBe('1800');
  now += 60_000;
  server.exchange().clock.advance(1);
  expect(await balance('XRP')).toBe('1810.123456');
  expect((await depositStatuses()).toSorted()).toEqual([COMPLETED, NOT_CREDITED, NOT_CREDITED]);
});

test('offers neither a network nor its address while deposits over it are paused', async () => {
  beginScenario(server.exchange(), 'paused network', {
    direction: 'deposit',
    coin: 'TRX',
    network: 'TRC20',
  });
  expect(await networksOf('TRX')).toEqual([]);
  const response = await request('spot/api/finance/get_charge_addressV2', { symbol: 'TRX' });
  expect(response.code).toBe('33001');
});
