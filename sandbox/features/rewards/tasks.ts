import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { integerField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { sumOf } from '../../ledger/sumOf';
import { marginAt } from '../futures/contracts';
import { futuresAccountOf } from '../futures/FuturesAccount';
import type { FuturesFill } from '../futures/orders/FuturesOrder';
import { defineAccountState, defineExchangeState } from '../state';
import { giveCoupon } from './Coupon';

interface Task {
  readonly id: number;
  readonly name: ServerText;
  /** Whether the task starts again every day at midnight (UTC). */
  readonly isDaily: boolean;
  readonly threshold: number;
  /** Unit of `threshold`: the traded value in USDT, or the number of trades. */
  readonly counts: 'value' | 'trades';
  readonly reward: readonly [type: string, amount: string];
}

const TASKS: readonly Task[] = [
  {
    id: 1,
    name: { en: 'Trade futures worth 1,000 USDT', zh: '合约交易满 1,000 USDT' },
    isDaily: true,
    threshold: 1000,
    counts: 'value',
    reward: ['COUPON_TRIAL_FUNDS', '10'],
  },
  {
    id: 2,
    name: { en: 'Make 3 futures trades', zh: '完成 3 笔合约交易' },
    isDaily: true,
    threshold: 3,
    counts: 'trades',
    reward: ['CRYPTO_CURRENCY', '0.5'],
  },
  {
    id: 3,
    name: { en: 'Trade futures worth 50,000 USDT', zh: '合约交易满 50,000 USDT' },
    isDaily: false,
    threshold: 50_000,
    counts: 'value',
    reward: ['COUPON_DEDUCTION', '20'],
  },
  {
    id: 4,
    name: { en: 'Make 20 futures trades', zh: '完成 20 笔合约交易' },
    isDaily: false,
    threshold: 20,
    counts: 'trades',
    reward: ['CRYPTO_CURRENCY', '5'],
  },
];

/** Period of the tasks that aren't daily: two weeks, starting on the day of the first request. */
const campaignOf = defineExchangeState('task campaign', (exchange) => {
  const start = Math.floor(exchange.now() / DAY) * DAY;
  return { start, end: start + 14 * DAY };
});

/**
 * Tasks whose reward was paid, such as "2 1779235200000": the task ID, and the start of the period
 * in milliseconds.
 */
const paidTasksOf = defineAccountState('paid tasks', () => new Set<string>());

const SUB_TYPES = { daily: 1, limited: 2 };

/** Without leverage, the margin is the full value. */
const NO_LEVERAGE = 1;

const tradedValue = ({ order, contracts, price }: FuturesFill) =>
  marginAt(order.contract, contracts, price, NO_LEVERAGE);

function progressOf(call: SignedInCall, task: Task) {
  const { exchange, account } = call;
  const now = exchange.now();
  const day = Math.floor(now / DAY) * DAY;
  const { start, end } = task.isDaily ? { start: day, end: day + DAY } : campaignOf(exchange);
  const fills = futuresAccountOf(exchange, account).fills.filter(
    ({ time }) => time >= start && time < end,
  );
  const progress = task.counts === 'trades' ? new Decimal(fills.length) : sumOf(fills, tradedValue);
  const key = `${task.id} ${start}`;
  const isPaid = paidTasksOf(exchange, account).has(key);
  return { start, end, progress, key, isPaid, isReached: progress.gte(task.threshold), now };
}

const STATUS = { open: 1, completed: 2, expired: 4 };

function taskRecord(call: SignedInCall, task: Task) {
  const { start, end, progress, isPaid, isReached, now } = progressOf(call, task);
  const [rewardItemType, amount] = task.reward;
  return {
    id: task.id,
    taskType: 'futures',
    taskSubType: task.isDaily ? SUB_TYPES.daily : SUB_TYPES.limited,
    taskName: inLanguage(call, task.name),
    currentThreshold: progress.toDecimalPlaces(2).toString(),
    threshold: task.threshold,
    rewardItemType,
    rewardAmount: amount,
    taskStartTime: String(start),
    taskEndTime: String(end),
    status: isReached ? STATUS.completed : now >= end ? STATUS.expired : STATUS.open,
    claimed: isPaid ? 1 : 0,
    isNewTask: false,
  };
}

/** Value of `type` in requests for the daily tasks. */
const DAILY = '1';

export const taskList = (call: SignedInCall) =>
  TASKS.filter(({ isDaily }) => isDaily === (call.query.type === DAILY)).map((task) =>
    taskRecord(call, task),
  );

/** Pays the reward of a completed task, once per period. */
export function claimReward(call: SignedInCall) {
  const { exchange, account, body } = call;
  const id = integerField(body, 'id');
  const task = TASKS.find((candidate) => candidate.id === id);
  if (!task) throw refusals.notFound();
  const { isReached, isPaid, key } = progressOf(call, task);
  if (!isReached || isPaid) throw refusals.rewardNotReady();
  const [type, amount] = task.reward;
  const value = new Decimal(amount);
  if (type === 'CRYPTO_CURRENCY') {
    const walletCoin = { account, wallet: 'spot', coin: 'USDT' } as const;
    exchange.ledger.move({ ...walletCoin, amount: value, kind: 'gift' });
  } else giveCoupon(exchange, account, { type, value });
  paidTasksOf(exchange, account).add(key);
  return true;
}
