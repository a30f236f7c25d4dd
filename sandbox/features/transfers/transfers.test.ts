import { afterEach, beforeEach, expect, test } from 'vitest';
import { refusals } from '../../http/refusals';
import { beginScenario } from '../../scenarios';
import { startTestExchange, type TestExchange } from '../../testing';
import { MARKET_BUY } from '../futures/testing';

const PARAMETER_ERROR = '10001';

let server: TestExchange;

beforeEach(async () => {
  server = await startTestExchange();
});
afterEach(() => server.close());

const transfer = async (transferType: string, amount: number, coinSymbol = 'USDT') =>
  (await server.request('spot/api/contract/co_transfer', { transferType, coinSymbol, amount }))
    .code;

test('keeps the margin of positions in the futures account, and says whether a transfer would cause a liquidation', async () => {
  await server.request('futures/api/order/order_create', { ...MARKET_BUY, volume: '20000' });
  expect(await transfer('contract_to_wallet', 2980)).toBe(refusals.wouldLiquidate().code);
  expect(await transfer('contract_to_wallet', 2200)).toBe(refusals.marginInUse().code);
  expect(await transfer('contract_to_wallet', 5000)).toBe(refusals.insufficientBalance().code);
  expect(await transfer('contract_to_wallet', 500)).toBe('0');
});

test('transfers all that is available if slightly more is requested, because prices have moved', async () => {
  const availableAmount = async () => {
    const { accountList } = (await server.request('futures/api/position/get_assets_list', {})).data;
    return Number(accountList[0].availableAmount);
  };
  await server.request('futures/api/order/order_create', { ...MARKET_BUY, volume: '20000' });
  expect(await transfer('contract_to_wallet', (await availableAmount()) * 1.02)).toBe(
    refusals.marginInUse().code,
  );
  expect(await transfer('contract_to_wallet', (await availableAmount()) * 1.005)).toBe('0');
  expect(await availableAmount()).toBeLessThan(0.1);
});

test('names both accounts of a transfer in the records, in either direction', async () => {
  for (const transferType of ['contract_to_wallet', 'wallet_to_contract', 'contract_to_wallet']) {
    await transfer(transferType, 7);
  }
  const body = { startTime: '2020-01-01', endTime: '2099-01-01', recordType: 'CO_TRANSFER' };
  const { data } = await server.request('spot/api/user/assets/spot/getRecordList', body);
  const transfers = data.records.map((record: Record<string, string>) => [
    record.changeAmount,
    record.transferFromAccount,
    record.transferToAccount,
  ]);
  const toSpot = ['7', 'Futures account', 'Spot account'];
  expect(transfers).toEqual([toSpot, ['-7', 'Spot account', 'Futures account'], toSpot]);
});

test("refuses accounts that aren't open, coins that they don't support, and transfers while trial funds are in use", async () => {
  expect(await transfer('constructor_to_wallet', 10)).toBe(PARAMETER_ERROR);
  expect(await transfer('wallet_to_contract', 0.01, 'BTC')).toBe(refusals.noMarginCoin().code);
  beginScenario(server.exchange(), 'earn', { agreed: false });
  expect(await transfer('wallet_to_earn', 10)).toBe(refusals.earnNotOpened().code);
  beginScenario(server.exchange(), 'earn', {});
  expect(await transfer('wallet_to_earn', 10)).toBe('0');
  expect(await transfer('wallet_to_earn', 10, 'DOGE')).toBe(refusals.earnNotOpened().code);
  beginScenario(server.exchange(), 'trial funds', { frozen: '5' });
  expect(await transfer('contract_to_wallet', 10)).toBe(refusals.trialFundsInUse().code);
});
