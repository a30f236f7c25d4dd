import type { AssetCheck } from '@/data/copying/leading';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { ProgressBar } from '@/ui-kit/Progress/ProgressBar';
import { Tag } from '@/ui-kit/Tag/Tag';

/**
 * Returns whether the user has enough assets to become a lead trader; undefined until they are
 * loaded.
 */
export const hasEnoughAssets = (check: AssetCheck | undefined): boolean | undefined =>
  check && new Decimal(check.totalBalanceUsdt).gte(check.minBalance);

function progressOf({ totalBalanceUsdt, minBalance }: AssetCheck): number {
  const minimum = new Decimal(minBalance);
  return minimum.isZero() ? 1 : new Decimal(totalBalanceUsdt).div(minimum).toNumber();
}

/** Compares the user's total assets with the minimum for lead traders. */
export function AssetRequirement({ check }: { readonly check?: AssetCheck }) {
  const t = useText();
  const isMet = hasEnoughAssets(check);
  const usdt = (amount: string | undefined) =>
    `${amount === undefined ? '--' : formatDecimal(amount, 2)} USDT`;
  return (
    <section className="space-y-3">
      <h3 className="font-bold text-14">
        <span className="text-accent">*</span> {t('trade_assetReq')}
      </h3>
      <LabelledValue
        size="large"
        label={t('trade_totalAssets')}
        value={usdt(check?.totalBalanceUsdt)}
        trailing={
          isMet !== undefined && (
            <Tag tone={isMet ? 'rise' : 'fall'}>{t(isMet ? 'trade_met' : 'trade_notMet')}</Tag>
          )
        }
      />
      <LabelledValue size="large" label={t('trade_metReq')} value={usdt(check?.minBalance)} />
      <ProgressBar label={t('trade_assetReq')} value={check ? progressOf(check) : 0} />
    </section>
  );
}
