/*
 * Renders one earn position as a card: name and total amount on top, then rate and cumulative
 * income, then optional rows for auto-reinvest and the release date. Amounts are formatted first
 * and masked last, so the user's setting for hidden amounts covers the finished text. A tap leads
 * to the detail page of the position.
 */
import { coinLabel, useAmountMask, useAmountsHidden } from '@/data/assets/display';
import type { EarnPosition } from '@/data/earn';
import { formatDate } from '@/lib/dates';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { formatEarnAmount } from '@/views/earn';
import { formatEarnRate } from '../products/formatEarnRate';

export function PositionCard({ position }: { readonly position: EarnPosition }) {
  const t = useText();
  // Applied to the whole income string, coin label included, and not to the number alone. The rate
  // isn't passed through it and stays readable while amounts are hidden.
  const maskAmount = useAmountMask();
  // Needed besides the mask because the income also loses its `text-rise` colour while amounts are
  // hidden.
  const isHidden = useAmountsHidden();
  // `symbol` picks the icon, whereas the income is labelled with `settleSymbol`; the two can
  // differ, so don't swap them. A falsy `principalReleaseTime` leaves out the date row.
  const { positionId, productName, symbol, settleSymbol, icon, principalReleaseTime } = position;
  // Without a `positionId` the card gets no click handler, since the detail page couldn't be told
  // what to show. The `bdi` elements keep rates, amounts and dates in order within right-to-left
  // text.
  return (
    <Card
      onClick={positionId ? () => push('/earnPositionDetailScreen', { positionId }) : undefined}
      className="flex items-start gap-3 p-3"
    >
      <CoinIcon coin={symbol} source={icon} size={32} />
      <span className="min-w-0 flex-1 space-y-1.5 text-12 text-secondary tabular-nums">
        <span className="flex items-baseline justify-between gap-3 font-bold text-14 text-primary">
          <span className="wrap-anywhere min-w-0">{productName}</span>
          <ShrinkText min={10}>{maskAmount(formatEarnAmount(position.totalAmount))}</ShrinkText>
        </span>
        <span className="flex justify-between gap-3">
          <span>{t('assets_expectAPR')}</span>
          <span>{t('assets_totalEarnings')}</span>
        </span>
        <span className="flex justify-between gap-3 text-primary">
          <bdi className="shrink-0">{formatEarnRate(position.annualRate)}</bdi>
          <ShrinkText min={9} className={isHidden ? '' : 'text-rise'}>
            <bdi>
              {maskAmount(
                `${formatEarnAmount(position.cumulativeIncome)} ${coinLabel(settleSymbol)}`,
              )}
            </bdi>
          </ShrinkText>
        </span>
        {position.autoReinvest && (
          <span className="flex justify-between gap-3">
            <span>{t('assets_autoReinvest')}</span>
            <span>{t('earn_reinvests')}</span>
          </span>
        )}
        {principalReleaseTime && (
          <span className="flex justify-between gap-3">
            <span>{t('assets_subscribeEarningsPaymentDate')}</span>
            <bdi>{formatDate(principalReleaseTime, 'yyyy-MM-dd HH:mm')}</bdi>
          </span>
        )}
      </span>
    </Card>
  );
}
