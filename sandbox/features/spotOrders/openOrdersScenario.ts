import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { Scenario } from '../../scenarios/Scenario';
import { lastPrice } from './OrderEntry';
import type { Side } from './SpotOrder';

/** A part of the market's price; null for a market order. */
type Wish = readonly [symbol: string, side: Side, volume: string, price: number | null];

const FINISHED: readonly Wish[] = [
  ['SOLUSDT', 'BUY', '600', null],
  ['XRPUSDT', 'SELL', '240', null],
];

/** Far enough from the market to stay open for a while. */
const WAITING: readonly Wish[] = [
  ['DOGEUSDT', 'SELL', '1500', 1.2],
  ['BTCUSDT', 'SELL', '0.05', 1.08],
  ['ETHUSDT', 'BUY', '0.9', 0.94],
  ['BTCUSDT', 'BUY', '0.042', 0.95],
];

function place({ accounts, markets, now, spotOrders }: Exchange, wish: Wish) {
  const [symbol, side, volume, part] = wish;
  const account = accounts.all()[0];
  const pair = markets.find('spot', symbol);
  if (!account || !pair) throw new Error(`no ${symbol} for the scenario`);
  const price = part && lastPrice(pair, now()).times(part).toDecimalPlaces(pair.priceDecimals);
  return spotOrders.place(account, {
    pair,
    side,
    price: price || null,
    volume: new Decimal(volume),
  });
}

/** The first demo account has open orders, one of them partly filled, and some finished ones. */
export const openOrdersScenario: Scenario = {
  name: 'open orders',
  begin(exchange) {
    const { spotOrders } = exchange;
    for (const wish of FINISHED) place(exchange, wish);
    const [cancelled, ...others] = WAITING.map((wish) => place(exchange, wish));
    if (cancelled) spotOrders.cancel(cancelled.uid, cancelled.id);
    const last = others.at(-1);
    if (last) spotOrders.meet(last, new Decimal('0.0165'));
  },
};
