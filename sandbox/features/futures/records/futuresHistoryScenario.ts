/*
 * Fills an account with past trading by running the real order, target and funding functions under
 * a clock that is set back. begin() swaps the account's clock, position mode and bonuses, runs the
 * rounds from oldest to newest and then puts the former values back. Each round opens a position
 * in two fills, adds targets and a planned order, pays funding and closes the position again. The
 * steps of a round must stay in order of time, because the records take their times from the
 * replaced clock.
 */
import { HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { ZERO } from '../../../ledger/sumOf';
import { accountFromOptions } from '../../../scenarios/accountFromOptions';
import type { Scenario } from '../../../scenarios/Scenario';
import { bonusesOf } from '../bonus/Bonus';
import { lastPriceOf } from '../contracts';
import { type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { addOrder, closingOrderEntry, type OrderEntry } from '../orders/addOrder';
import { placePlannedOrder } from '../orders/createOrder';
import { OrderKind } from '../orders/FuturesOrder';
import { endOrder, fill } from '../orders/matchingEngine';
import { TriggerKind, TriggerStatus } from '../orders/TriggerOrder';
import { payFunding } from '../positions/funding';
import { addTarget, EndReason, endTrigger } from '../targets/targets';

/** Enough rounds for three pages of each kind of record. */
const ROUNDS = 24;
/**
 * 24 rounds of 10 hours make 240 hours, or ten days. A round lasts 5 hours, so it is over before
 * the next one starts.
 */
const ROUND_INTERVAL_MS = 10 * HOUR;
/**
 * BTCUSDT is listed twice, so it gets 12 of the 24 rounds, enough for three pages when the records
 * are filtered by that contract.
 */
const SYMBOLS = ['BTCUSDT', 'BTCUSDT', 'ETHUSDT', 'SOLUSDT'] as const;
/**
 * In the quote coin. At a price of 60,000 and a unit of 0.0001, one contract is worth 6, so a
 * round trades 500 contracts.
 */
const POSITION_VALUE = 3000;

/**
 * Base values for both the bonus and the coupon. The bonus replaces the id and the share.
 */
const COUPON = {
  couponId: '770001',
  total: new Decimal(300),
  share: new Decimal('0.1'),
  used: ZERO,
};

/** Opens and closes a position in the past, with targets, a planned order and funding. */
function tradeRound(
  futuresAccount: FuturesAccount,
  round: number,
  setTime: (time: number) => void,
) {
  // Reads the exchange's clock, as the account's own clock still shows the time of the previous
  // round. Round 0 starts 240 hours ago and round 23 starts 10 hours ago.
  const startTime = futuresAccount.exchange.now() - (ROUNDS - round) * ROUND_INTERVAL_MS;
  setTime(startTime);
  const symbol = SYMBOLS[round % SYMBOLS.length] ?? 'BTCUSDT';
  const contract = futuresAccount.exchange.markets.find('futures', symbol);
  if (!contract) return;
  // A function, because the price has to be read again each time the clock is moved.
  const last = () => lastPriceOf(contract, futuresAccount.now());
  const contracts = new Decimal(POSITION_VALUE).div(last().times(contract.unit)).toDecimalPlaces(0);
  const { leverage, ...positionSettings } = futuresAccount.settingsOf(contract);
  // Rounds 1, 4, 7 and so on sell, which makes 8 short positions out of 24.
  const buys = round % 3 !== 1;
  // Keeps the new position separate from those that the account holds now, which must not change.
  const hasOpenPosition = futuresAccount.positionsOn(contract, buys ? 'long' : 'short').length > 0;
  const entry: OrderEntry = {
    contract,
    opens: true,
    buys,
    kind: OrderKind.limit,
    price: last(),
    volume: contracts,
    leverage: leverage.long,
    ...positionSettings,
    positionId: null,
    targets: null,
    isSeparate: positionSettings.isSeparate || hasOpenPosition,
    usesBonus: round % 2 === 0,
  };
  const share = entry.usesBonus ? new Decimal('0.5') : null;
  const opening = addOrder(futuresAccount, entry, contracts, share);
  // The second fill takes the remainder instead of another half, so an odd number of contracts
  // still adds up.
  const half = contracts.div(2).toDecimalPlaces(0);
  const shared = { order: opening, feeRate: futuresAccount.fees.maker };
  fill(futuresAccount, { ...shared, price: last(), contracts: half });
  setTime(startTime + HOUR);
  fill(futuresAccount, { ...shared, price: last(), contracts: contracts.minus(half) });
  endOrder(futuresAccount, opening);

  // Relies on the fills above having added the new position at the end of the list.
  const position = futuresAccount.positions.at(-1);
  if (!position) return;
  const relativePrice = (part: number) =>
    last().times(part).toDecimalPlaces(contract.priceDecimals);
  // For a long opened at 60,000, the take profit is at 63,000 and the stop loss at 57,000. For a
  // short the two are swapped.
  for (const [kind, part] of [
    [TriggerKind.takeProfit, buys ? 1.05 : 0.95],
    [TriggerKind.stopLoss, buys ? 0.95 : 1.05],
  ] as const) {
    const target = {
      kind,
      triggerPrice: relativePrice(part),
      byMark: round % 2 === 1,
      price: null,
    };
    addTarget(futuresAccount, position, { ...target, contracts: round % 4 === 0 ? half : null });
  }
  const plannedOrder = placePlannedOrder(
    futuresAccount,
    { ...entry, usesBonus: false, price: relativePrice(0.9) },
    relativePrice(0.9),
  );
  setTime(startTime + 2 * HOUR);
  // Taken in turn, so that the history shows planned orders with different endings.
  const endings = [
    [TriggerStatus.cancelled, EndReason.byUser],
    [TriggerStatus.expired, EndReason.expired],
    [TriggerStatus.failed, EndReason.noMoney],
    [TriggerStatus.cancelled, EndReason.noMoney],
  ] as const;
  const [status, endReason] = endings[round % endings.length] ?? endings[0];
  endTrigger(futuresAccount, plannedOrder, status, endReason);
  payFunding(futuresAccount, startTime + 3 * HOUR);

  setTime(startTime + 5 * HOUR);
  // Closes the full number of contracts, so that nothing of the round stays open in the account.
  // It pays the taker fee, while the opening fills paid the maker fee.
  const closing = addOrder(
    futuresAccount,
    closingOrderEntry(position, OrderKind.market, null),
    contracts,
  );
  fill(futuresAccount, {
    order: closing,
    price: last(),
    contracts,
    feeRate: futuresAccount.fees.taker,
  });
  endOrder(futuresAccount, closing);
}

export const futuresHistoryScenario: Scenario = {
  name: 'futures history',
  about: 'Adds ten days of futures trading to an account: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const account = accountFromOptions(exchange, options);
    const futuresAccount = futuresAccountOf(exchange, account);
    const bonuses = bonusesOf(exchange, account);
    const { now, isOneWay } = futuresAccount;
    const { bonus, coupon } = bonuses;
    // In one-way mode, an order against an existing position would reduce or reverse it instead of
    // opening its own.
    futuresAccount.isOneWay = false;
    bonuses.bonus = {
      ...COUPON,
      couponId: '880001',
      share: new Decimal('0.5'),
      coin: 'USDT',
      kind: 'COUPON_SUPER_TRIAL_FUNDS',
      contracts: ['ALL'],
      maxLeverage: 125,
      startedAt: 0,
      expiresAt: Number.POSITIVE_INFINITY,
    };
    bonuses.coupon = { ...COUPON, expiresAt: Number.POSITIVE_INFINITY };
    // The former values must come back even if a round throws, or the account would stay at a past
    // time with a made-up bonus.
    try {
      for (let round = 0; round < ROUNDS; round++) {
        tradeRound(futuresAccount, round, (time) => {
          futuresAccount.now = () => time;
        });
      }
    } finally {
      Object.assign(bonuses, { bonus, coupon });
      Object.assign(futuresAccount, { now, isOneWay });
    }
  },
};
