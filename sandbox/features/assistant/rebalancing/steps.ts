import { calculateTradeSize, contractsToReduce } from '@/lib/assistant';
import { Decimal, maxDecimal, minDecimal } from '@/lib/decimal';
import type { ServerText } from '../../../http/inLanguage';
import { ZERO } from '../../../ledger/sumOf';
import { availableOf, unrealisedProfitOf } from '../../futures/account/money';
import { lastPriceOf, marginAt, multiplierOf } from '../../futures/contracts';
import type { FuturesAccount } from '../../futures/FuturesAccount';
import type { Position } from '../../futures/positions/Position';
import { liquidationPriceOf } from '../../futures/positions/risk';
import { equityOf } from '../equity';
import { riskLimitsOf } from '../riskSettings/riskPreference';
import {
  MOST_WEIGHT,
  mostLeverageFor,
  positionsWithoutBonus,
  weaknessesOf,
  weightIn,
} from './weaknesses';

/** Recommended change, and the position that results from it. */
interface Step {
  readonly advice: Readonly<Record<string, unknown>> & { readonly type: string };
  readonly description: ServerText;
  readonly after: Position;
}

const replaced = (
  futuresAccount: FuturesAccount,
  position: Position,
  after: Position,
): FuturesAccount => deskAfter(futuresAccount, [{ position, after }]);

/** Returns a copy of the desk with the changed positions. */
export function deskAfter(
  futuresAccount: FuturesAccount,
  changes: readonly Pick<AdvisedPosition, 'position' | 'after'>[],
): FuturesAccount {
  const afterOf = new Map(changes.map(({ position, after }) => [position, after]));
  const positions = futuresAccount.positions.map((one) => afterOf.get(one) ?? one);
  return Object.assign(Object.create(futuresAccount) as FuturesAccount, { positions });
}

const sign = ({ side }: Position) => (side === 'long' ? 1 : -1);

const roundPrice = ({ contract }: Position, price: Decimal) =>
  price.toDecimalPlaces(contract.priceDecimals, Decimal.ROUND_HALF_UP);

/**
 * Recommends lowering the leverage to `mostLeverageFor`, which respects the user's own limit, or as
 * close to that as the available margin allows.
 */
function lessLeverage(futuresAccount: FuturesAccount, position: Position): Step | null {
  const { contract, contracts, entryPrice, margin, leverage, isCross } = position;
  const available = availableOf(futuresAccount, contract.quote);
  for (let target = mostLeverageFor(futuresAccount); target < leverage; target++) {
    const needed = marginAt(contract, contracts, entryPrice, target);
    const next = isCross ? needed : maxDecimal(margin, needed);
    if (next.minus(margin).gt(available)) continue;
    const after = { ...position, leverage: target, margin: next };
    const now = liquidationPriceOf(futuresAccount, position);
    const then = liquidationPriceOf(replaced(futuresAccount, position, after), after);
    return {
      after,
      description: {
        en: `Liquidation price $${now} → $${then}`,
        zh: `强平价 $${now} → $${then}`,
      },
      advice: { type: 'REDUCE_LEVERAGE', current_leverage: leverage, target_leverage: target },
    };
  }
  return null;
}

const MOST_REDUCED = 50;

function lessPosition(futuresAccount: FuturesAccount, position: Position): Step | null {
  const weight = weightIn(futuresAccount, position).toNumber();
  const percent = Math.min(MOST_REDUCED, Math.ceil((1 - MOST_WEIGHT / weight) * 100));
  const reduced = contractsToReduce(position.contracts, new Decimal(percent).div(100)) ?? ZERO;
  if (reduced.lt(1)) return null;
  const contracts = position.contracts.minus(reduced);
  const margin = position.margin.times(contracts).div(position.contracts);
  return {
    after: { ...position, contracts, margin, entrySum: contracts.times(position.entryPrice) },
    description: { en: 'Holds too much of the account', zh: '仓位占账户比例过高' },
    advice: { type: 'REDUCE_POSITION', reduce_pct: percent, release_risk_pct: percent },
  };
}

const LITTLE = 0.1;
const ENTRY = 0.002;
const STOP = 0.03;

/**
 * Recommends adding to the position with half the usual risk, at a price slightly better than the
 * current one.
 */
