import { riskPercent } from '@/lib/assistant';
import type { ServerText } from '../../../http/inLanguage';
import { unrealisedProfitOf } from '../../futures/account/money';
import { lastPriceOf, multiplierOf } from '../../futures/contracts';
import { type FuturesAccount, futuresAccountOf } from '../../futures/FuturesAccount';
import { positionSettingCodes } from '../../futures/orders/orderRecord';
import { marginRatioOf } from '../../futures/positions/risk';
import { contractId } from '../../markets/futuresInfo';
import type { Adviser } from '../Adviser';
import { type AdvisedPosition, accountAfter, advisePositions } from './steps';
import { weaknessesOf, weightIn } from './weaknesses';

type Translate = (text: ServerText) => string;

function positionAdvice(
  futuresAccount: FuturesAccount,
  plannedAccount: FuturesAccount,
  advised: AdvisedPosition,
  translate: Translate,
) {
  const { position, after, steps } = advised;
  const { contract, contracts, leverage, id, side } = position;
  const lastPrice = lastPriceOf(contract, futuresAccount.now());
  const risks = {
    before: riskPercent(marginRatioOf(futuresAccount, position)),
    after: riskPercent(marginRatioOf(plannedAccount, after)),
  };
  return {
    symbol: contract.symbol,
    positionId: id,
    contractId: contractId(contract),
    side: side === 'long' ? 'BUY' : 'SELL',
    leverage,
    ...positionSettingCodes(position),
    position_value: contracts
      .times(multiplierOf(contract))
      .times(lastPrice)
      .toDecimalPlaces(2)
      .toNumber(),
    current_price: lastPrice.toNumber(),
    unRealizedAmount: unrealisedProfitOf(futuresAccount, position).toDecimalPlaces(4).toNumber(),
    concentration_pct: weightIn(futuresAccount, position).toDecimalPlaces(4).toNumber(),
    has_stop_loss: !weaknessesOf(futuresAccount, position).isUnprotected,
    risk_before: risks.before,
    risk_after: risks.after,
    risk_change: `${risks.before}% → ${risks.after}%`,
    steps: steps.map(({ advice, description }, index) => ({
      step_no: index + 1,
      symbol: contract.symbol,
      description: translate(description),
      ...advice,
    })),
  };
}

/** Recommends steps that make risky positions safer, or add to safe ones that make a profit. */
export const adviseRebalancing: Adviser = ({ exchange, account, translate }) => {
  const futuresAccount = futuresAccountOf(exchange, account);
  const advisedPositions = advisePositions(futuresAccount);
  const plannedAccount = accountAfter(futuresAccount, advisedPositions);
  const positions = advisedPositions.map((advised) =>
    positionAdvice(futuresAccount, plannedAccount, advised, translate),
  );
  return {
    reply: positions.some(({ steps }) => steps.length > 0)
      ? { en: 'This would make your account safer.', zh: '已为您生成再平衡方案。' }
      : { en: 'Your positions are within a safe range.', zh: '当前仓位处于安全范围。' },
    card: { positions },
  };
};
