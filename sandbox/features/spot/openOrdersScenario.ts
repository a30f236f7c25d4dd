import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import { lastPrice } from './OrderEntry';
import type { Side, SpotOrder } from './SpotOrder';
import { spotOrdersOf } from './SpotOrders';

/**
 * The order's price is `priceFactor` times the market price. Null stands for a market order. For
 * `volume`, see `OrderEntry`.
 */
type SampleOrder = readonly [
  symbol: string,
  side: Side,
  volume: string,
  priceFactor: number | null,
];

const FINISHED: readonly SampleOrder[] = [
  ['SOLUSDT', 'BUY', '600', null],
  ['XRPUSDT', 'SELL', '240', null],
];

/** Orders that stay open for a while, because their prices are far from the market. */
const WAITING: readonly SampleOrder[] = [
  ['DOGEUSDT', 'SELL', '1500', 1.2],
  ['BTCUSDT', 'SELL', '0.05', 1.08],
  ['ETHUSDT', 'BUY', '0.9', 0.94],
  ['BTCUSDT', 'BUY', '0.042', 0.95],
];

/** Adds funds that the account lacks, so that the scenario can be started any number of times. */
function addMissingFunds({ ledger }: Exchange, account: Account, coin: string, amount: Decimal) {
  const walletCoin = { account, wallet: 'spot', coin } as const;
  const missing = amount.minus(ledger.balanceOf(walletCoin).free);
  if (missing.gt(0))
    ledger.move({ ...walletCoin, amount: missing, kind: 'gift', isExcludedFromProfit: true });
}

function placeOrder(
  exchange: Exchange,
  account: Account,
  [symbol, side, volumeText, priceFactor]: SampleOrder,
) {
  const pair = exchange.markets.find('spot', symbol);
  if (!pair) throw new Error(`Unknown pair: ${symbol}`);
  const last = lastPrice(pair, exchange.now());
  const price = priceFactor ? last.times(priceFactor).toDecimalPlaces(pair.priceDecimals) : null;
  const volume = new Decimal(volumeText);
  const isBuy = side === 'BUY';
  const spent = isBuy ? volume.times(price ?? 1) : volume;
  addMissingFunds(exchange, account, isBuy ? pair.quote : pair.coin.name, spent);
  return spotOrdersOf(exchange).place(account, { pair, side, price, volume });
}

export const openOrdersScenario: Scenario = {
  name: 'open orders',
  about:
    'Adds open, partly filled, finished and cancelled spot orders to an account: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const spotOrders = spotOrdersOf(exchange);
    const account = accountFromOptions(exchange, options);
    const cancel = ({ id }: SpotOrder) => spotOrders.cancel(account.uid, id);
    for (const order of spotOrders.ordersOf(account.uid)) if (order.isOpen) cancel(order);
    for (const sample of FINISHED) placeOrder(exchange, account, sample);
    const [cancelled, ...others] = WAITING.map((sample) => placeOrder(exchange, account, sample));
    if (cancelled) cancel(cancelled);
    const last = others.at(-1);
    if (last) spotOrders.fillAtOwnPrice(last, new Decimal('0.0165'));
  },
};
