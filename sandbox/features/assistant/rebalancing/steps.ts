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
  MAX_WEIGHT,
  maxAdvisedLeverage,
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

const accountAfterStep = (
  futuresAccount: FuturesAccount,
  position: Position,
  after: Position,
): FuturesAccount => accountAfter(futuresAccount, [{ position, after }]);

/** Returns a copy of the futures account with the changed positions. */
export function accountAfter(
  futuresAccount: FuturesAccount,
  changes: readonly Pick<AdvisedPosition, 'position' | 'after'>[],
): FuturesAccount {
  const afterOf = new Map(changes.map(({ position, after }) => [position, after]));
  const positions = futuresAccount.positions.map((position) => afterOf.get(position) ?? position);
  return Object.assign(Object.create(futuresAccount) as FuturesAccount, { positions });
}

const sign = ({ side }: Position) => (side === 'long' ? 1 : -1);

const roundPrice = ({ contract }: Position, price: Decimal) =>
  price.toDecimalPlaces(contract.priceDecimals, Decimal.ROUND_HALF_UP);

/**
 * Recommends lowering the leverage to `maxAdvisedLeverage`, which respects the user's own limit, or
 * as close to that as the available margin allows.
 */
function adviseLeverage(futuresAccount: FuturesAccount, position: Position): Step | null {
  const { contract, contracts, entryPrice, margin, leverage, isCross } = position;
  const available = availableOf(futuresAccount, contract.quote);
  for (let target = maxAdvisedLeverage(futuresAccount); target < leverage; target++) {
    const requiredMargin = marginAt(contract, contracts, entryPrice, target);
    const newMargin = isCross ? requiredMargin : maxDecimal(margin, requiredMargin);
    if (newMargin.minus(margin).gt(available)) continue;
    const after = { ...position, leverage: target, margin: newMargin };
    const liquidationBefore = liquidationPriceOf(futuresAccount, position);
    const liquidationAfter = liquidationPriceOf(
      accountAfterStep(futuresAccount, position, after),
      after,
    );
    return {
      after,
      description: {
        en: `Liquidation price $${liquidationBefore} → $${liquidationAfter}`,
        zh: `强平价 $${liquidationBefore} → $${liquidationAfter}`,
      },
      advice: { type: 'REDUCE_LEVERAGE', current_leverage: leverage, target_leverage: target },
    };
  }
  return null;
}

const MAX_REDUCTION_PERCENT = 50;

