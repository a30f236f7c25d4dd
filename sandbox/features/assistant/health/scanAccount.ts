import { liquidationDistance, riskLevel, riskPercent } from '@/lib/assistant';
import type { ServerText } from '../../../http/inLanguage';
import { markPriceOf } from '../../futures/contracts';
import { type FuturesAccount, futuresAccountOf } from '../../futures/FuturesAccount';
import type { Position } from '../../futures/positions/Position';
import { liquidationPriceOf, marginRatioOf } from '../../futures/positions/risk';
import type { Adviser } from '../Adviser';
import { GOOD_SCORE, outlooksOf } from '../plans/outlook';
import { positionsWithoutBonus, weaknessesOf, weightIn } from '../rebalancing/weaknesses';

const LEVELS = {
  safe: { en: 'Safe', zh: '安全' },
  controllable: { en: 'Controllable', zh: '可控' },
  elevated: { en: 'Elevated', zh: '偏高' },
  high: { en: 'High risk', zh: '高风险' },
} as const;

interface RiskSource {
  readonly symbol: string;
  readonly weight: number;
  readonly text: ServerText;
}

/** Returns the weaknesses of a position, weighted by how much they add to its risk. */
function riskSourcesOf(futuresAccount: FuturesAccount, position: Position) {
  const { isLarge, isOverleveraged, isUnprotected } = weaknessesOf(futuresAccount, position);
  const { symbol } = position.contract;
  const sources: RiskSource[] = [];
  const add = (weight: number, en: string, zh: string) =>
    sources.push({ symbol, weight, text: { en, zh } });
  if (isLarge)
    add(weightIn(futuresAccount, position).times(100).toNumber(), 'too large', '仓位过大');
  if (isOverleveraged) add(position.leverage, 'leverage too high', '杠杆过高');
  if (isUnprotected) add(10, 'no stop loss', '未设置止损');
  return sources;
}

const MAX_SOURCES = 5;

function riskBreakdown(futuresAccount: FuturesAccount, translate: (text: ServerText) => string) {
  const sources = positionsWithoutBonus(futuresAccount)
    .flatMap((position) => riskSourcesOf(futuresAccount, position))
    .sort((one, other) => other.weight - one.weight)
    .slice(0, MAX_SOURCES);
  const totalWeight = sources.reduce((sum, { weight }) => sum + weight, 0);
  return sources.map(({ symbol, weight, text }) => ({
    source: `${symbol}: ${translate(text)}`,
    contribution_pct: Math.round((weight / totalWeight) * 100),
  }));
}

/** Distance to the liquidation price, in percent, below which the user is warned. */
const WARNING_DISTANCE = 5;

function liquidationWarnings(
  futuresAccount: FuturesAccount,
  position: Position,
  translate: (text: ServerText) => string,
) {
  const mark = markPriceOf(position.contract, futuresAccount.now());
  const liquidation = liquidationPriceOf(futuresAccount, position);
  const distance = liquidationDistance(mark, liquidation);
  if (liquidation.isZero() || !distance?.lt(WARNING_DISTANCE)) return [];
  return [
    {
      symbol: position.contract.symbol,
      liquidation_price: liquidation.toNumber(),
      current_price: mark.toNumber(),
      distance_pct: distance.toNumber(),
      warning: translate({
        en: 'Add margin or reduce the position soon.',
        zh: '请尽快追加保证金或减仓。',
      }),
    },
  ];
}

/** Rates the current risk of the futures account. */
export const scanAccount: Adviser = ({ exchange, account, translate }) => {
  const futuresAccount = futuresAccountOf(exchange, account);
  const positions = positionsWithoutBonus(futuresAccount);
  const score = Math.max(
    0,
    ...positions.map((position) => riskPercent(marginRatioOf(futuresAccount, position))),
  );
  const warnings = positions.flatMap((position) =>
    liquidationWarnings(futuresAccount, position, translate),
  );
  const sources = riskBreakdown(futuresAccount, translate);
  const isHigh =
    warnings.length > 0 ||
    positions.some((position) => weaknessesOf(futuresAccount, position).isLarge);
  const level = riskLevel(score);
  // With a warning or a large position, the displayed level is at least "elevated", even if the
  // score is low.
  const isUnderstated = isHigh && (level === 'safe' || level === 'controllable');
  const opportunities = outlooksOf(exchange).filter((outlook) => outlook.score >= GOOD_SCORE);
  return {
    reply: { en: 'I have looked through your account.', zh: '已完成账户健康扫描。' },
    card: {
      greeting: translate({ en: 'Hello', zh: '您好' }),
      risk_score: score,
      risk_level: translate(LEVELS[isUnderstated ? 'elevated' : level]),
      risk_breakdown: sources,
      liquidation_warnings: warnings,
      opportunities: opportunities.map((outlook) => ({
        symbol: outlook.contract.symbol,
        score: outlook.score,
        direction: outlook.side,
        summary: translate({
          en: `Moved ${outlook.change.toFixed(2)}% within 4 hours`,
          zh: `近4小时涨跌 ${outlook.change.toFixed(2)}%`,
        }),
      })),
      has_opportunity: opportunities.length > 0,
      has_high_risk: isHigh,
    },
  };
};
