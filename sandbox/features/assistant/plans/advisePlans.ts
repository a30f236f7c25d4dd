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

const USUAL_LEVERAGE = 10;
/**
 * Distance of the stop loss from the price (0.02 = 2 %), and how many times as far away the take
 * profit is.
 */
const STOP = 0.02;
const GAIN = 2.5;

const priceAt = (contract: Instrument, price: Decimal, part: number) =>
  price.times(part).toDecimalPlaces(contract.priceDecimals, Decimal.ROUND_HALF_UP);

/** Returns null if the user's funds or risk limit don't allow a single contract. */
function tradePlan(futuresAccount: FuturesAccount, { contract, side }: Outlook) {
  const { exchange, account } = futuresAccount;
  const price = lastPriceOf(contract, futuresAccount.now());
  const sign = side === 'long' ? 1 : -1;
  const stopLoss = priceAt(contract, price, 1 - sign * STOP);
  const takeProfit = priceAt(contract, price, 1 + sign * STOP * GAIN);
  const advised = calculateTradeSize({
    ...riskLimitsOf(exchange, account),
    price,
    stopLoss,
    takeProfit,
    equity: equityOf(futuresAccount),
    leverage: Math.min(USUAL_LEVERAGE, maxLeverageOf(contract)),
    available: availableOf(futuresAccount, contract.quote),
    multiplier: multiplierOf(contract),
  });
  if (!advised?.contracts.gte(1)) return null;
  const { isCross, isSeparate } = futuresAccount.settingsOf(contract);
  return {
    direction: side,
    entry_price: price.toNumber(),
    stop_loss: stopLoss.toNumber(),
    take_profit_1: takeProfit.toNumber(),
    suggested_position_value: advised.margin.toNumber(),
    max_loss_amount: advised.loss.toDecimalPlaces(2).toNumber(),
    r_value: advised.rValue.toDecimalPlaces(2).toNumber(),
    leverageLevel: advised.leverage,
    marginModel: isCross ? 1 : 2,
    mergeSplitFlag: isSeparate ? 2 : 1,
    positionModel: 0,
  };
}

export type PlanItem = ReturnType<typeof planItem>;

function planItem(
  futuresAccount: FuturesAccount,
  outlook: Outlook,
  write: (text: ServerText) => string,
) {
  const { contract, score, change } = outlook;
  const plan = tradePlan(futuresAccount, outlook);
  const percent = Math.abs(change).toFixed(2);
  const [en, zh] = change < 0 ? ['fallen', '下跌'] : ['risen', '上涨'];
  const values = { symbol: contract.symbol, percent, gain: String(GAIN) };
  return {
    symbol: contract.symbol,
    trade_score: score,
    is_recommended: score >= GOOD_SCORE && plan !== null,
    reason: write({
      en: `{symbol} has ${en} by {percent}% within 4 hours.`,
      zh: `{symbol} 近4小时${zh} {percent}%。`,
      values,
    }),
    analysis_logic: write({
      en: '- **Trend**: the plan goes with the move of the last hours.\n- **Stop loss**: 2% from the entry, so that the loss stays within your risk per trade.\n- **Take profit**: {gain} times as far as the stop loss.',
      zh: '- **趋势**：顺应近几小时的走势。\n- **止损**：距入场价 2%，亏损控制在您的单笔风险之内。\n- **止盈**：距离为止损的 {gain} 倍。',
      values,
    }),
    ...(plan && { trade_plan: plan }),
  };
}

/** Recommends trades at current prices, sized by the user's risk preference. */
export const advisePlans: Adviser = ({ exchange, account, translate: write }) => {
  const futuresAccount = futuresAccountOf(exchange, account);
  const items = outlooksOf(exchange).map((outlook) => planItem(futuresAccount, outlook, write));
  const isAny = items.some((item) => item.is_recommended);
  return {
    reply: isAny
      ? { en: 'Here are your trading plans.', zh: '已为您生成交易计划。' }
      : { en: 'There is nothing worth opening now.', zh: '暂无合适的开仓机会。' },
    card: { items: applyPlanScenario(exchange, items) },
  };
};
