import { useQuery } from '@tanstack/react-query';
import { earnQueries } from '@/data/earn';
import { useCoin } from '@/data/markets';
import { dispatchDeepLink, type ScreenProps } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { HtmlText } from '@/ui-kit/HtmlText/HtmlText';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';

/** Rules of a product. Users subscribe to it in `SubscribeScreen`. */
export function ProductScreen({ productId }: ScreenProps<'/earnPositionProductDetailScreen'>) {
  const t = useText();
  const product = useQuery(earnQueries.product(productId));
  const icon = useCoin(product.data?.coin ?? '')?.icon;
  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_productDetail')} />}
      onRefresh={useReloadVisibleData()}
    >
      <LoadState of={product}>
        {({ coin, productName, details }) => (
          <div className="space-y-5 py-4">
            <h2 className="flex items-center gap-2 font-bold text-16">
              <CoinIcon coin={coin} source={icon} size={20} />
              {productName}
            </h2>
            <TitledSection title={t('assets_productRules')}>
              <HtmlText html={details} onLink={dispatchDeepLink} className="text-14" />
            </TitledSection>
          </div>
        )}
      </LoadState>
    </PageFrame>
  );
}
