import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { realisedProfit } from '@/lib/futures';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { sumOf, ZERO } from '../../ledger/sumOf';
import { futuresAccountOf } from '../futures/FuturesAccount';
import type { Position } from '../futures/positions/Position';
import type { Adviser } from './Adviser';

/** Maximum number of latest closed positions to analyse, and minimum number for a result. */
const MAX_TRADES = 30;
const MIN_TRADES = 5;

const HIGH_LEVERAGE = 50;
/** Price move in the hour before opening that counts as chasing the price (0.01 = 1 %). */
const CHASED_MOVE = 0.01;
/** Price move within a day after closing that counts as taking profits too early (0.02 = 2 %). */
const MISSED_MOVE = 0.02;

const signOf = ({ side }: Position) => (side === 'long' ? 1 : -1);
const fullMinute = (time: number) => time - (time % MINUTE);

function moveBeforeOpening(position: Position): number {
  const { contract, openedAt } = position;
  const { open, close } = contract.pricePath.between(fullMinute(openedAt - HOUR), openedAt);
  return (close / open - 1) * signOf(position);
}

/**
 * Returns how far the price moved in the position's favour within a day after closing, as a
 * fraction of the closing price.
 */
function moveAfterClosing({ now }: Exchange, position: Position): number {
  const { contract, closedAt, side } = position;
  if (closedAt === null) return 0;
  const from = fullMinute(closedAt);
  const { high, low, open } = contract.pricePath.between(from, Math.min(now(), from + DAY));
  return side === 'long' ? high / open - 1 : 1 - low / open;
}

const profitOf = (position: Position) => realisedProfit(position) ?? ZERO;
/** Whether the position was opened between 0:00 and 6:00 in UTC+8. */
const isNight = ({ openedAt }: Position) => new Date(openedAt + 8 * HOUR).getUTCHours() < 6;

interface Habit {
  readonly type: string;
  readonly name: ServerText;
  readonly advice: ServerText;
  appliesTo(exchange: Exchange, position: Position): boolean;
}

const HABITS: readonly Habit[] = [
  {
    type: 'NIGHT_TRADING',
    name: { en: 'Trading at night', zh: '夜盘交易' },
    advice: {
      en: 'Plan your trades by day, and leave the night to orders with a stop loss.',
      zh: '白天做好交易计划，夜间只保留带止损的委托。',
    },
    appliesTo: (_, position) => isNight(position),
  },
  {
    type: 'CHASING',
    name: { en: 'Chasing the price', zh: '追涨杀跌' },
    advice: {
      en: 'Wait for a pullback, or set a limit order where you wanted to buy at first.',
      zh: '等待回调再入场，或在原定价位挂限价单。',
    },
    appliesTo: (_, position) => moveBeforeOpening(position) > CHASED_MOVE,
  },
  {
    type: 'EARLY_TP',
    name: { en: 'Taking profits too early', zh: '过早止盈' },
    advice: {
      en: 'Close a part, and let the rest run with a trailing stop.',
      zh: '可分批止盈，剩余仓位用追踪止损跟随趋势。',
    },
    appliesTo: (exchange, position) =>
      profitOf(position).gt(0) && moveAfterClosing(exchange, position) > MISSED_MOVE,
  },
  {
    type: 'HIGH_LEVERAGE',
    name: { en: 'High leverage', zh: '高杠杆' },
    advice: {
      en: 'Stay at 10X or below: a small move no longer takes your whole margin.',
      zh: '建议将杠杆控制在 10X 以内，避免小幅波动损失全部保证金。',
    },
    appliesTo: (_, { leverage }) => leverage >= HIGH_LEVERAGE,
  },
];

const percent = (fraction: number) => Number((fraction * 100).toFixed(2));

function figuresOf(exchange: Exchange, type: string, trades: readonly Position[]) {
  const losingTrades = trades.filter((position) => profitOf(position).lt(0));
  const lossRate = percent(losingTrades.length / trades.length);
  const losses = sumOf(losingTrades, (position) => profitOf(position).neg());
  const missedGains = trades.map(
    (position) => moveAfterClosing(exchange, position) * position.leverage,
  );
  if (type === 'EARLY_TP') {
    return {
      missed_gain_pct: percent(
        missedGains.reduce((sum, gain) => sum + gain, 0) / missedGains.length,
      ),
    };
  }
  return {
    win_rate: percent(1 - losingTrades.length / trades.length),
    loss_rate: lossRate,
    avg_loss:
      losingTrades.length > 0
        ? losses.div(losingTrades.length).toFixed(2, Decimal.ROUND_HALF_UP)
        : '0',
  };
}

const riskOf = (fraction: number) =>
  fraction >= 0.5 ? 'red' : fraction >= 0.25 ? 'yellow' : 'green';

const TOO_FEW: ServerText = {
  en: 'There are too few closed positions to find habits in.',
  zh: '当前已平仓交易较少，暂无法分析交易习惯。',
};

/** Finds bad trading habits in the user's closed positions. */
export const findHabits: Adviser = ({ exchange, account, translate }) => {
  const trades = futuresAccountOf(exchange, account).closedPositions.slice(-MAX_TRADES);
  if (trades.length < MIN_TRADES) {
    return {
      reply: TOO_FEW,
      card: { has_enough_data: false, message: translate(TOO_FEW), habits: [] },
    };
  }
  const habits = HABITS.flatMap(({ type, name, advice, appliesTo }) => {
    const found = trades.filter((position) => appliesTo(exchange, position));
    if (found.length < 2) return [];
    return {
      type,
      display_name: translate(name),
      occurrences: found.length,
      ...figuresOf(exchange, type, found),
      risk_level: riskOf(found.length / trades.length),
      suggestion: translate(advice),
    };
  });
  const reply = {
    en: `I looked at your last ${trades.length} closed positions and found ${habits.length} habits that cost you money.`,
    zh: `已分析您最近 ${trades.length} 笔已平仓交易，发现 ${habits.length} 个影响收益的习惯。`,
  };
  return { reply, card: { has_enough_data: true, message: translate(reply), habits } };
};
