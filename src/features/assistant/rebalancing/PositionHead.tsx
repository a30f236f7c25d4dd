import { useSymbol } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { PositionTagRow } from '@/views/futures';
import type { AdvisedPosition } from './RebalancingPlan';

const MONEY_DECIMALS = 2;

/** Shows a position with its value and profit at the time of the advice. */
export function PositionHead({ position }: { readonly position: AdvisedPosition }) {
  const { symbol, value, profit, side, marginMode, splitMode, leverage } = position;
  const { valueText, profitText } = position;
  const quote = useSymbol('future', symbol)?.quote ?? '';
  const profitColour = profit?.lt(0) ? 'text-danger' : 'text-success';
  return (
    <div className="space-y-1">
      <div className="flex justify-between gap-3 font-semibold text-14">
        <span className="min-w-0 truncate">{symbol || '--'}</span>
        <bdi className="whitespace-nowrap tabular-nums">
          {valueText ||
            (value ? `${formatDecimal(value, MONEY_DECIMALS, { mode: 'round' })} ${quote}` : '--')}
        </bdi>
      </div>
      <div className="flex items-center justify-between gap-3">
        <PositionTagRow
          {...(side && { buys: side === 'long' })}
          marginMode={marginMode}
          splitMode={splitMode}
          leverage={leverage}
        />
        <bdi className={`whitespace-nowrap text-12 tabular-nums ${profit ? profitColour : ''}`}>
          {profitText || (profit ? `${formatDecimal(profit, MONEY_DECIMALS)} ${quote}` : '--')}
        </bdi>
      </div>
    </div>
  );
}
