import { describe, expect, test } from 'vitest';
import { listedOf, readLaunches } from './launches/CoinLaunch';
import { chartNameOf, sentNameOf } from './marketSources';
import { contractSymbol, spotSymbol } from './symbols/MarketSymbol';
import { readContract, readPair } from './symbols/records';
import { publishSymbols } from './symbols/symbolTables';
import { readShortTicker } from './tickers/Ticker';

describe('of what the exchange leaves out, or writes in another way, the rest still holds', () => {
  test.each([
    ['0.5,12,13,11,900', { rose: '0.5', close: '12', high: '13', low: '11', amount: '900' }],
    ['0,12,12,12,', { rose: '0', close: '12', high: '12', low: '12', amount: '' }],
    ['0.5,12,13,11', null],
  ])('the price message %j', (sent, ticker) => expect(readShortTicker(sent)).toEqual(ticker));

  test.each([
    ['0.0100', 2],
    ['0.0010000000000000', 3],
    ['10', 0],
    ['1.0', 0],
  ])('a contract of %s coins', (multiplier, quantityPrecision) => {
    const sent = { id: 1, symbol: 'BTC-USDT', base: 'BTC', quote: 'usdt', multiplier };
    const contract = contractSymbol(readContract(sent));
    expect(contract).toMatchObject({ symbol: 'BTCUSDT', quote: 'USDT', quantityPrecision });
    expect(contract).toMatchObject({ pricePrecision: 2, depthSteps: ['1'] });
    expect(contract.record.capitalStartTime).toBe(0);
    const withoutSteps = readContract({ ...sent, coinResultVo: { symbolPricePrecision: 1 } });
    expect(contractSymbol(withoutSteps).depthSteps).toEqual(['1']);
  });

  test('a pair without decimals takes fractions all the same', () => {
    const pair = spotSymbol(readPair({ symbol: 'xusdt', name: 'X/USDT', price: '' }), 'USDT');
    expect(pair).toMatchObject({ pricePrecision: undefined, quantityPrecision: 4 });
    const whole = spotSymbol(
      readPair({ symbol: 'xusdt', name: 'X/USDT', price: 0, volume: 0 }),
      '',
    );
    expect(whole).toMatchObject({ pricePrecision: 0, quantityPrecision: 0 });
  });

  test('a pair that is listed with a dash has one name here, and is asked for by its own', () => {
    const pair = spotSymbol(readPair({ symbol: 'BTC-USDT', name: 'BTC/USDT' }), 'USDT');
    publishSymbols('spot', [pair], ['USDT']);
    expect(pair.symbol).toBe('BTCUSDT');
    expect([sentNameOf(pair), chartNameOf(pair)]).toEqual(['btc-usdt', 'BTC-USDT']);
  });

  test.each([
    [{ base: 'Btc', quote: 'usdt' }],
    [{ symbol: 'BTC/USDT' }],
    [{ contractName: 'E-BTC-USDT', type: 'FUTURE' }],
  ])('a launch with %o', (names) => {
    const [launch, ...others] = readLaunches([names, {}]).map(listedOf);
    expect(launch?.symbol).toBe('BTCUSDT');
    expect(others).toEqual([]);
  });
});
