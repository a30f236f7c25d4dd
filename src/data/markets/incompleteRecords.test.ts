import { describe, expect, test } from 'vitest';
import { readPromotedCoins, symbolRefOf } from './launches/PromotedCoin';
import { exchangeSymbolOf, recordSymbolOf } from './marketSources';
import { toContractSymbol, toSpotSymbol } from './symbols/MarketSymbol';
import { readContract, readPair } from './symbols/symbolRecords';
import { publishSymbols } from './symbols/symbolTables';
import { readShortTicker } from './tickers/Ticker';

describe('incomplete or unusual records', () => {
  test.each([
    ['0.5,12,13,11,900', { rose: '0.5', close: '12', high: '13', low: '11', amount: '900' }],
    ['0,12,12,12,', { rose: '0', close: '12', high: '12', low: '12', amount: '' }],
    ['0.5,12,13,11', null],
  ])('reads the price message %j', (received, ticker) =>
    expect(readShortTicker(received)).toEqual(ticker),
  );

  test.each([
    ['0.0100', 2],
    ['0.0010000000000000', 3],
    ['10', 0],
    ['1.0', 0],
  ])(
    'reads a contract of %s coins without its optional fields',
    (multiplier, quantityPrecision) => {
      const received = { id: 1, symbol: 'BTC-USDT', base: 'BTC', quote: 'usdt', multiplier };
      const contract = toContractSymbol(readContract(received));
      expect(contract).toMatchObject({ symbol: 'BTCUSDT', quote: 'USDT', quantityPrecision });
      expect(contract).toMatchObject({ pricePrecision: 2, depthSteps: ['1'] });
      expect(contract.record.capitalStartTime).toBe(0);
      const withoutSteps = readContract({ ...received, coinResultVo: { symbolPricePrecision: 1 } });
      expect(toContractSymbol(withoutSteps).depthSteps).toEqual(['1']);
    },
  );

  test('allows fractions for a pair that specifies no decimals', () => {
    const pair = toSpotSymbol(readPair({ symbol: 'xusdt', name: 'X/USDT', price: '' }), 'USDT');
    expect(pair).toMatchObject({ pricePrecision: undefined, quantityPrecision: 4 });
    const whole = toSpotSymbol(
      readPair({ symbol: 'xusdt', name: 'X/USDT', price: 0, volume: 0 }),
      '',
    );
    expect(whole).toMatchObject({ pricePrecision: 0, quantityPrecision: 0 });
  });

  test("removes the hyphen from a pair's symbol, but keeps it in requests", () => {
    const pair = toSpotSymbol(readPair({ symbol: 'BTC-USDT', name: 'BTC/USDT' }), 'USDT');
    publishSymbols('spot', [pair], ['USDT']);
    expect(pair.symbol).toBe('BTCUSDT');
    expect([exchangeSymbolOf(pair), recordSymbolOf(pair)]).toEqual(['btc-usdt', 'BTC-USDT']);
  });

  test.each([
    [{ base: 'Btc', quote: 'usdt' }],
    [{ symbol: 'BTC/USDT' }],
    [{ contractName: 'E-BTC-USDT', type: 'FUTURE' }],
  ])('reads a promoted coin with the names %o', (names) => {
    const [coin, ...others] = readPromotedCoins([names, {}]).map(symbolRefOf);
    expect(coin?.symbol).toBe('BTCUSDT');
    expect(others).toEqual([]);
  });
});
