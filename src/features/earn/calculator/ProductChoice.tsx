/*
 * Lists the products of the chosen type as a strip of buttons, each with coin, label and annual
 * rate. A tap stores the product's id through `calculator`, which then works out the selected
 * product again and with it the earnings shown elsewhere.
 */
import { coinLabel } from '@/data/assets/display';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { ChoiceStrip } from '../products/ChoiceStrip';
import { formatEarnRate } from '../products/formatEarnRate';
import { ProductLabel } from '../products/ProductLabel';
import type { Calculator } from './useCalculator';

export function ProductChoice({ calculator }: { readonly calculator: Calculator }) {
  const t = useText();
  // `product` is the selection that is in effect, not necessarily one that the user made. If the
  // stored id isn't among the products of this type, the calculator falls back to a USDT product
  // and then to the first one, so a button is highlighted even before the first tap.
  const { productsOfType, product, chooseProduct } = calculator;
  // With no products of this type, the message appears and the strip stays empty. `product` is
  // undefined in that case, hence the optional access to its id.
  return (
    <TitledSection title={t('assets_recommendedProducts')}>
      {productsOfType.length === 0 && (
        <EmptyState
          text={
            <>
              <span className="block font-medium text-14 text-primary">
                {t('assets_earnNoProductTitle')}
              </span>
              {t('assets_earnNoProductDesc')}
            </>
          }
        />
      )}
      <ChoiceStrip selectedId={product?.id}>
        {productsOfType.map(({ id, coin, icon, label, annualRate }) => (
          <ChoiceButton
            key={id}
            selected={id === product?.id}
            onClick={() => chooseProduct(id)}
            className="w-32 shrink-0 space-y-1 rounded-xl border p-3 text-start"
          >
            <span className="flex items-center gap-1.5 text-12">
              <CoinIcon coin={coin} source={icon} size={16} />
              <span className="truncate">{coinLabel(coin)}</span>
              <ProductLabel source={label} />
            </span>
            <bdi className="block font-bold text-16 tabular-nums">
              {formatEarnRate(annualRate, 2)}
            </bdi>
            <span className="block text-11 opacity-70">{t('assets_expectedAnnualizedReturn')}</span>
          </ChoiceButton>
        ))}
      </ChoiceStrip>
    </TitledSection>
  );
}
