import { useQueryClient } from '@tanstack/react-query';
import { useCoinLabel } from '@/data/assets/display';
import type { EarnProductDetail } from '@/data/earn';
import { titleWith } from '@/data/sending';
import type { DecimalInput } from '@/lib/decimal';
import { EARN_DECIMALS, remainingQuota, type SubscriptionProblem } from '@/lib/earn';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { useValueAtTap } from '@/ui-kit/LoadingOverlay/useValueAtTap';
import { RollingNumber } from '@/ui-kit/RollingNumber/RollingNumber';
import { TapTooltip } from '@/ui-kit/TapTooltip/TapTooltip';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { formatEarnAmount } from '@/views/earn';
import { AutoInvestCheckbox } from '../automatic/AutoInvestCheckbox';
import { addFunds } from './addFunds';
import type { SubscribeForm } from './useSubscribeForm';

const PROBLEMS: Readonly<Record<SubscriptionProblem, string>> = {
  lessThanMinPurchaseAmount: 'assets_subscribeLessThanMinPurchaseAmount',
  exceedMaxPurchaseAmount: 'assets_subscribeExceedMaxPurchaseAmount',
  exceedSpotAvailable: 'assets_subscribeExceedSpotAvailable',
};

interface AmountPartProps {
  readonly form: SubscribeForm;
  readonly product: EarnProductDetail;
}

/** Amount field with its limits, the available balance and the estimated earnings. */
export function AmountPart({ form, product }: AmountPartProps) {
  const t = useText();
  const client = useQueryClient();
  const { limits, available, problem, estimate, isOnSale } = form;
  const unit = useCoinLabel(product.coin);
  const [minText, maxText] = [
    `${formatEarnAmount(product.minPurchaseAmount)} ${unit}`,
    `${formatEarnAmount(product.maxPurchaseAmount)} ${unit}`,
  ];
  const limitOfProblem: Partial<Record<SubscriptionProblem, DecimalInput>> = {
    lessThanMinPurchaseAmount: limits?.minPurchaseAmount,
    exceedMaxPurchaseAmount: limits && remainingQuota(limits),
  };
  const limit = problem && limitOfProblem[problem];
  const error = useValueAtTap(
    problem && titleWith(t(PROBLEMS[problem]), limit ? `${formatEarnAmount(limit)} ${unit}` : null),
  );
  const explain = () =>
    showTip({
      title: t('assets_estimatedDailyEarnings'),
      message: t('assets_estimatedDailyEarningsContent'),
    });
  return (
    <section className="space-y-2">
      <div className="flex flex-wrap items-center gap-x-1.5">
        <h2 className="font-medium text-14">{t('assets_quantity')}</h2>
        <TapTooltip
          message={t('assets_positionTotalNotExceed', { least: minText, most: maxText })}
        />
        <span className="ms-auto">
          <AutoInvestCheckbox
            isFixed={product.productType === 'FIXED'}
            isOn={form.isAutomatic}
            onChange={form.setAutomatic}
          />
        </span>
      </div>
      <AmountField
        aria-label={t('assets_quantity')}
        placeholder={t('assets_minimumSubscribe', { amount: minText })}
        value={form.amount}
        onChange={form.setAmount}
        decimals={EARN_DECIMALS}
        unit={unit}
        disabled={!isOnSale}
        action={{ label: t('assets_max'), onClick: form.fillMax }}
        error={error ?? undefined}
      />
      <LabelledValue
        label={t('assets_spotAccount')}
        value={`${formatEarnAmount(available)} ${unit}`}
        trailing={
          <Button
            kind="tonal"
            size="extraSmall"
            fit="loose"
            label={t('assets_deposit')}
            onClick={() => addFunds(client, product.coin)}
          />
        }
      />
      <LabelledValue
        label={
          <DottedUnderlineText onClick={explain}>
            {t('assets_estimatedDailyEarnings')}
          </DottedUnderlineText>
        }
        valueClassName="text-rise"
        value={
          estimate && (
            <>
              <RollingNumber text={formatDecimal(estimate, EARN_DECIMALS)} /> {unit}
            </>
          )
        }
      />
    </section>
  );
}
