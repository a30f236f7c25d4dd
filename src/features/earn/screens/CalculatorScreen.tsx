import { useQuery } from '@tanstack/react-query';
import { type EarnProduct, earnQueries } from '@/data/earn';
import { push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { CalculatorInputs } from '../calculator/CalculatorInputs';
import { ProductChoice } from '../calculator/ProductChoice';
import { Projection } from '../calculator/Projection';
import { useCalculator } from '../calculator/useCalculator';

const NONE: readonly EarnProduct[] = [];

export function CalculatorScreen() {
  const t = useText();
  const products = useQuery(earnQueries.products);
  const calculator = useCalculator(products.data ?? NONE);
  const { product } = calculator;
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      bar={<NavigationBar title={t('assets_calcEarningsTitle')} />}
      footer={
        <Button
          label={t('assets_subscribe')}
          onClick={product && (() => push('/earnSubscribeScreen', { productId: product.id }))}
        />
      }
    >
      <LoadState
        of={products}
        isEmpty={() => false}
        loading={<CardListSkeleton className="py-3" />}
      >
        {() => (
          <div className="space-y-5 py-3">
            <CalculatorInputs calculator={calculator} />
            <ProductChoice calculator={calculator} />
            {product && <Projection calculator={calculator} />}
          </div>
        )}
      </LoadState>
    </PageFrame>
  );
}
