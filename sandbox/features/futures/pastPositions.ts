import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { Instrument } from '../../markets/Instrument';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { contractId } from '../markets/futuresInfo';
import { lastPriceOf } from './contracts';
import { type Desk, deskOf } from './Desk';
import { OrderKind } from './orders/FuturesOrder';
import { endOrder, fill } from './orders/matching';
import { newOrder } from './orders/newOrder';
import { TriggerStatus } from './orders/TriggerOrder';
import { closeAtMarket } from './positions/positionRoutes';
import { EndReason, endTrigger } from './targets/targets';

export interface Holding {
  readonly symbol: string;
  readonly buys: boolean;
  /** Value of the position in the quote coin. */
  readonly value: number;
  /** Entry price as a fraction of the current price. */
  readonly at: number;
  readonly isCross: boolean;
  readonly isSeparate?: boolean;
}

const FUNDS = { USDT: 6_000, USDC: 1_000 } as const;

/** Closes all orders and positions of the demo account, and gives it enough money to trade. */
export function clearDesk(exchange: Exchange): Desk {
  const account = accountFromOptions(exchange, {});
  const desk = deskOf(exchange, account);
  for (const order of desk.openOrders()) endOrder(desk, order);
  for (const trigger of desk.waitingTriggers()) {
    endTrigger(desk, trigger, TriggerStatus.cancelled, EndReason.byUser);
  }
  for (const position of [...desk.positions]) closeAtMarket(desk, position);
  desk.isOneWay = false;
  desk.settings.clear();
  for (const [coin, wanted] of Object.entries(FUNDS)) {
    const purse = { account, wallet: 'futures', coin } as const;
    const amount = new Decimal(wanted).minus(exchange.ledger.of(purse).free);
    if (amount.gt(0)) exchange.ledger.move({ ...purse, amount, kind: 'gift', isPayment: true });
  }
  return desk;
}

export function contractNamed({ markets }: Exchange, symbol: string): Instrument {
  const contract = markets.find('futures', symbol);
  if (!contract) throw new Error(`Unknown contract: ${symbol}`);
  return contract;
}

export const relativePrice = (desk: Desk, contract: Instrument, part: number) =>
  lastPriceOf(contract, desk.now()).times(part).toDecimalPlaces(contract.priceDecimals);

/**
 * Returns how many contracts are worth `value` at the current price, which can be far from
 * `contract.level`.
 */
export function contractsFor(desk: Desk, contract: Instrument, value: number) {
  const price = lastPriceOf(contract, desk.now()).toNumber();
  return new Decimal(Math.max(1, Math.round(value / (price * contract.unit))));
}

/** Opens a position as if it had been opened earlier, at another price. */
export function openPastPosition(
  desk: Desk,
  { symbol, buys, value, at, isCross, isSeparate = false }: Holding,
) {
  const contract = contractNamed(desk.exchange, symbol);
  const settings = { ...desk.settingsOf(contract), isCross, isSeparate };
  desk.settings.set(contractId(contract), settings);
  const price = relativePrice(desk, contract, at);
  const contracts = contractsFor(desk, contract, value);
  const leverage = settings.leverage[buys ? 'long' : 'short'];
  const entry = {
    contract,
    opens: true,
    buys,
    kind: OrderKind.limit,
    price,
    volume: contracts,
    leverage,
    isCross,
    isSeparate,
    positionId: null,
    targets: null,
  };
  const order = newOrder(desk, entry, contracts);
  fill(desk, { order, price, contracts, feeRate: desk.fees.maker });
  endOrder(desk, order);
}
