import { badParameter, integerField, textField } from '../../http/readBody';
import { type Call, get, type Route } from '../../http/route';
import { type Candle, candleRecord, candlesBefore } from '../../markets/candles';
import { markPremiumOf } from '../../markets/funding';
import type { Instrument, MarketKind } from '../../markets/Instrument';
import { intervalNamed } from '../../markets/intervals';
import type { SandboxFeature } from '../Feature';

const MAX_CANDLES = 1500;
const MAX_SYMBOLS = 200;

/** Futures symbols arrive as "e_BTCUSDT", and in lower case if several are requested. */
function instrumentOf({ exchange }: Call, market: MarketKind, symbol: string): Instrument | null {
  const name = market === 'futures' ? symbol.replace(/^e_/i, '') : symbol;
  return exchange.markets.find(market, name);
}

function readCandles(call: Call, instrument: Instrument): Candle[] {
  const { exchange, query } = call;
  const interval = intervalNamed(textField(query, 'scaleType'));
  if (!interval) throw badParameter('scaleType');
  const limit = integerField(query, 'limit', 300);
  if (limit < 1 || limit > MAX_CANDLES) throw badParameter('limit');
  const before = query.endIdx ? integerField(query, 'endIdx') * 1000 : Number.POSITIVE_INFINITY;
  return candlesBefore(instrument, interval, { before, limit, now: exchange.now() });
}

/** Candles of one symbol, newest first. */
const history = (market: MarketKind) => (call: Call) => {
  const name = textField(call.query, 'symbol');
  const instrument = instrumentOf(call, market, name);
  // Unlike `batch`, this request accepts only upper-case symbols.
  if (!instrument || !name.endsWith(instrument.symbol)) throw badParameter('symbol');
  const { type = 'market' } = call.query;
  if (type !== 'market' && type !== 'mark') throw badParameter('type');
  const premium = type === 'mark' ? markPremiumOf(instrument) : instrument.premium;
  const candles = readCandles(call, instrument);
  return { data: candles.map((candle) => candleRecord(instrument, candle, premium)) };
};

/** Candles of several symbols, oldest first. Unknown symbols are left out. */
const batch = (market: MarketKind) => (call: Call) => {
  const symbols = textField(call.query, 'symbols').split(',');
  if (symbols.length > MAX_SYMBOLS) throw badParameter('symbols');
  const series = symbols.flatMap((symbol) => {
    const instrument = instrumentOf(call, market, symbol);
    if (!instrument) return [];
    const data = readCandles(call, instrument).reverse();
    const records = data.map((candle) => candleRecord(instrument, candle));
    const key = symbol.toLowerCase();
    return [[key, { channel: key, status: 'ok', ts: call.exchange.now(), data: records }] as const];
  });
  return Object.fromEntries(series);
};

const routes: readonly Route[] = [
  get('/v1/spot/market/kline', history('spot')),
  get('/v1/future/market/kline', history('futures')),
  get('/v1/spot/market/kline/batch', batch('spot')),
  get('/v1/future/market/kline/batch', batch('futures')),
];

export const kline: SandboxFeature = { routes };
