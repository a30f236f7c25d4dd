/*
 * Shows the results of the chosen days: total profit and loss side by side, then the net result,
 * day counts and rates in rows. Local helpers prepare the parts: `term` makes a label that opens
 * its explanation, while `gain`, `rate` and `count` turn a figure that may be null into masked
 * text.
 */
import { useAmountMask, useAmountsHidden } from '@/data/assets/display';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { gainColour, shortGainText } from '@/views/assets';
import type { ProfitChartData } from './profitQueries';

/**
 * Chart data can come without a summary. The page checks for that before rendering, so null is
 * excluded here.
 */
type Summary = NonNullable<ProfitChartData['summary']>;

/** Summary of all chosen days. */
export function ProfitSummary({ summary }: { readonly summary: Summary }) {
  const t = useText();
  const maskAmount = useAmountMask();
  const isHidden = useAmountsHidden();
  // The key of the explanation is derived from that of the label: `assets_winRate` opens the text
  // `assets_winRateTips`. A new term therefore needs both texts.
  const term = (key: string) => (
    <DottedUnderlineText onClick={() => showTip({ title: t(key), message: t(`${key}Tips`) })}>
      {t(key)}
    </DottedUnderlineText>
  );
  // The result is spread into `LabelledValue`, so its field names must match the props there. The
  // colour is dropped for hidden amounts because it depends on the gain.
  const gain = (value: string | null) => ({
    value: maskAmount(shortGainText(value, ' USDT')),
    valueClassName: isHidden ? '' : gainColour(value),
  });
  // The figure is already in percent and isn't multiplied: "62.5" becomes "62.50%".
  const rate = (value: string | null) =>
    maskAmount(value === null ? '--' : `${formatDecimal(value, 2, { mode: 'round' })}%`);
  // Zero days is a known result and gives "0"; only null gives "--".
  const count = (days: number | null) => maskAmount(days === null ? '--' : String(days));
  const { totalProfit, totalLoss } = summary;
  return (
    <section className="space-y-3 px-4 pt-6">
      <h2 className="font-bold text-16">{t('assets_pnlAnalysis')}</h2>
      <div className="grid grid-cols-2 gap-3 border-b border-dashed pb-3 text-12 text-secondary">
        {(
          [
            ['assets_totalProfit', totalProfit],
            ['assets_totalLoss', totalLoss],
          ] as const
        ).map(([key, value]) => (
          <div key={key} className="space-y-1 last:text-end">
            {term(key)}
            <p className={`font-bold text-18 tabular-nums ${gain(value).valueClassName}`}>
              <bdi>{gain(value).value}</bdi>
            </p>
          </div>
        ))}
      </div>
      <LabelledValue label={term('assets_netPnl')} {...gain(summary.netProfitLoss)} />
      <LabelledValue label={term('assets_profitDays')} value={count(summary.profitDays)} />
      <LabelledValue label={term('assets_lossDays')} value={count(summary.lossDays)} />
      <LabelledValue label={term('assets_winRate')} value={rate(summary.winRate)} />
      <LabelledValue label={term('assets_lossRate')} value={rate(summary.lossRate)} />
    </section>
  );
}
