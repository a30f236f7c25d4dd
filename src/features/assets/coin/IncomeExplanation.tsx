/*
 * Renders a fixed explanation from a table of text keys, grouped into blocks of lines. Each line
 * pairs its key with a tone, which selects the colour.
 */
import { useText } from '@/texts';

type Tone = 'strong' | 'plain' | 'warning';

/**
 * The `Record` type makes the compiler demand a colour for each tone that is added.
 */
const COLOURS: Readonly<Record<Tone, string>> = {
  strong: 'text-primary',
  plain: 'text-secondary',
  warning: 'text-warning',
};

/**
 * The first key of a block also serves as the React key of that block, so no two blocks may start
 * with the same one. Within a block keys must differ too, but separate blocks may share a line, as
 * the first and last do.
 */
const PARAGRAPHS: readonly (readonly (readonly [key: string, tone: Tone])[])[] = [
  [
    ['assets_spotDetailsAnalyticsAlertContent1', 'plain'],
    ['assets_spotDetailsAnalyticsAlertContent2', 'strong'],
    ['assets_spotDetailsAnalyticsAlertContent3', 'plain'],
    ['assets_spotDetailsAnalyticsIncomeRateContent', 'strong'],
    ['assets_spotDetailsAnalyticsAlertContent5', 'plain'],
    ['assets_spotDetailsAnalyticsAlertContent6', 'warning'],
  ],
  [
    ['assets_spotDetailsAnalyticsAvgCost', 'strong'],
    ['assets_spotDetailsAnalyticsCostContent1', 'plain'],
    ['assets_spotDetailsAnalyticsCostContent2', 'plain'],
    ['assets_spotDetailsAnalyticsCostContent3', 'strong'],
  ],
  [
    ['assets_spotDetailsAnalyticsIncomeAmountTitle', 'strong'],
    ['assets_spotDetailsAnalyticsIncomeAmountContent', 'plain'],
  ],
  [
    ['assets_spotDetailsAnalyticsIncomeRate', 'strong'],
    ['assets_spotDetailsAnalyticsIncomeRateContent', 'plain'],
  ],
];

/** Explains how cost and profit are calculated. */
export function IncomeExplanation() {
  const t = useText();
  return (
    <div className="space-y-4 text-14">
      {PARAGRAPHS.map((lines) => (
        <div key={lines[0]?.[0]} className="space-y-1">
          {lines.map(([key, tone]) => (
            <p key={key} className={COLOURS[tone]}>
              {t(key)}
            </p>
          ))}
        </div>
      ))}
    </div>
  );
}
