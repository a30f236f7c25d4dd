import type { AssetCheck } from '@/data/copying/leading';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { ProgressBar } from '@/ui-kit/Progress/ProgressBar';
import { Tag } from '@/ui-kit/Tag/Tag';

/** Undefined until the exchange has told. */
export const isRich = (check: AssetCheck | undefined): boolean | undefined =>
  check && new Decimal(check.totalBalanceUsdt).gte(check.minBalance);

function reached({ totalBalanceUsdt, minBalance }: AssetCheck): number {
  const least = new Decimal(minBalance);
  return least.isZero() ? 1 : new Decimal(totalBalanceUsdt).div(least).toNumber();
}

/** What the user has, beside what a lead trader has to have. */
export function AssetRequirement({ check }: { readonly check?: AssetCheck }) {
  const t = useText();
  const isMet = isRich(check);
  const usdt = (amount: string | undefined) =>
    `${amount === undefined ? '--' : formatDecimal(amount, 2)} USDT`;
  return (
    <section className="space-y-3">
      <h3 className="font-bold text-14">
        <span className="text-accent">*</span> {t('trade_assetReq')}
      </h3>
      <LabelFigure
        size="large"
        label={t('trade_totalAssets')}
        value={usdt(check?.totalBalanceUsdt)}
        trailing={
          isMet !== undefined && (
            <Tag tone={isMet ? 'rise' : 'fall'}>{t(isMet ? 'trade_met' : 'trade_notMet')}</Tag>
          )
        }
      />
      <LabelFigure size="large" label={t('trade_metReq')} value={usdt(check?.minBalance)} />
      <ProgressBar label={t('trade_assetReq')} value={check ? reached(check) : 0} />
    </section>
  );
}
