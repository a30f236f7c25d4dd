import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type EarnPosition, type EarnProductType, earnQueries, useLiveEarn } from '@/data/earn';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { PRODUCT_TYPE_LABELS } from '@/views/earn';
import { PositionChoice } from '../redeem/PositionChoice';
import { type ChosenPositions, useChosenPositions } from '../redeem/useChosenPositions';
import { useRedeem } from '../redeem/useRedeem';

const LOOKS = {
  FLEXIBLE: { tips: 'assets_redeemManageTip', button: 'assets_confirmRedeem' },
  FIXED: { tips: 'assets_redeemManageFixedTip', button: 'assets_earlyRedeem' },
};

/** Redeems several positions with a single request. */
export function RedeemSeveralScreen() {
  const t = useText();
  const positions = useQuery(earnQueries.positions);
  const [chosenKind, setKind] = useState<EarnProductType | null>(null);
  const chosen = useChosenPositions();
  const { redeemSeveral, isBusy } = useRedeem(chosen.clear);
  useLiveEarn();
  const listOf = (type: EarnProductType) =>
    positions.data?.filter((one) => one.productType === type && one.positionId !== '') ?? [];
  const first = (['FLEXIBLE', 'FIXED'] as const).find((type) => listOf(type).length > 0);
  // Stay on the tab that was displayed first, even if positions of the other type load later.
  if (!chosenKind && first) setKind(first);
  const kind = chosenKind ?? first ?? 'FLEXIBLE';
  const wanted = chosen.among(listOf(kind));
  // Disables the button while the amount of a selected position is unknown or too high. Otherwise
  // only the other positions would be redeemed.
  const isUnclear = (position: EarnPosition) =>
    chosen.exceeds(position) || (chosen.isChosen(position) && !chosen.amountOf(position));
  const canLeave = wanted.length > 0 && !listOf(kind).some(isUnclear);
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      padding="none"
      bar={<NavigationBar title={t('assets_redeemManageTitle')} />}
      footer={
        listOf(kind).length > 0 && (
          <Button
            label={t(LOOKS[kind].button)}
            loading={isBusy}
            onClick={canLeave ? () => redeemSeveral(wanted) : undefined}
          />
        )
      }
    >
      <TabRow
        tabs={(['FLEXIBLE', 'FIXED'] as const).map((value) => ({
          value,
          label: `${t(PRODUCT_TYPE_LABELS[value])}${positions.data ? ` (${listOf(value).length})` : ''}`,
        }))}
        value={kind}
        onChange={setKind}
      />
      <LoadState of={positions} isEmpty={() => false} loading={<RowListSkeleton />}>
        {() => <Choices kind={kind} positions={listOf(kind)} chosen={chosen} />}
      </LoadState>
    </PageFrame>
  );
}

interface ChoicesProps {
  readonly kind: EarnProductType;
  readonly positions: readonly EarnPosition[];
  readonly chosen: ChosenPositions;
}

function Choices({ kind, positions, chosen }: ChoicesProps) {
  const t = useText();
  if (positions.length === 0)
    return <EmptyState text={t('assets_noRedeemableProduct')} className="py-16" />;
  return (
    <div className="px-4 py-3">
      <TipsBar>{t(LOOKS[kind].tips)}</TipsBar>
      <div className="flex items-center justify-between pt-2 text-12 text-secondary">
        {kind === 'FLEXIBLE' ? (
          <CheckRow
            checked={positions.every(chosen.isChosen)}
            onChange={(isChosen) => chosen.choose(positions, isChosen)}
          >
            {t('assets_all')}
          </CheckRow>
        ) : (
          <span>{t('assets_product')}</span>
        )}
        <span>{t('assets_balance')}</span>
      </div>
      {positions.map((position) => (
        <PositionChoice key={position.positionId} position={position} chosen={chosen} />
      ))}
    </div>
  );
}
