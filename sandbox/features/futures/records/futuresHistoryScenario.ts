import { HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { ZERO } from '../../../ledger/sumOf';
import { accountFromOptions } from '../../../scenarios/accountFromOptions';
import type { Scenario } from '../../../scenarios/Scenario';
import { bonusesOf } from '../bonus/Bonus';
import { lastPriceOf } from '../contracts';
import { type Desk, deskOf } from '../Desk';
import { OrderKind } from '../orders/FuturesOrder';
import { endOrder, fill } from '../orders/matching';
import { closingEntry, newOrder, type OrderEntry } from '../orders/newOrder';
import { placeTriggerOrder } from '../orders/placingRoutes';
import { TriggerKind, TriggerStatus } from '../orders/TriggerOrder';
import { payFunding } from '../positions/funding';
import { addTarget, EndReason, endTrigger } from '../targets/targets';

/** Enough rounds for three pages of each kind of record. */
const ROUNDS = 24;
const PAUSE_MS = 10 * HOUR;
const SYMBOLS = ['BTCUSDT', 'BTCUSDT', 'ETHUSDT', 'SOLUSDT'] as const;
const VALUE = 3000;

const COUPON = {
  couponId: '770001',
  total: new Decimal(300),
  share: new Decimal('0.1'),
  used: ZERO,
};

/** Opens and closes a position in the past, with targets, a trigger order and funding. */
function playRound(desk: Desk, round: number, at: (time: number) => void) {
  const begin = desk.exchange.now() - (ROUNDS - round) * PAUSE_MS;
  at(begin);
  const symbol = SYMBOLS[round % SYMBOLS.length] ?? 'BTCUSDT';
  const contract = desk.exchange.markets.find('futures', symbol);
  if (!contract) return;
  const last = () => lastPriceOf(contract, desk.now());
  const contracts = last().times(contract.unit).pow(-1).times(VALUE).toDecimalPlaces(0);
  const { leverage, ...manner } = desk.settingsOf(contract);
  const buys = round % 3 !== 1;
  // Keeps the new position separate from those that the account holds now, which must not change.
  const isHeld = desk.positionsOn(contract, buys ? 'long' : 'short').length > 0;
  const entry: OrderEntry = {
    contract,
    opens: true,
    buys,
    kind: OrderKind.limit,
    price: last(),
    volume: contracts,
    leverage: leverage.long,
    ...manner,
    positionId: null,
    targets: null,
    isSeparate: manner.isSeparate || isHeld,
    usesBonus: round % 2 === 0,
  };
  const share = entry.usesBonus ? new Decimal('0.5') : null;
  const opening = newOrder(desk, entry, contracts, share);
  const half = contracts.div(2).toDecimalPlaces(0);
  const shared = { order: opening, feeRate: desk.fees.maker };
  fill(desk, { ...shared, price: last(), contracts: half });
  at(begin + HOUR);
  fill(desk, { ...shared, price: last(), contracts: contracts.minus(half) });
  endOrder(desk, opening);

  const position = desk.positions.at(-1);
  if (!position) return;
  const shift = (part: number) => last().times(part).toDecimalPlaces(contract.priceDecimals);
  for (const [kind, part] of [
    [TriggerKind.takeProfit, buys ? 1.05 : 0.95],
    [TriggerKind.stopLoss, buys ? 0.95 : 1.05],
  ] as const) {
    const target = { kind, trigger: shift(part), byMark: round % 2 === 1, price: null };
    addTarget(desk, position, { ...target, contracts: round % 4 === 0 ? half : null });
  }
  const planned = placeTriggerOrder(
    desk,
    { ...entry, usesBonus: false, price: shift(0.9) },
    shift(0.9),
  );
  at(begin + 2 * HOUR);
  const endings = [
    [TriggerStatus.cancelled, EndReason.byUser],
    [TriggerStatus.expired, EndReason.expired],
    [TriggerStatus.failed, EndReason.noMoney],
    [TriggerStatus.cancelled, EndReason.noMoney],
  ] as const;
  const [status, memo] = endings[round % endings.length] ?? endings[0];
  endTrigger(desk, planned, status, memo);
  payFunding(desk, begin + 3 * HOUR);

  at(begin + 5 * HOUR);
  const closing = newOrder(desk, closingEntry(position, OrderKind.market, null), contracts);
  fill(desk, { order: closing, price: last(), contracts, feeRate: desk.fees.taker });
  endOrder(desk, closing);
}

export const futuresHistoryScenario: Scenario = {
  name: 'futures history',
  about: 'Adds ten days of futures trading to an account: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const account = accountFromOptions(exchange, options);
    const desk = deskOf(exchange, account);
    const state = bonusesOf(exchange, account);
    const [{ now, isOneWay }, { active, coupon }] = [desk, { ...state }];
    desk.isOneWay = false;
    state.active = {
      ...COUPON,
      couponId: '880001',
      share: new Decimal('0.5'),
      coin: 'USDT',
      kind: 'COUPON_SUPER_TRIAL_FUNDS',
      contracts: ['ALL'],
      maxLeverage: 125,
      begunAt: 0,
      expiresAt: Number.POSITIVE_INFINITY,
    };
    state.coupon = { ...COUPON, expiresAt: Number.POSITIVE_INFINITY };
    try {
      for (let round = 0; round < ROUNDS; round++) {
        playRound(desk, round, (time) => {
          desk.now = () => time;
        });
      }
    } finally {
      Object.assign(state, { active, coupon });
      Object.assign(desk, { now, isOneWay });
    }
  },
};