function adviseReduction(futuresAccount: FuturesAccount, position: Position): Step | null {
  const weight = weightIn(futuresAccount, position).toNumber();
  const percent = Math.min(MAX_REDUCTION_PERCENT, Math.ceil((1 - MAX_WEIGHT / weight) * 100));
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

/** Positions with at least this share of the account's value aren't increased. */
const MAX_WEIGHT_TO_ADD = 0.1;
/** Distance of the entry price from the current price (0.002 = 0.2 %). */
const ENTRY_DISTANCE = 0.002;
/** Distance of the stop loss from the entry price (0.03 = 3 %). */
const STOP_LOSS_DISTANCE = 0.03;

/**
 * Recommends adding to the position with half the user's risk per trade, at a price slightly better
 * than the current one.
 */
function adviseAddition(futuresAccount: FuturesAccount, position: Position): Step | null {
  const { contract, leverage } = position;
  const { risk, leverageLimit } = riskLimitsOf(futuresAccount.exchange, futuresAccount.account);
  const price = roundPrice(
    position,
    lastPriceOf(contract, futuresAccount.now()).times(1 - sign(position) * ENTRY_DISTANCE),
  );
  const stopLoss = roundPrice(position, price.times(1 - sign(position) * STOP_LOSS_DISTANCE));
  const takeProfit = roundPrice(position, price.times(1 + sign(position) * STOP_LOSS_DISTANCE * 2));
  const size = calculateTradeSize({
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
  if (!size?.contracts.gte(1) || size.leverage !== leverage) return null;
  const contracts = position.contracts.plus(size.contracts);
  const entrySum = position.entrySum.plus(size.contracts.times(price));
  return {
    after: {
      ...position,
      contracts,
      entrySum,
      entryPrice: entrySum.div(contracts),
      margin: position.margin.plus(marginAt(contract, size.contracts, price, leverage)),
    },
    description: {
      en: 'is in profit at a low risk, and has room for more.',
      zh: '处于盈利且风险较低，可适度加仓。',
    },
    advice: {
      type: 'ADD_POSITION',
      trade_plan: {
        volume: size.contracts.times(multiplierOf(contract)).toNumber(),
        entry: price.toNumber(),
        sl: stopLoss.toNumber(),
        tp1: takeProfit.toNumber(),
        r_value: size.rValue.toDecimalPlaces(2).toNumber(),
        suggested_position_pct: size.margin
          .times(100)
          .div(equityOf(futuresAccount))
          .toDecimalPlaces(2)
          .toNumber(),
      },
    },
  };
}

/** As a fraction of the current price (0.005 = 0.5 %). */
const MIN_STOP_LOSS_DISTANCE = 0.005;

/**
 * Recommends a stop loss where the user's risk per trade is used up, but at most halfway to the
 * liquidation price. It is at least `MIN_STOP_LOSS_DISTANCE` away from the current price.
 */
function adviseStopLoss(futuresAccount: FuturesAccount, position: Position): Step {
  const lastPrice = lastPriceOf(position.contract, futuresAccount.now());
  const quantity = position.contracts.times(multiplierOf(position.contract));
  const { risk } = riskLimitsOf(futuresAccount.exchange, futuresAccount.account);
  const riskDistance = equityOf(futuresAccount).times(risk).div(quantity);
  const liquidation = liquidationPriceOf(futuresAccount, position);
  const maxDistance = liquidation.isZero()
    ? lastPrice.div(10)
    : lastPrice.minus(liquidation).abs().div(2);
  const distance = maxDecimal(
    minDecimal(riskDistance, maxDistance),
    lastPrice.times(MIN_STOP_LOSS_DISTANCE),
  );
  const price = roundPrice(position, lastPrice.minus(distance.times(sign(position))));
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

type MakeStep = (futuresAccount: FuturesAccount, position: Position) => Step | null;

function stepsAfterLeverage(
  futuresAccount: FuturesAccount,
  position: Position,
): readonly MakeStep[] {
  const { isLarge, isOverleveraged, isUnprotected } = weaknessesOf(futuresAccount, position);
  const isHealthy =
    !isLarge && !isOverleveraged && unrealisedProfitOf(futuresAccount, position).gt(0);
  const hasRoom = weightIn(futuresAccount, position).lt(MAX_WEIGHT_TO_ADD);
  return [
    ...(isLarge ? [adviseReduction] : []),
    ...(isHealthy && hasRoom ? [adviseAddition] : []),
    ...(isUnprotected ? [adviseStopLoss] : []),
  ];
}

/**
 * The first round lowers the leverage of all positions, the second one adds all other steps. They
 * are executed in the same order, so leverage changes can't use the margin that other steps
 * release.
 */
const ROUNDS: readonly ((
  futuresAccount: FuturesAccount,
  position: Position,
) => readonly MakeStep[])[] = [
  (futuresAccount, position) =>
    weaknessesOf(futuresAccount, position).isOverleveraged ? [adviseLeverage] : [],
  stepsAfterLeverage,
];

/**
 * Returns the positions with the recommended steps. Each step takes the previous ones into account.
 */
export function advisePositions(futuresAccount: FuturesAccount): readonly AdvisedPosition[] {
  const advisedPositions = positionsWithoutBonus(futuresAccount).map(
    (position): AdvisedPosition => ({ position, after: position, steps: [] }),
  );
  for (const stepsFor of ROUNDS) {
    for (const advised of advisedPositions) {
      for (const makeStep of stepsFor(futuresAccount, advised.position)) {
        const step = makeStep(accountAfter(futuresAccount, advisedPositions), advised.after);
        if (!step) continue;
        advised.steps.push(step);
        advised.after = step.after;
      }
    }
  }
  return advisedPositions;
}
