import { useQuery } from '@tanstack/react-query';
import { Info } from 'lucide-react';
import { activeBonusQuery } from '@/data/futures/orders';
import {
  bonusUsesQuery,
  contractOfUse,
  couponUsesQuery,
  type TrialFundUse,
  trialFundUseTextKey,
} from '@/data/futures/records';
import { useLivePagedList } from '@/data/paging';
import { formatSlashedDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { activityPageUrl, push } from '@/navigation';
import { RichText, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { TrialFundCard } from '@/views/futures';
import { RecordList } from '@/views/records';

/** Records of what the bonus has paid for, and of when it was reclaimed or has expired. */
export const BonusUses = () => (
  <RecordList
    {...useLivePagedList(bonusUsesQuery)}
    empty={<NoUses />}
    renderItem={(use) => <BonusUseCard use={use} />}
  />
);

/** Records of the fees that coupons have paid. */
export const CouponUses = () => (
  <RecordList
    {...useLivePagedList(couponUsesQuery)}
    renderItem={(use) => <TrialFundCard use={use} />}
  />
);

const AMOUNT_DECIMALS = 6;

function BonusUseCard({ use }: { readonly use: TrialFundUse }) {
  const t = useText();
  const { symbol, coin } = contractOfUse(use);
  const label = trialFundUseTextKey(use);
  const amount = (value: string | null, trimZeros = false) =>
    value &&
    `${formatDecimal(value, trimZeros ? undefined : AMOUNT_DECIMALS, { trimZeros })} ${coin}`;
  const totalAmount = amount(use.amountTotal, true);
  return (
    <Card className="p-3">
      <h3 className="pb-1 font-medium text-14">
        <RichText
          of="growth_couponWorth"
          values={{ value: <bdi>{totalAmount ?? '--'}</bdi>, kind: t('trade_trialFunds') }}
        />
      </h3>
      <LabelledValue size="small" label={t('trade_couponAmount')} value={totalAmount} />
      <LabelledValue size="small" label={t('trade_couponId')} value={use.couponId} />
      <LabelledValue
        size="small"
        label={t('trade_time')}
        value={formatSlashedDate(use.createdAt)}
      />
      <LabelledValue
        size="small"
        label={t('trade_trialDeductType')}
        value={label && t(label)}
        valueClassName="text-warning"
      />
      <LabelledValue
        size="small"
        label={t('trade_trialContract')}
        value={symbol && `${symbol} ${t('trade_perpetual')}`}
      />
      <LabelledValue
        size="small"
        label={t('trade_futuresBonusDeductedAmount')}
        value={amount(use.amountDeducted)}
      />
      <LabelledValue
        size="small"
        label={t('trade_futuresBonusRemainingAmount')}
        value={amount(use.bonusRemaining)}
      />
    </Card>
  );
}

/** The user may have a bonus that hasn't been used yet. */
const NoUses = () =>
  useQuery(activeBonusQuery).data === null ? <NoBonus /> : <EmptyState className="py-16" />;

/** Invites the user to get a bonus, and explains what it is for. */
function NoBonus() {
  const t = useText();
  const explain = () =>
    showTip({
      title: t('trade_trialFunds'),
      message: `${t('trade_trialBonusDialogDesc1')}\n\n${t('trade_trialBonusDialogDesc2')}`,
    });
  return (
    <div className="flex flex-col items-center px-4 pt-10 text-center">
      <EmptyState compact text="" />
      <h3 className="mt-3 flex items-center gap-1 font-bold text-14">
        {t('trade_trialEmptyTitle')}
        <IconButton
          icon={Info}
          size="small"
          label={t('trade_trialFunds')}
          onClick={explain}
          className="text-tertiary"
        />
      </h3>
      <p className="mt-2 text-12 text-secondary">{t('trade_trialEmptyDesc1')}</p>
      <p className="mt-1 text-12 text-secondary">{t('trade_trialEmptyDesc2')}</p>
      <div className="mt-5">
        <Button
          size="medium"
          fit="loose"
          label={t('trade_trialEmptyClaimNow')}
          onClick={() => push('/goWebView', { url: activityPageUrl('benefits') })}
        />
      </div>
    </div>
  );
}
