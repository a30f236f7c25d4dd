/*
 * Shows the profit, profit rate, average cost and current price that the exchange reports for a
 * coin. All four come from one query, and each reads "--" until it has a value. A button below
 * opens a sheet that explains the calculation.
 */
import { useQuery } from '@tanstack/react-query';
import { useAmountMask, useAmountsHidden, useDollarPair } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatAmountWithScale, formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { gainColour } from '@/views/assets';
import { coinQueries } from './coinQueries';
import { IncomeExplanation } from './IncomeExplanation';

/** Average cost of a coin, and the profit at its current price. */
export function IncomeBox({ coin }: { readonly coin: string }) {
  const t = useText();
  const maskAmount = useAmountMask();
  const { data: income } = useQuery(coinQueries.income(coin));
  // Prices use the precision of the coin's dollar pair, or 2 decimals if there is none.
  const decimals = useDollarPair(coin)?.pricePrecision ?? 2;
  // The value is text, so "0" counts as present and is formatted; only null, undefined and empty
  // text become "--".
  const money = (value: string | null | undefined) =>
    value ? formatAmountWithScale(value, decimals) : '--';
  // A fraction, not a percentage: "0.1234" is shown as 12.34%.
  const rate = income?.incomeRate;
  const percent = rate ? `${formatDecimal(toDecimalOrZero(rate).times(100), 2)}%` : '--';
  // Left out while amounts are hidden, as it would reveal a gain or loss.
  const colour = useAmountsHidden() ? '' : gainColour(income?.incomeAmount);
  const explain = () =>
    openSheet({ title: t('assets_dwDescribe'), content: () => <IncomeExplanation /> });
  // The current price is the one value shown unmasked, since it says nothing about what the user
  // holds.
  return (
    <section className="space-y-3 border-t px-4 py-4">
      <h2 className="font-bold text-16">{t('assets_spotDetailsAnalyticsTitle')}</h2>
      <LabelledValue
        label={t('assets_spotDetailsAnalyticsIncomeAmount')}
        value={maskAmount(money(income?.incomeAmount))}
        valueClassName={colour}
      />
      <LabelledValue
        label={t('assets_spotDetailsAnalyticsIncomeRate')}
        value={maskAmount(percent)}
        valueClassName={colour}
      />
      <LabelledValue
        label={t('assets_spotDetailsAnalyticsAvgCost')}
        value={maskAmount(money(income?.avgCost))}
      />
      <LabelledValue
        label={t('assets_spotDetailsAnalyticsCurrentPrice')}
        value={money(income?.curPrice)}
      />
      <p className="text-12 text-tertiary">
        {t('assets_spotDetailsAnalyticsTips')}{' '}
        <button
          type="button"
          onClick={explain}
          className="pressable touch-target rounded-xs text-accent"
        >
          {t('assets_spotDetailsAnalyticsViewAction')}
        </button>
      </p>
    </section>
  );
}
