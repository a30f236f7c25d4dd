import { describe, expect, it } from 'vitest';
import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { type Candle, candlesBefore } from './candles';
import { dayFigures } from './dayFigures';
import { dealsSince } from './deals';
import { generateOrderBook } from './generateOrderBook';
import { type Instrument, priceText } from './Instrument';
import { intervalNamed } from './intervals';
import { Markets } from './Markets';

const NOW = Date.UTC(2026, 1, 18, 15, 42, 17, 300);
const markets = new Markets(1, NOW);

function symbol(name: string, market: 'spot' | 'futures' = 'spot'): Instrument {
  const instrument = markets.find(market, name);
  if (!instrument) throw new Error(name);
  return instrument;
}

function candles(instrument: Instrument, name: string, limit: number, now = NOW): Candle[] {
  const interval = intervalNamed(name);
  if (!interval) throw new Error(name);
  const before = Number.POSITIVE_INFINITY;
  return candlesBefore(instrument, interval, { before, limit, now });
}

const sum = (bars: readonly Candle[], field: 'volume' | 'turnover') =>
  bars.reduce((total, bar) => total + bar[field], 0);

/** Joins consecutive candles, which are sorted newest first. */
function joined(bars: readonly Candle[]) {
  return {
    start: bars.at(-1)?.start,
    open: bars.at(-1)?.open,
    close: bars[0]?.close,
    high: Math.max(...bars.map((bar) => bar.high)),
    low: Math.min(...bars.map((bar) => bar.low)),
    volume: expect.closeTo(sum(bars, 'volume'), 3),
    turnover: expect.closeTo(sum(bars, 'turnover'), 0),
  };
}

describe('prices', () => {
  it.each([
    ['1min', '3min', 43],
    ['1min', '15min', 43],
    ['1min', '60min', 43],
    ['60min', '4h', 4],
    ['60min', '1day', 16],
    ['1day', '1week', 3],
    ['1day', '1month', 18],
  ])('%s candles add up to the current %s candle', (short, long, count) => {
    const [currentCandle] = candles(symbol('BTCUSDT'), long, 1);
    const parts = candles(symbol('BTCUSDT'), short, count).filter(
      (candle) => candle.start >= (currentCandle as Candle).start,
    );
    expect(currentCandle).toEqual(joined(parts));
  });

  it('continue from candle to candle without a gap', () => {
    const history = candles(symbol('ETHUSDT'), '5min', 300);
    for (const [index, candle] of history.slice(0, -1).entries()) {
      expect(candle.open).toBe(history[index + 1]?.close);
      expect(candle.start - (history[index + 1]?.start ?? 0)).toBe(5 * MINUTE);
    }
    const [later, finished] = candles(symbol('ETHUSDT'), '1min', 2, NOW + MINUTE);
    expect(later?.open).toBe(finished?.close);
  });

  it('depend only on the seed and the time', () => {
    const again = new Markets(1, NOW).find('spot', 'SOLUSDT') as Instrument;
    const other = new Markets(2, NOW).find('spot', 'SOLUSDT') as Instrument;
    expect(again.pricePath.priceAt(NOW)).toBe(symbol('SOLUSDT').pricePath.priceAt(NOW));
    expect(other.pricePath.priceAt(NOW)).not.toBe(symbol('SOLUSDT').pricePath.priceAt(NOW));
  });

  it('change at least every ten seconds', () => {
    const bitcoin = symbol('BTCUSDT', 'futures');
    const seconds = Array.from({ length: 3 * 3600 }, (_, second) =>
      priceText(bitcoin, bitcoin.pricePath.priceAt(NOW + second * 1000)),
    );
    const isStill = (from: number) => new Set(seconds.slice(from, from + 10)).size === 1;
    expect(seconds.slice(0, -10).findIndex((_, from) => isStill(from))).toBe(-1);
  });

  it('stay near their usual level for years', () => {
    for (const instrument of markets.all('spot')) {
      const price = instrument.pricePath.priceAt(NOW + 1000 * DAY);
      expect(price / instrument.typicalPrice).toBeGreaterThan(0.05);
      expect(price / instrument.typicalPrice).toBeLessThan(20);
    }
  });
});

