import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { Instrument } from '../../markets/Instrument';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { contractId } from '../markets/futuresInfo';
import { lastPriceOf } from './contracts';
import { type FuturesAccount, futuresAccountOf } from './FuturesAccount';
import { addOrder } from './orders/addOrder';
import { OrderKind } from './orders/FuturesOrder';
import { endOrder, fill } from './orders/matchingEngine';
import { TriggerStatus } from './orders/TriggerOrder';
import { closeAtMarket } from './positions/positionActions';
import { EndReason, endTrigger } from './targets/targets';

export interface PastPosition {
  readonly symbol: string;
  readonly buys: boolean;
  /** Value of the position in the quote coin. */
  readonly value: number;
  /** Entry price as a fraction of the current price. */
  readonly relativeEntryPrice: number;
  readonly isCross: boolean;
  readonly isSeparate?: boolean;
}

const FUNDS = { USDT: 6_000, USDC: 1_000 } as const;

/** Ends all orders and positions of the demo account, and gives it enough money to trade. */
export function resetFuturesAccount(exchange: Exchange): FuturesAccount {
  const account = accountFromOptions(exchange, {});
  const futuresAccount = futuresAccountOf(exchange, account);
  for (const order of futuresAccount.openOrders()) endOrder(futuresAccount, order);
  for (const trigger of futuresAccount.waitingTriggers()) {
    endTrigger(futuresAccount, trigger, TriggerStatus.cancelled, EndReason.byUser);
  }
  for (const position of [...futuresAccount.positions]) closeAtMarket(futuresAccount, position);
  futuresAccount.isOneWay = false;
  futuresAccount.settings.clear();
  for (const [coin, balance] of Object.entries(FUNDS)) {
    const walletCoin = { account, wallet: 'futures', coin } as const;
    const amount = new Decimal(balance).minus(exchange.ledger.balanceOf(walletCoin).free);
    if (amount.gt(0))
      exchange.ledger.move({ ...walletCoin, amount, kind: 'gift', isExcludedFromProfit: true });
  }
  return futuresAccount;
}

export function contractNamed({ markets }: Exchange, symbol: string): Instrument {
  const contract = markets.find('futures', symbol);
  if (!contract) throw new Error(`Unknown contract: ${symbol}`);
  return contract;
}

export const relativePrice = (
  futuresAccount: FuturesAccount,
  contract: Instrument,
  factor: number,
) =>
  lastPriceOf(contract, futuresAccount.now()).times(factor).toDecimalPlaces(contract.priceDecimals);

/**
 * Returns how many contracts are worth `value` at the current price, which can be far from
 * `contract.typicalPrice`.
 */
export function contractsFor(futuresAccount: FuturesAccount, contract: Instrument, value: number) {
  const price = lastPriceOf(contract, futuresAccount.now()).toNumber();
  return new Decimal(Math.max(1, Math.round(value / (price * contract.unit))));
}

/** Opens a position as if it had been opened earlier, at another price. */
export function openPastPosition(
  futuresAccount: FuturesAccount,
  { symbol, buys, value, relativeEntryPrice, isCross, isSeparate = false }: PastPosition,
) {
  const contract = contractNamed(futuresAccount.exchange, symbol);
  const settings = { ...futuresAccount.settingsOf(contract), isCross, isSeparate };
  futuresAccount.settings.set(contractId(contract), settings);
  const price = relativePrice(futuresAccount, contract, relativeEntryPrice);
  const contracts = contractsFor(futuresAccount, contract, value);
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
  const order = addOrder(futuresAccount, entry, contracts);
  fill(futuresAccount, { order, price, contracts, feeRate: futuresAccount.fees.maker });
  endOrder(futuresAccount, order);
}
