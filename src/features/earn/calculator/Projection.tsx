/*
 * Shows what the selected product would earn, with the options that go with its type and a row of
 * periods to choose from. The calculator supplies the earnings per period, and `periodIndex` links
 * the large figure, the chart and the highlighted chip. Flexible and fixed products differ in
 * their checkboxes and in the unit of the periods.
 */
import { coinLabel } from '@/data/assets/display';
import { EARN_DECIMALS } from '@/lib/earn';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { Chip } from '@/ui-kit/Chip/Chip';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { SlopeChart } from '@/ui-kit/SlopeChart/SlopeChart';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import type { Calculator } from './useCalculator';

/**
 * Converts the periods of flexible products, which are given in days, to years: 1095 days become
 * 3.
 */
const DAYS_PER_YEAR = 365;

/** Estimated earnings of the selected product, by period. */
export function Projection({ calculator }: { readonly calculator: Calculator }) {
  const t = useText();
  const { type, product, periods, periodIndex } = calculator;
  // Undefined if `periods` is empty, as it is without a product or without a known annual rate.
  // The figure then reads "--".
  const earnings = periods[periodIndex]?.earnings;
  // A flexible period is written in years and a fixed one in days, so 30 days stay 30 with the
  // unit appended.
  const periodText = (days: number) =>
    type === 'FLEXIBLE'
      ? t('assets_unitYear', { years: days / DAYS_PER_YEAR })
      : `${days}${t('assets_unitDay')}`;
  // The auto-compound box is permanently checked and disabled, so it only informs. Switching
  // auto-reinvest also moves the selected period, to index 1 when turned on and 0 when turned off,
  // and without it `choosePeriod` answers a tap on a later period with a hint instead of selecting
  // it.
  return (
    <TitledSection title={t('assets_estimatedEarnings')}>
      <ShrinkText min={12} className="font-bold text-24 text-rise tabular-nums">
        <bdi>
          {earnings ? `+${formatDecimal(earnings, EARN_DECIMALS)}` : '--'}{' '}
          {coinLabel(product?.coin ?? '')}
        </bdi>
      </ShrinkText>
      <div className="flex flex-wrap gap-x-5">
        {type === 'FLEXIBLE' ? (
          <>
            <CheckRow checked disabled onChange={() => {}}>
              {t('assets_autoCompound')}
            </CheckRow>
            <CheckRow checked={calculator.autoSubscribes} onChange={calculator.setAutoSubscribes}>
              {t('assets_autoSubscribe')}
            </CheckRow>
          </>
        ) : (
          <CheckRow checked={calculator.reinvests} onChange={calculator.switchReinvesting}>
            {t('assets_autoReinvest')}
          </CheckRow>
        )}
      </div>
      <SlopeChart count={periods.length} selected={periodIndex} className="mt-2 h-40 text-accent" />
      <div className="mt-3 flex gap-1.5">
        {periods.map(({ days }, index) => (
          <Chip
            key={days}
            label={periodText(days)}
            selected={index === periodIndex}
            onClick={() => calculator.choosePeriod(index)}
            className="min-w-0 flex-1 px-1!"
          />
        ))}
      </div>
      <p className="pt-4 text-center text-12 text-tertiary">{t('assets_calcDisclaimer')}</p>
    </TitledSection>
  );
}