function morePosition(futuresAccount: FuturesAccount, position: Position): Step | null {
  const { contract, leverage } = position;
  const { risk, leverageLimit } = riskLimitsOf(futuresAccount.exchange, futuresAccount.account);
  const price = roundPrice(
    position,
    lastPriceOf(contract, futuresAccount.now()).times(1 - sign(position) * ENTRY),
  );
  const stopLoss = roundPrice(position, price.times(1 - sign(position) * STOP));
  const takeProfit = roundPrice(position, price.times(1 + sign(position) * STOP * 2));
  const advised = calculateTradeSize({
    price,
    stopLoss,
    takeProfit,
    leverage,
    leverageLimit,
    equity: equityOf(futuresAccount),
    risk: risk.div(2),
    available: minDecimal(availableOf(futuresAccount, contract.quote), position.margin),
    multiplier: multiplierOf(contract),
  });
  // An order can only add to a position with the same leverage.
  if (!advised?.contracts.gte(1) || advised.leverage !== leverage) return null;
  const contracts = position.contracts.plus(advised.contracts);
  const entrySum = position.entrySum.plus(advised.contracts.times(price));
  return {
    after: {
      ...position,
      contracts,
      entrySum,
      entryPrice: entrySum.div(contracts),
      margin: position.margin.plus(marginAt(contract, advised.contracts, price, leverage)),
    },
    description: {
      en: 'is in profit at a low risk, and has room for more.',
      zh: '处于盈利且风险较低，可适度加仓。',
    },
    advice: {
      type: 'ADD_POSITION',
      trade_plan: {
        volume: advised.contracts.times(multiplierOf(contract)).toNumber(),
        entry: price.toNumber(),
        sl: stopLoss.toNumber(),
        tp1: takeProfit.toNumber(),
        r_value: advised.rValue.toDecimalPlaces(2).toNumber(),
        suggested_position_pct: advised.margin
          .times(100)
          .div(equityOf(futuresAccount))
          .toDecimalPlaces(2)
          .toNumber(),
      },
    },
  };
}

const LEAST_DISTANCE = 0.005;

/**
 * Recommends a stop loss where the user's risk per trade is used up, but at most halfway to the
 * liquidation price. It is at least `LEAST_DISTANCE` away from the current price.
 */
function stopLoss(futuresAccount: FuturesAccount, position: Position): Step {
  const last = lastPriceOf(position.contract, futuresAccount.now());
  const quantity = position.contracts.times(multiplierOf(position.contract));
  const { risk } = riskLimitsOf(futuresAccount.exchange, futuresAccount.account);
  const lost = equityOf(futuresAccount).times(risk).div(quantity);
  const liquidation = liquidationPriceOf(futuresAccount, position);
  const room = liquidation.isZero() ? last.div(10) : last.minus(liquidation).abs().div(2);
  const distance = maxDecimal(minDecimal(lost, room), last.times(LEAST_DISTANCE));
  const price = roundPrice(position, last.minus(distance.times(sign(position))));
  return {
    after: position,
    description: { en: 'Has no stop loss', zh: '当前未设置止损' },
    advice: { type: 'SET_STOPLOSS', stop_loss_price: price.toNumber() },
  };
}

export interface AdvisedPosition {
  readonly position: Position;
  /** Position after all its steps. */
  after: Position;
  readonly steps: Step[];
}

type Make = (futuresAccount: FuturesAccount, position: Position) => Step | null;

function laterMakers(futuresAccount: FuturesAccount, position: Position): readonly Make[] {
  const { isLarge, isLevered, isUnprotected } = weaknessesOf(futuresAccount, position);
  const isGood = !isLarge && !isLevered && unrealisedProfitOf(futuresAccount, position).gt(0);
  const hasRoom = weightIn(futuresAccount, position).lt(LITTLE);
  return [
    ...(isLarge ? [lessPosition] : []),
    ...(isGood && hasRoom ? [morePosition] : []),
    ...(isUnprotected ? [stopLoss] : []),
  ];
}

/**
 * Leverage changes of all positions come first, as in execution: margin that later steps release
 * can't pay for them.
 */
const TURNS: readonly ((futuresAccount: FuturesAccount, position: Position) => readonly Make[])[] =
  [
    (futuresAccount, position) =>
      weaknessesOf(futuresAccount, position).isLevered ? [lessLeverage] : [],
    laterMakers,
  ];

/**
 * Returns the steps that make the positions of a desk safer. Each step takes the previous ones into
 * account.
 */
export function advisePositions(futuresAccount: FuturesAccount): readonly AdvisedPosition[] {
  const all = positionsWithoutBonus(futuresAccount).map(
    (position): AdvisedPosition => ({ position, after: position, steps: [] }),
  );
  for (const makersFor of TURNS) {
    for (const one of all) {
      for (const make of makersFor(futuresAccount, one.position)) {
        const step = make(deskAfter(futuresAccount, all), one.after);
        if (!step) continue;
        one.steps.push(step);
        one.after = step.after;
      }
    }
  }
  return all;
}
