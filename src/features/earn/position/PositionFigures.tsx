/*
 * Shows the figures of one earn position as a column of labelled values, with the total amount on
 * top. Amounts go through the mask from the display settings before they are shown, while the
 * rate, dates and state are shown as they are. Rows for the release time and for reinvestment
 * appear only if the position has them.
 */
import { coinLabel, useAmountMask, useAmountsHidden } from '@/data/assets/display';
import type { EarnPosition } from '@/data/earn';
import { formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { SplitAmount } from '@/views/assets';
import { formatEarnAmount } from '@/views/earn';
import { formatEarnRate } from '../products/formatEarnRate';

/**
 * Text keys by position status. A status added to the data type needs an entry here, as the state
 * row looks its key up without a fallback.
 */
const STATES = {
  HOLDING: 'assets_positionCalculationInProgress',
  REDEEMED: 'assets_positionRedeemed',
};

export function PositionFigures({ position }: { readonly position: EarnPosition }) {
  const t = useText();
  const maskAmount = useAmountMask();
  const isHidden = useAmountsHidden();
  // The total is labelled with `symbol` but income with `settleSymbol`, so the two coins can
  // differ and must not be swapped.
  const { symbol, settleSymbol, status, principalReleaseTime } = position;
  // Amount and coin are joined first and masked as one text, so the mask decides about both.
  const formatIncome = (amount: string | null) =>
    maskAmount(`${formatEarnAmount(amount)} ${coinLabel(settleSymbol)}`);
  // Dropped while amounts are hidden, so that a masked figure isn't coloured like a gain.
  const colour = isHidden ? '' : 'text-rise';
  return (
    <section className="space-y-3 border-b px-4 pt-3 pb-5">
      <div className="space-y-1 pb-2">
        <p className="flex">
          <SplitAmount text={maskAmount(formatEarnAmount(position.totalAmount))} />
        </p>
        <p className="text-12 text-secondary">
          {t('assets_positionDetailTotalAmount')} ({coinLabel(symbol)})
        </p>
      </div>
      <LabelledValue label={t('assets_productName')} value={position.productName} wraps />
      <LabelledValue
        label={t('assets_accumulatedEarnings')}
        value={formatIncome(position.cumulativeIncome)}
        valueClassName={colour}
      />
      <LabelledValue
        label={t('assets_yesterdayEarnings')}
        value={formatIncome(position.yesterdayIncome)}
      />
      <LabelledValue
        label={t('assets_expectedAnnualizedReturn')}
        value={formatEarnRate(position.annualRate)}
      />
      {principalReleaseTime && (
        <LabelledValue
          label={t('assets_subscribeEarningsPaymentDate')}
          value={formatDate(principalReleaseTime, 'yyyy-MM-dd HH:mm')}
        />
      )}
      {position.autoReinvest && (
        <LabelledValue label={t('assets_autoReinvest')} value={t('earn_reinvests')} />
      )}
      <LabelledValue
        // The text starts in lower case, as it is also used within a sentence.
        label={<span className="inline-block first-letter:uppercase">{t('assets_state')}</span>}
        value={status && t(STATES[status])}
      />
    </section>
  );
}
