/*
 * Shows a tip with two tabs for the price basis, and below them a description of the selected one.
 * A tab writes straight to the shared setting and `usePnlPriceBasis` reads it back, so the
 * component has no state of its own and there is nothing to confirm.
 */
import { type PnlPriceBasis, setPnlPriceBasis, usePnlPriceBasis } from '@/data/futures/account';
import { l10nTranslate, useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/**
 * Text keys for each basis: `price` heads the description, `short` is inserted into its sentence
 * as `type`. The `Record` type makes a missing basis a compile error.
 */
const PRICES: Readonly<Record<PnlPriceBasis, { readonly price: string; readonly short: string }>> =
  {
    latest: { price: 'trade_latestPrice', short: 'trade_latest' },
    mark: { price: 'trade_markPrice', short: 'trade_mark' },
  };

/**
 * Lets the user choose the price with which unrealised profits are calculated. The choice applies
 * to all positions immediately.
 */
export const choosePriceBasis = () =>
  showTip({ title: l10nTranslate('trade_unrealPnlCalcWay'), message: <PriceBases /> });

/**
 * A component of its own, because the hooks let it render again when the basis changes while the
 * tip stays open.
 */
function PriceBases() {
  const t = useText();
  const basis = usePnlPriceBasis();
  const { price, short } = PRICES[basis];
  return (
    <div className="flex flex-col gap-4">
      <TabRow<PnlPriceBasis>
        kind="segmented"
        size="small"
        className=""
        tabs={[
          { value: 'latest', label: t('trade_latestPrice') },
          { value: 'mark', label: t('trade_markPrice') },
        ]}
        value={basis}
        onChange={setPnlPriceBasis}
      />
      <p className="text-12">
        <span className="text-secondary">{t(price)}: </span>
        <span className="text-primary">
          {t('trade_positionUnrealPnlPriceDesc', { type: t(short) })}
        </span>
      </p>
      <Divider />
      <p className="text-12 text-tertiary">{t('trade_positionUnrealPnlPriceTips')}</p>
    </div>
  );
}
