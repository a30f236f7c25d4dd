import { useEffect } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import { useCoinLabel } from '@/data/assets/display';
import { useLiveEarn } from '@/data/earn';
import { useCoin } from '@/data/markets';
import { type ScreenProps, updateTopPage, usePage } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { formatEarnAmount } from '@/views/earn';
import { useRequireConsent } from '../consent/useRequireConsent';
import { formatEarnRate } from '../products/formatEarnRate';
import { AmountPart } from '../subscribe/AmountPart';
import { ProductPanel } from '../subscribe/ProductPanel';
import { ProductStrip } from '../subscribe/ProductStrip';
import { SaleState } from '../subscribe/SaleState';
import { useSubscribe } from '../subscribe/useSubscribe';
import { type SubscribeForm, useSubscribeForm } from '../subscribe/useSubscribeForm';

/** Subscribes to a product with coins of the spot account. */
export function SubscribeScreen({ productId }: ScreenProps<'/earnSubscribeScreen'>) {
  const t = useText();
  const { close, isOnTop } = usePage();
  const form = useSubscribeForm(productId);
  // Keep the selected product in the URL, so that a reload shows the same one. Another product
  // could lock the money for months.
  const displayedId = form.isLoaded ? form.productId : productId;
  useEffect(() => {
    if (isOnTop && displayedId !== productId) {
      updateTopPage('/earnSubscribeScreen', { productId: displayedId });
    }
  }, [isOnTop, displayedId, productId]);
  const { subscribe, isBusy } = useSubscribe(form.productId, form.clear);
  useLiveBalances('spot');
  useLiveEarn();
  useRequireConsent(close);
  const { subscription, product } = form;
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={<CoinTitle coin={product?.coin} />} />}
      footer={
        <Button
          label={t('assets_subscribeNow')}
          loading={isBusy}
          onClick={subscription ? () => subscribe(subscription) : undefined}
        />
      }
    >
      <PullToRefresh onRefresh={useReloadVisibleData()}>
        <LoadState of={form.detail} loading={<CardListSkeleton rows={1} />}>
          {() => <FormParts form={form} />}
        </LoadState>
      </PullToRefresh>
    </PageFrame>
  );
}

function CoinTitle({ coin }: { readonly coin: string | undefined }) {
  const info = useCoin(coin ?? '');
  if (!coin) return null;
  return (
    <h1 className="flex items-center gap-2 font-bold text-16">
      <CoinIcon coin={coin} source={info?.icon} size={20} />
      {info?.showName || coin}
    </h1>
  );
}

function FormParts({ form }: { readonly form: SubscribeForm }) {
  const t = useText();
  const { product, isLoaded, productId, selectProduct, limits } = form;
  const unit = useCoinLabel(product?.coin ?? '');
  if (!product) return null;
  const { productName, productType, annualRate, allowEarlyRedeem } = product;
  return (
    <div className="space-y-5 px-4 py-3">
      <div className="space-y-3">
        <h2 className="font-medium text-14">{productName}</h2>
        <ProductStrip product={product} selectedId={productId} onSelect={selectProduct} />
      </div>
      <div
        inert={!isLoaded}
        className={`space-y-5 transition-opacity ${isLoaded ? '' : 'opacity-50'}`}
      >
        <SaleState product={product} />
        {productType !== 'FLEXIBLE' && !allowEarlyRedeem && (
          <TipsBar>{t('earn_lockedUntilEnd')}</TipsBar>
        )}
        <AmountPart form={form} product={product} />
        <div className="space-y-2">
          <LabelledValue
            label={t('assets_estimatedAnnualizedRate')}
            value={formatEarnRate(annualRate)}
            valueClassName="text-rise"
          />
          {!limits?.positionAmount.isZero() && (
            <LabelledValue
              label={t('assets_subscribePosition')}
              value={`${formatEarnAmount(product.positionAmount)} ${unit}`}
            />
          )}
        </div>
        <ProductPanel key={product.productId} product={product} />
      </div>
    </div>
  );
}
