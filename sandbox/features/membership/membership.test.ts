import { afterAll, beforeEach, expect, test } from 'vitest';
import { DAY, HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { startTestExchange } from '../../testing';
import { giveFunds } from '../assets/accounts';
import { spotOrdersOf } from '../spot/SpotOrders';

const EVENING = Date.UTC(2026, 4, 20, 20);
const server = await startTestExchange({ seed: 4, now: () => EVENING });

beforeEach(() => server.reset());
afterAll(() => server.close());

const request = (path: string, body = {}) => server.requestData(`spot/api/${path}`, body);

const currentFeeRates = () => request('membership/get_user_fee_discount');
const withdrawalLimit = async () => (await request('sumsub/get_equity', {})).withdrawAmount;
const buy = (volume: string) =>
  request('order/create', { symbol: 'BTCUSDT', side: 'BUY', type: '2', price: null, volume });

/** Returns the fee of the last purchase, as a fraction of the bought quantity. */
function paidRate() {
  const [fill] = spotOrdersOf(server.exchange()).fillsOf('10000001');
  return fill?.fee.div(fill.quantity).toString();
}

test('raises the level at 02:00 (UTC) after enough trading, with a higher withdrawal limit and lower fees', async () => {
  const { clock } = server.exchange();
  giveFunds(server.exchange(), { email: 'demo@tembix.test', coin: 'USDT', amount: '130000' });
  await buy('120000');
  expect(paidRate()).toBe('0.001');
  const { levelId, levelInfo } = await request('membership/next_level_user_satisfy');
  expect(levelId).toBe('2');
  expect(levelInfo[0].firstValue).toBe('100000');
  expect(new Decimal(levelInfo[0].satisfyFirstValue).gt(119_000)).toBe(true);
  clock.advance(5 * HOUR);
  expect(await currentFeeRates()).toMatchObject({ levelId: '1', currencySpotTaker: '0.001' });
  expect(await withdrawalLimit()).toBe('10000');

  clock.advance(HOUR);
  expect(await currentFeeRates()).toMatchObject({
    levelName: 'VIP 1',
    currencySpotTaker: '0.00095',
  });
  expect(await withdrawalLimit()).toBe('100000');
  await buy('100');
  expect(paidRate()).toBe('0.00095');
});

test('keeps a level for a week after it was reached, then lowers it if the assets are gone', async () => {
  const { clock, ledger } = server.exchange();
  const account = accountFromOptions(server.exchange(), {});
  giveFunds(server.exchange(), { email: account.email, coin: 'USDT', amount: '300000' });
  clock.advance(DAY);
  expect(await currentFeeRates()).toMatchObject({ levelName: 'VIP 2' });
  const move = { account, wallet: 'spot', coin: 'USDT', kind: 'gift' } as const;
  ledger.move({ ...move, amount: new Decimal(-300_000) });
  clock.advance(6 * DAY);
  expect(await currentFeeRates()).toMatchObject({ levelName: 'VIP 2' });
  clock.advance(2 * DAY);
  expect(await currentFeeRates()).toMatchObject({ levelName: 'VIP 0' });
});
