/*
 * Explains a step that sets a stop loss, showing its price and how far it lies from the position's
 * current price. The price is formatted for the contract, whereas the distance is calculated from
 * the unformatted figures.
 */
import { useSymbol } from '@/data/markets';
import { whenKnown } from '@/lib/futures';
import { RichText, useText } from '@/texts';
import { advisedPriceText } from '../../toAdvisedContract';
import { AdviceFrame, type AdviceProps, percentText } from './AdviceFrame';

export function StopLossAdvice({ position, step }: AdviceProps) {
  const t = useText();
  const { symbol, currentPrice } = position;
  const stopLossPrice = advisedPriceText(step.stopLoss, useSymbol('future', symbol));
  // Distance in percent of the current price: a stop at 95 with a price of 100 gives (100 − 95) ×
  // 100 / 100 = 5. The sign is kept, so a stop above the current price gives a negative
  // percentage.
  const distance = whenKnown({ stop: step.stopLoss, currentPrice }, (values) =>
    values.currentPrice.minus(values.stop).times(100).div(values.currentPrice),
  );
  return (
    <AdviceFrame
      title={t('ai_aiRebalanceSectionStopLoss')}
      rows={[
        { label: t('ai_aiRebalanceStopLossPriceLabel'), value: stopLossPrice },
        { label: t('ai_aiDistanceToMarkPriceLabel'), value: percentText(distance) },
      ]}
    >
      <p>
        <RichText
          of="ai_aiRebalanceSectionSetStopLossTips"
          values={{ symbol: <b className="text-danger">{symbol}</b> }}
        />
      </p>
      <p>{t('ai_aiRebalanceSectionSetStopLossTipsValue', { stopLossPrice })}</p>
    </AdviceFrame>
  );
}
