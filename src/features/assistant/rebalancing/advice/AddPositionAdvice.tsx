/*
 * Explains a step that adds to a position, with the planned order's figures and the position's
 * risk afterwards. The order's figures come from `step.addition`, while the risk and symbol come
 * from the position. Nothing is rendered if the step has no addition.
 */
import { useSymbol } from '@/data/markets';
import type { NullableDecimal } from '@/lib/futures';
import { useText } from '@/texts';
import { advisedPriceText } from '../../toAdvisedContract';
import { riskDisplayOf } from '../riskDisplay';
import { AdviceFrame, type AdviceProps, percentText, ratioText } from './AdviceFrame';

export function AddPositionAdvice({ position, step }: AdviceProps) {
  const t = useText();
  const { symbol, riskAfter } = position;
  const contract = useSymbol('future', symbol);
  // Must stay below the hooks, because React needs the same hooks to run on each render, with or
  // without an addition.
  if (!step.addition) return null;
  const { weight, price, stopLoss, takeProfit, rValue } = step.addition;
  // A missing figure stays null rather than becoming a lone currency name. If the contract isn't
  // known, the price appears without a currency.
  const priceText = (figure: NullableDecimal) =>
    figure && `${advisedPriceText(figure, contract)} ${contract?.quote ?? ''}`;
  const risk = riskDisplayOf(riskAfter);
  return (
    <AdviceFrame
      title={t('ai_aiRebalanceSectionAdd')}
      rows={[
        { label: t('ai_aiSuggestedPositionLabel'), value: percentText(weight) },
        { label: t('ai_aiRebalanceAddEntryLabel'), value: priceText(price) },
        {
          label: t('ai_aiRebalanceStopLossPriceLabel'),
          value: priceText(stopLoss),
          colour: 'text-danger',
        },
        {
          label: t('ai_aiRebalanceFirstStopLossPriceLabel'),
          value: priceText(takeProfit),
          colour: 'text-success',
        },
        { label: t('ai_aiRValueLabel'), value: ratioText(rValue), colour: 'text-success' },
        { label: t('ai_aiRebalanceNewRiskLevel'), value: risk.text, colour: risk.colour },
      ]}
    >
      <p>
        <b className="text-danger">{symbol}</b> {step.description}
      </p>
    </AdviceFrame>
  );
}