describe('the figures of the last 24 hours', () => {
  it('agree with the candles', () => {
    const minutes = candles(symbol('BTCUSDT'), '1min', 1441);
    const figures = dayFigures(symbol('BTCUSDT'), NOW);
    const expected = joined(minutes);
    expect(minutes.at(-1)?.start).toBe(Math.floor(NOW / MINUTE) * MINUTE - DAY);
    expect(figures).toMatchObject({
      open: expected.open?.toFixed(2),
      close: expected.close?.toFixed(2),
      high: expected.high.toFixed(2),
      low: expected.low.toFixed(2),
    });
    expect(Number(figures.vol)).toBeCloseTo(sum(minutes, 'volume'), 2);
    expect(Number(figures.amount)).toBeCloseTo(sum(minutes, 'turnover'), 0);
  });

  it('start at the listing of a new coin', () => {
    const coin = symbol('HYPEUSDT');
    expect(NOW - coin.openTime).toBeLessThan(DAY);
    const hours = candles(coin, '60min', 100);
    expect(hours.at(-1)?.start).toBe(coin.openTime);
    expect(dayFigures(coin, NOW).open).toBe(hours.at(-1)?.open.toFixed(coin.priceDecimals));
    expect(candles(symbol('MOVEUSDT'), '60min', 100)).toEqual([]);
  });
});

describe('deals', () => {
  it.each(['BTCUSDT', 'FLOKIUSDT'])('add up to the candle of their minute (%s)', (name) => {
    const to = Math.floor(NOW / MINUTE) * MINUTE;
    const deals = dealsSince(symbol(name), to - MINUTE, 1000, to);
    const [, minute] = candles(symbol(name), '1min', 2, to);
    const traded = deals.reduce((total, deal) => total + Number(deal.volume), 0);
    expect(traded / (minute?.volume ?? 0)).toBeCloseTo(1, 1);
    expect(deals.map((deal) => deal.time)).toEqual(
      deals.map((deal) => deal.time).sort((one, other) => other - one),
    );
  });

  it('appear once each in consecutive requests', () => {
    const all = dealsSince(symbol('BTCUSDT'), NOW - 20_000, 1000, NOW);
    const first = dealsSince(symbol('BTCUSDT'), NOW - 20_000, 1000, NOW - 7_777);
    expect([...dealsSince(symbol('BTCUSDT'), NOW - 7_777, 1000, NOW), ...first]).toEqual(all);
  });
});

describe('the order book', () => {
  it('has the last price between asks and bids, at every price step of every symbol', () => {
    for (const instrument of [...markets.all('spot'), ...markets.all('futures')]) {
      const price = instrument.pricePath.priceAt(NOW) * instrument.premium;
      for (const step of instrument.depthSteps) {
        const { asks, bids } = generateOrderBook(instrument, step, NOW);
        const prices = [...asks.toReversed(), ...bids].map(([level]) => Number(level));
        expect(prices).toEqual([...new Set(prices)].sort((one, other) => other - one));
        expect(asks.length).toBe(50);
        expect(bids.length).toBeGreaterThan(0);
        expect(Number(asks[0]?.[0])).toBeGreaterThan(price * 0.999_999_9);
        expect(Number(bids[0]?.[0])).toBeLessThan(price * 1.000_000_1);
      }
    }
  });

  it('changes only some of its levels at a time', () => {
    const pair = symbol('BTCUSDT');
    const before = new Map(generateOrderBook(pair, '1', NOW).bids);
    const after = generateOrderBook(pair, '1', NOW + 500).bids;
    const unchanged = after.filter(([price, quantity]) => before.get(price) === quantity);
    expect(unchanged.length).toBeGreaterThan(20);
    expect(unchanged.length).toBeLessThan(50);
  });
});

it('starts weeks on Monday and months on the first day', () => {
  const startOf = (name: string, time: number) =>
    new Date(intervalNamed(name)?.startOf(time) ?? 0).toISOString();
  expect(startOf('1week', Date.UTC(2026, 1, 22, 23))).toBe('2026-02-16T00:00:00.000Z');
  expect(startOf('1week', Date.UTC(2026, 1, 23))).toBe('2026-02-23T00:00:00.000Z');
  expect(startOf('1month', Date.UTC(2026, 0, 31, 23))).toBe('2026-01-01T00:00:00.000Z');
  expect(intervalNamed('4h')?.after(0)).toBe(4 * HOUR);
});
