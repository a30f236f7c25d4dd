import { useQuery } from '@tanstack/react-query';
import { FileText } from 'lucide-react';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { type EarnPosition, earnQueries, useLiveEarn } from '@/data/earn';
import { push, type ScreenProps } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { PositionFigures } from '../position/PositionFigures';
import { PositionRecords } from '../position/PositionRecords';

export function PositionScreen({ positionId }: ScreenProps<'/earnPositionDetailScreen'>) {
  const t = useText();
  const position = useQuery(earnQueries.position(positionId));
  const { productId } = position.data ?? {};
  useLiveEarn();
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('assets_positionDetail')}
          trailing={
            productId && (
              <IconButton
                icon={FileText}
                label={t('assets_productDetail')}
                onClick={() => push('/earnPositionProductDetailScreen', { productId })}
              />
            )
          }
        />
      }
      footer={<Actions position={position.data} />}
    >
      <PullToRefresh onRefresh={useReloadVisibleData()}>
        <LoadState of={position} loading={<CardListSkeleton cards={1} rows={4} />}>
          {(data) => <PositionFigures position={data} />}
        </LoadState>
        <PositionRecords positionId={positionId} />
      </PullToRefresh>
    </PageFrame>
  );
}

function Actions({ position }: { readonly position: EarnPosition | undefined }) {
  const t = useText();
  const { data: products } = useQuery(earnQueries.products);
  const productId = position?.productId;
  const isOffered = useAccountFeatures().earn !== false;
  const isUnavailable = !isOffered || products?.every(({ id }) => id !== productId);
  return (
    <TwoButtonBar
      secondary={{
        label: t('assets_subscribe'),
        onClick:
          productId && !isUnavailable
            ? () => push('/earnSubscribeScreen', { productId })
            : undefined,
      }}
      primary={{
        label: t('assets_redeem'),
        onClick:
          position && position.status !== 'REDEEMED'
            ? () => push('/earnPositionRedeemScreen', { positionId: position.positionId })
            : undefined,
      }}
    />
  );
}
