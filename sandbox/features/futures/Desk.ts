import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import type { Instrument } from '../../markets/Instrument';
import { contractId, maxLeverageOf } from '../markets/futuresInfo';
import { levelOf } from '../membership/levels';
import { profileOf } from '../session';
import { accountState, exchangeState } from '../state';
import type { FuturesFill, FuturesOrder } from './orders/FuturesOrder';
import { type TriggerOrder, TriggerStatus } from './orders/TriggerOrder';
import type { Manner, Position } from './positions/Position';

export interface ContractSettings extends Manner {
  readonly leverage: Readonly<Record<Side, number>>;
}

/** The demo accounts have traded before. */
const OPENED = /^1000000[12]$/;

/** Who trades along with a desk: hears of what it does, right when it happens. */
export interface Companion {
  /** Right before its first fill. */
  orderBegins(order: FuturesOrder): void;
  opened(position: Position, part: TradedPart): void;
  /** `held` is what there was before. */
  closed(position: Position, part: TradedPart & { readonly held: Decimal }): void;
  levered(contract: Instrument, leverage: ContractSettings['leverage']): void;
}

export interface TradedPart {
  readonly order: FuturesOrder;
  readonly contracts: Decimal;
  readonly price: Decimal;
}

/** What an account has in futures. Lists are in the order in which things came. */
export class Desk {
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
  companion: Companion | null = null;
  /** Whose money it is, and whose level its fees have. */
  owner: Account;
  /** The part of the balance that belongs to somebody else already. */
  setAside: (coin: string) => Decimal = () => ZERO;
  /** What else it does by itself, with the price and the time. */
  watch: (() => void) | null = null;

  constructor(
    readonly exchange: Exchange,
    readonly account: Account,
  ) {
    this.owner = account;
    if (OPENED.test(account.uid)) this.isOpened = true;
  }

  /** What the app asks the user's profile for. */
  get isOpened(): boolean {
    return profileOf(this.exchange, this.account).openContract === 1;
  }

  set isOpened(isOpened) {
    profileOf(this.exchange, this.account).openContract = isOpened ? 1 : 0;
  }

  now = () => this.exchange.now();

  /** Parts of the traded value, by the user's level. */
  get fees() {
    return levelOf(this.exchange, this.owner).futures;
  }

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

  /** The user's own before those of a bonus: what names no position means the first. */
  positionsOn(contract: Instrument, side: Side): Position[] {
    const positions = this.positions.filter(
      (one) => one.contract === contract && one.side === side,
    );
    return [
      ...positions.filter(({ byBonus }) => !byBonus),
      ...positions.filter(({ byBonus }) => byBonus),
    ];
  }
}

export const deskOf = accountState('futures', (exchange, account) => new Desk(exchange, account));

const unattended = exchangeState('unattended desks', () => new Set<Desk>());

/** Those that a user has besides the own one: their money is the user's, also of closed ones. */
export const desksBeside = accountState('desks beside', () => [] as Desk[]);

/** For an account that nobody signs in to: it isn't among those of the exchange. */
export function openUnattended(exchange: Exchange, account: Account, owner?: Account): Desk {
  const desk = deskOf(exchange, account);
  unattended(exchange).add(desk);
  if (owner) {
    desk.owner = owner;
    desksBeside(exchange, owner).push(desk);
  }
  return desk;
}

export const closeUnattended = (desk: Desk) => unattended(desk.exchange).delete(desk);

export const allDesks = (exchange: Exchange): Desk[] => [
  ...exchange.accounts.all().map((account) => deskOf(exchange, account)),
  ...unattended(exchange),
];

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
