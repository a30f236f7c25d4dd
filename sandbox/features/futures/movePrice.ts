import type { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField, integerField, textField } from '../../http/readBody';
import { markPremiumOf } from '../../markets/funding';
import type { Instrument } from '../../markets/Instrument';
import type { Scenario } from '../../scenarios/Scenario';
import { nextFundingTimeOf } from './positions/funding';
import { updateFuturesAccounts } from './updateFuturesAccounts';

/**
 * Number of prices that an immediate price run passes on its way, so that it also reaches the
 * orders in between.
 */
const PRICE_RUN_STEPS = 50;

/** Moves the price of a contract, and with it all other prices of the same coin. */
export function movePrice(
  exchange: Exchange,
  contract: Instrument,
  price: Decimal,
  { isMark = false, seconds = 0 } = {},
) {
  const now = exchange.now();
  const until = now + seconds * 1000;
  const premium = isMark ? markPremiumOf(contract) : contract.premium;
  const factor = price.toNumber() / (contract.pricePath.priceAt(until) * premium);
  const change = { from: now, until, factor: seconds > 0 ? factor : 1 };
  contract.pricePath.addChange(change);
  if (seconds > 0) return;
  for (let step = 1; step <= PRICE_RUN_STEPS; step++) {
    change.factor = factor ** (step / PRICE_RUN_STEPS);
    updateFuturesAccounts(exchange);
  }
}

export const priceScenarios: readonly Scenario[] = [
  {
    name: 'price run',
    about:
      'Moves the mark price of a contract: { "symbol": "BTCUSDT", "price": "57000", "seconds": 10, "of": "mark" }. Without "of", moves the last price.',
    begin(exchange, options) {
      const contract = exchange.markets.find('futures', textField(options, 'symbol'));
      if (!contract) throw badParameter('symbol');
      movePrice(exchange, contract, decimalField(options, 'price'), {
        isMark: options.of === 'mark',
        seconds: integerField(options, 'seconds', 0),
      });
    },
  },
  {
    name: 'funding hour',
    about: 'Moves the clock to the next funding of futures positions.',
    begin(exchange) {
      exchange.clock.advance(nextFundingTimeOf(exchange) - exchange.now());
    },
  },
];
