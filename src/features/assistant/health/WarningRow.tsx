/*
 * Shows one endangered position as a list item: its symbol, the distance to liquidation in
 * percent, and the current and liquidation prices. The contract found for the symbol is used to
 * write both prices.
 */
import { useSymbol } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { advisedPriceText } from '../toAdvisedContract';
import type { LiquidationWarning } from './HealthReport';

/** Shows a position that is close to its liquidation. */
export function WarningRow({ warning }: { readonly warning: LiquidationWarning }) {
  const t = useText();
  // The text is renamed because `warning` is already the name of the prop.
  const { symbol, currentPrice, liquidationPrice, distance, warning: text } = warning;
  // Upper case is used only for this lookup; the heading keeps the symbol as received.
  const contract = useSymbol('future', symbol.toUpperCase());
  // A null distance puts `--` into the translated label.
  const percent = distance ? formatDecimal(distance, 1, { mode: 'round' }) : '--';
  return (
    <li>
      <div className="flex justify-between gap-2 text-14">
        <b>{symbol || '--'}</b>
        <span className="text-danger">
          {t('ai_aiAccountScanDistancePercentLabel', { percent })}
        </span>
      </div>
      <LabelledValue
        label={t('ai_aiAccountScanCurrentPriceLabel')}
        value={advisedPriceText(currentPrice, contract)}
      />
      <LabelledValue
        label={t('ai_aiAccountScanLiquidationPriceLabel')}
        value={advisedPriceText(liquidationPrice, contract)}
        valueClassName="text-danger"
      />
      {text && <p className="font-medium text-14 text-danger">{text}</p>}
    </li>
  );
}
