import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { Instrument } from '../../markets/Instrument';
import { contractId, maxLeverageOf } from '../marketInfo/futuresInfo';
import { accountState, exchangeState } from '../state';

/** What an order or a position takes from the settings of its contract. */
export interface Manner {
  readonly isCross: boolean;
  /** Each order makes a position of its own. */
  readonly isSeparate: boolean;
}

export interface ContractSettings extends Manner {
  readonly leverage: Readonly<Record<Side, number>>;
}

export interface Position extends Manner {
  readonly id: number;
  readonly contract: Instrument;
  readonly side: Side;
  readonly openedAt: number;
  leverage: number;
  contracts: Decimal;
  entryPrice: Decimal;
  /** Contracts times prices, of which the average is taken. */
  entrySum: Decimal;
  margin: Decimal;
  /** What was paid is negative. */
  closeProfit: Decimal;
  tradeFee: Decimal;
  capitalFee: Decimal;
  closedContracts: Decimal;
  /** Of what has been closed: contracts times prices. */
  closingSum: Decimal;
  closedAt: number | null;
}

/** As the records number them. */
export const OrderKind = { limit: 1, market: 2, ioc: 3, fok: 4, postOnly: 5, forced: 6 } as const;
export type OrderKind = (typeof OrderKind)[keyof typeof OrderKind];

export const OrderStatus = { open: 1, filled: 2, partlyFilled: 3, cancelled: 4 } as const;

/** A target that an order carries until it is filled. */
export interface Target {
  readonly trigger: Decimal;
  readonly byMark: boolean;
  /** Null for the market's price. */
  readonly price: Decimal | null;
}

export interface AttachedTargets {
  readonly takeProfit: Target | null;
  readonly stopLoss: Target | null;
  /** Null where they are for the whole position. */
  readonly contracts: Decimal | null;
}

export interface FuturesOrder extends Manner {
  readonly id: string;
  readonly contract: Instrument;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly kind: OrderKind;
  readonly leverage: number;
  readonly time: number;
  /** Null for the market's price. */
  price: Decimal | null;
  contracts: Decimal;
  /** What an opening order at market is for, in the quote coin. */
  readonly value: Decimal | null;
  positionId: number | null;
  targets: AttachedTargets | null;
  filled: Decimal;
  /** The value of what has been filled. */
  money: Decimal;
  fee: Decimal;
  profit: Decimal;
  isOpen: boolean;
  changedAt: number;
}

export const TriggerKind = {
  stopLoss: 1,
  takeProfit: 2,
  planAbove: 3,
  planBelow: 4,
  trailing: 6,
} as const;
export type TriggerKind = (typeof TriggerKind)[keyof typeof TriggerKind];

export const TriggerStatus = { waiting: 0, expired: 1, fired: 2, failed: 3, cancelled: 4 } as const;
export type TriggerStatus = (typeof TriggerStatus)[keyof typeof TriggerStatus];

/** How far the price may fall back from the best one. */
export interface Trail {
  readonly isRatio: boolean;
  readonly distance: Decimal;
  best: Decimal;
}

/** An order that waits for a price: a planned one, or a target of a position. */
export interface TriggerOrder extends Manner {
  readonly id: string;
  readonly contract: Instrument;
  readonly kind: TriggerKind;
  /** What it becomes when it fires. */
  readonly orderKind: OrderKind;
  readonly opens: boolean;
  readonly buys: boolean;
  readonly leverage: number;
  readonly byMark: boolean;
  readonly time: number;
  readonly expiresAt: number;
  trigger: Decimal;
  price: Decimal | null;
  /** Contracts; the value of a planned order that opens at market. */
  volume: Decimal;
  /** Null for a planned order. */
  readonly positionId: number | null;
  /** False where it closes all of its position. */
  readonly isPart: boolean;
  /** Came with an order, for just as much. */
  readonly isOfOrder: boolean;
  readonly trail: Trail | null;
  status: TriggerStatus;
  /** Why it has ended, as the records number it. */
  memo: number;
  changedAt: number;
}

export interface FuturesFill {
  readonly id: number;
  readonly order: FuturesOrder;
  readonly price: Decimal;
  readonly contracts: Decimal;
  readonly fee: Decimal;
  readonly profit: Decimal;
  readonly isMaker: boolean;
  readonly time: number;
}

/** The demo accounts have traded before. */
const OPENED = /^1000000[12]$/;

/** What an account has in futures. Lists are in the order in which things came. */
export class Desk {
  isOpened: boolean;
  isOneWay = false;
  expireDays = 14;
  /** 0 for sizes in the base coin, 1 for values in the quote coin. */
  displayMode = 0;
  readonly settings = new Map<number, ContractSettings>();
  positions: Position[] = [];
  readonly closed: Position[] = [];
  readonly orders: FuturesOrder[] = [];
  readonly triggers: TriggerOrder[] = [];
  readonly fills: FuturesFill[] = [];

  constructor(
    readonly exchange: Exchange,
    readonly account: Account,
  ) {
    this.isOpened = OPENED.test(account.uid);
  }

  now = () => this.exchange.now();

  settingsOf(contract: Instrument): ContractSettings {
    const usual = Math.min(20, maxLeverageOf(contract));
    return (
      this.settings.get(contractId(contract)) ?? {
        isCross: true,
        isSeparate: false,
        leverage: { long: usual, short: usual },
      }
    );
  }

  openOrders = () => this.orders.filter((order) => order.isOpen);
  waitingTriggers = () =>
    this.triggers.filter((trigger) => trigger.status === TriggerStatus.waiting);

  positionsOn = (contract: Instrument, side: Side) =>
    this.positions.filter((one) => one.contract === contract && one.side === side);
}

export const deskOf = accountState('futures', (exchange, account) => new Desk(exchange, account));

export const remainingOf = ({ contracts, filled }: FuturesOrder) => contracts.minus(filled);

/** The side of the position that an order opens or closes. */
export const sideOf = ({ opens, buys }: { opens: boolean; buys: boolean }): Side =>
  opens === buys ? 'long' : 'short';

export const opposite = (side: Side): Side => (side === 'long' ? 'short' : 'long');

const numbers = exchangeState('futures numbers', () => ({ last: 0 }));

/** Counts orders and positions of all accounts. Positions have to stay below 2³¹. */
export function newNumber({ exchange }: Desk): number {
  const count = numbers(exchange);
  count.last += 1;
  return 7_000_000 + count.last;
}

/** As long as those of a real exchange, and never the same again after a reset. */
export const newOrderId = (desk: Desk) =>
  String((BigInt(desk.now()) << 22n) + BigInt(newNumber(desk) % (1 << 22)));
