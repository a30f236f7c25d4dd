import { calculateTradeSize } from '@/lib/assistant';
import { Decimal } from '@/lib/decimal';
import type { ServerText } from '../../../http/inLanguage';
import type { Instrument } from '../../../markets/Instrument';
import { availableOf } from '../../futures/account/money';
import { lastPriceOf, multiplierOf } from '../../futures/contracts';
import { type FuturesAccount, futuresAccountOf } from '../../futures/FuturesAccount';
import { maxLeverageOf } from '../../markets/futuresInfo';
import type { Adviser } from '../Adviser';
import { equityOf } from '../equity';
import { riskLimitsOf } from '../riskSettings/riskPreference';
import { applyPlanScenario } from './applyPlanScenario';
import { GOOD_SCORE, type Outlook, outlooksOf } from './outlook';

const DEFAULT_LEVERAGE = 10;
/** Distance of the stop loss from the entry price (0.02 = 2 %). */
const STOP_LOSS_DISTANCE = 0.02;
/** Distance of the take profit, as a multiple of `STOP_LOSS_DISTANCE`. */
const TAKE_PROFIT_FACTOR = 2.5;

const scalePrice = (contract: Instrument, price: Decimal, factor: number) =>
  price.times(factor).toDecimalPlaces(contract.priceDecimals, Decimal.ROUND_HALF_UP);

/** Returns null if the user's funds or risk limit don't allow a single contract. */
function tradePlan(futuresAccount: FuturesAccount, { contract, side }: Outlook) {
  const { exchange, account } = futuresAccount;
  const price = lastPriceOf(contract, futuresAccount.now());
  const sign = side === 'long' ? 1 : -1;
  const stopLoss = scalePrice(contract, price, 1 - sign * STOP_LOSS_DISTANCE);
  const takeProfit = scalePrice(
    contract,
    price,
    1 + sign * STOP_LOSS_DISTANCE * TAKE_PROFIT_FACTOR,
  );
  const size = calculateTradeSize({
    ...riskLimitsOf(exchange, account),
    price,
    stopLoss,
    takeProfit,
    equity: equityOf(futuresAccount),
    leverage: Math.min(DEFAULT_LEVERAGE, maxLeverageOf(contract)),
    available: availableOf(futuresAccount, contract.quote),
    multiplier: multiplierOf(contract),
  });
  if (!size?.contracts.gte(1)) return null;
  const { isCross, isSeparate } = futuresAccount.settingsOf(contract);
  return {
    direction: side,
    entry_price: price.toNumber(),
    stop_loss: stopLoss.toNumber(),
    take_profit_1: takeProfit.toNumber(),
    suggested_position_value: size.margin.toNumber(),
    max_loss_amount: size.loss.toDecimalPlaces(2).toNumber(),
    r_value: size.rValue.toDecimalPlaces(2).toNumber(),
    leverageLevel: size.leverage,
    marginModel: isCross ? 1 : 2,
    mergeSplitFlag: isSeparate ? 2 : 1,
    positionModel: 0,
  };
}

export type PlanItem = ReturnType<typeof planItem>;

function planItem(
  futuresAccount: FuturesAccount,
  outlook: Outlook,
  translate: (text: ServerText) => string,
) {
  const { contract, score, change } = outlook;
  const plan = tradePlan(futuresAccount, outlook);
  const percent = Math.abs(change).toFixed(2);
  const [en, zh] = change < 0 ? ['fallen', '下跌'] : ['risen', '上涨'];
  const values = { symbol: contract.symbol, percent, gain: String(TAKE_PROFIT_FACTOR) };
  return {
    symbol: contract.symbol,
    trade_score: score,
    is_recommended: score >= GOOD_SCORE && plan !== null,
    reason: translate({
      en: `{symbol} has ${en} by {percent}% within 4 hours.`,
      zh: `{symbol} 近4小时${zh} {percent}%。`,
      values,
    }),
    analysis_logic: translate({
      en: '- **Trend**: the plan goes with the move of the last hours.\n- **Stop loss**: 2% from the entry, so that the loss stays within your risk per trade.\n- **Take profit**: {gain} times as far as the stop loss.',
      zh: '- **趋势**：顺应近几小时的走势。\n- **止损**：距入场价 2%，亏损控制在您的单笔风险之内。\n- **止盈**：距离为止损的 {gain} 倍。',
      values,
    }),
    ...(plan && { trade_plan: plan }),
  };
}

/** Recommends trades at current prices, sized by the user's risk preference. */
export const advisePlans: Adviser = ({ exchange, account, translate }) => {
  const futuresAccount = futuresAccountOf(exchange, account);
  const items = outlooksOf(exchange).map((outlook) => planItem(futuresAccount, outlook, translate));
  const hasRecommendation = items.some((item) => item.is_recommended);
  return {
    reply: hasRecommendation
      ? { en: 'Here are your trading plans.', zh: '已为您生成交易计划。' }
      : { en: 'There is nothing worth opening now.', zh: '暂无合适的开仓机会。' },
    card: { items: applyPlanScenario(exchange, items) },
  };
};
