import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { Instrument } from '../../markets/Instrument';
import { accountIn } from '../../scenarios/accountIn';
import { contractId } from '../markets/futuresInfo';
import { lastPriceOf } from './contracts';
import { type Desk, deskOf } from './Desk';
import { OrderKind } from './orders/FuturesOrder';
import { fill, finish } from './orders/matching';
import { newOrder } from './orders/newOrder';
import { TriggerStatus } from './orders/TriggerOrder';
import { closeAtMarket } from './positions/positionRoutes';
import { endTrigger, Memo } from './targets/targets';

export interface Holding {
  readonly symbol: string;
  readonly buys: boolean;
  /** In the quote coin. */
  readonly value: number;
  /** What it was opened at, in parts of the present price. */
  readonly at: number;
  readonly isCross: boolean;
  readonly isSeparate?: boolean;
}

const FUNDS = { USDT: 6_000, USDC: 1_000 } as const;

/** The demo account's, with nothing open and enough to trade with. */
export function clearDesk(exchange: Exchange): Desk {
  const account = accountIn(exchange, {});
  const desk = deskOf(exchange, account);
  for (const order of desk.openOrders()) finish(desk, order);
  for (const trigger of desk.waitingTriggers()) {
    endTrigger(desk, trigger, TriggerStatus.cancelled, Memo.byUser);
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
  if (!contract) throw new Error(`no ${symbol} for the scenario`);
  return contract;
}

export const priceAt = (desk: Desk, contract: Instrument, part: number) =>
  lastPriceOf(contract, desk.now()).times(part).toDecimalPlaces(contract.priceDecimals);

/** At the present price: that can be far from the level around which it moves. */
export function contractsFor(desk: Desk, contract: Instrument, value: number) {
  const price = lastPriceOf(contract, desk.now()).toNumber();
  return new Decimal(Math.max(1, Math.round(value / (price * contract.unit))));
}

/** As if it had been opened a while ago, at another price. */
export function openHolding(
  desk: Desk,
  { symbol, buys, value, at, isCross, isSeparate = false }: Holding,
) {
  const contract = contractNamed(desk.exchange, symbol);
  const settings = { ...desk.settingsOf(contract), isCross, isSeparate };
  desk.settings.set(contractId(contract), settings);
  const price = priceAt(desk, contract, at);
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
  finish(desk, order);
}
