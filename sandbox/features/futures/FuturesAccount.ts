import type { Decimal } from '@/lib/decimal';
import type { Side } from '@/lib/futures';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import type { Instrument } from '../../markets/Instrument';
import { contractId, maxLeverageOf } from '../markets/futuresInfo';
import { levelOf } from '../membership/levels';
import { profileOf } from '../session';
import { defineAccountState, defineExchangeState } from '../state';
import type { FuturesFill, FuturesOrder } from './orders/FuturesOrder';
import { type TriggerOrder, TriggerStatus } from './orders/TriggerOrder';
import type { Position, PositionSettings } from './positions/Position';

export interface ContractSettings extends PositionSettings {
  readonly leverage: Readonly<Record<Side, number>>;
}

/** UIDs of the demo accounts, whose futures accounts are open from the start. */
const DEMO_UIDS = /^1000000[12]$/;

/**
 * Callbacks for the trades of a futures account, called immediately. Copies use them to follow the
 * lead trader.
 */
export interface TradeListener {
  /** Called right before the first fill of an order. */
  orderBegins(order: FuturesOrder): void;
  opened(position: Position, part: TradedPart): void;
  /** `contractsBefore` is the size of the position before this trade. */
  closed(position: Position, part: TradedPart & { readonly contractsBefore: Decimal }): void;
  leverageChanged(contract: Instrument, leverage: ContractSettings['leverage']): void;
}

export interface TradedPart {
  readonly order: FuturesOrder;
  readonly contracts: Decimal;
  readonly price: Decimal;
}

/** A futures account: positions, orders and settings. All lists are oldest first. */
export class FuturesAccount {
  isOneWay = false;
  expireDays = 14;
  /** 0 shows sizes in the base coin, 1 shows values in the quote coin. */
  displayMode = 0;
  readonly settings = new Map<number, ContractSettings>();
  positions: Position[] = [];
  readonly closedPositions: Position[] = [];
  readonly orders: FuturesOrder[] = [];
  readonly triggers: TriggerOrder[] = [];
  readonly fills: FuturesFill[] = [];
  tradeListener: TradeListener | null = null;
  /**
   * The user who owns the money, and whose level decides the fees. Differs from `account` for
   * copies.
   */
  owner: Account;
  /**
   * Returns the part of the balance that already belongs to others, such as a pending profit share.
   */
  owedAmountOf: (coin: string) => Decimal = () => ZERO;
  /**
   * Called by `updateFuturesAccounts` while there are positions or orders. Copies check their take
   * profit and stop loss here.
   */
  onUpdate: (() => void) | null = null;

  constructor(
    readonly exchange: Exchange,
    readonly account: Account,
  ) {
    this.owner = account;
    if (DEMO_UIDS.test(account.uid)) this.isOpened = true;
  }

  /** Stored in the user's profile, where the app reads it. */
  get isOpened(): boolean {
    return profileOf(this.exchange, this.account).openContract === 1;
  }

  set isOpened(isOpened) {
    profileOf(this.exchange, this.account).openContract = isOpened ? 1 : 0;
  }

  now = () => this.exchange.now();

  /** Fee rates as fractions of the traded value, by the owner's level. */
  get fees() {
    return levelOf(this.exchange, this.owner).futures;
  }

  settingsOf(contract: Instrument): ContractSettings {
    const defaultLeverage = Math.min(20, maxLeverageOf(contract));
    return (
      this.settings.get(contractId(contract)) ?? {
        isCross: true,
        isSeparate: false,
        leverage: { long: defaultLeverage, short: defaultLeverage },
      }
    );
  }

  openOrders = () => this.orders.filter((order) => order.isOpen);
  waitingTriggers = () =>
    this.triggers.filter((trigger) => trigger.status === TriggerStatus.waiting);

  /**
   * Lists the user's own positions before those of a bonus: requests without a position ID mean the
   * first.
   */
  positionsOn(contract: Instrument, side: Side): Position[] {
    const positions = this.positions.filter(
      (position) => position.contract === contract && position.side === side,
    );
    return [
      ...positions.filter(({ bonusMargin }) => !bonusMargin),
      ...positions.filter(({ bonusMargin }) => bonusMargin),
    ];
  }
}

export const futuresAccountOf = defineAccountState(
  'futures',
  (exchange, account) => new FuturesAccount(exchange, account),
);

const accountsWithoutUser = defineExchangeState(
  'futures accounts without user',
  () => new Set<FuturesAccount>(),
);

/**
 * Further futures accounts of a user, such as copies, including closed ones. Their money belongs to
 * the user.
 */
export const copyFuturesAccountsOf = defineAccountState(
  'futures accounts of copies',
  () => [] as FuturesAccount[],
);

/**
 * Opens the futures account of an account that nobody signs in to, such as a copy.
 * `exchange.accounts` doesn't contain such accounts.
 */
export function openFuturesAccountWithoutUser(
  exchange: Exchange,
  account: Account,
  owner?: Account,
): FuturesAccount {
  const futuresAccount = futuresAccountOf(exchange, account);
  accountsWithoutUser(exchange).add(futuresAccount);
  if (owner) {
    futuresAccount.owner = owner;
    copyFuturesAccountsOf(exchange, owner).push(futuresAccount);
  }
  return futuresAccount;
}

export const closeFuturesAccountWithoutUser = (futuresAccount: FuturesAccount) =>
  accountsWithoutUser(futuresAccount.exchange).delete(futuresAccount);

export const allFuturesAccounts = (exchange: Exchange): FuturesAccount[] => [
  ...exchange.accounts.all().map((account) => futuresAccountOf(exchange, account)),
  ...accountsWithoutUser(exchange),
];

const numbers = defineExchangeState('futures numbers', () => ({ last: 0 }));

/**
 * Returns the next ID for a position or fill. All accounts share one sequence. IDs of positions
 * must stay below 2³¹.
 */
export function newNumericId({ exchange }: FuturesAccount): number {
  const count = numbers(exchange);
  count.last += 1;
  return 7_000_000 + count.last;
}

/**
 * Returns an ID as long as those of a real exchange. It contains the time, so that no ID is
 * repeated after a reset.
 */
export const newOrderId = (futuresAccount: FuturesAccount) =>
  String((BigInt(futuresAccount.now()) << 22n) + BigInt(newNumericId(futuresAccount) % (1 << 22)));
