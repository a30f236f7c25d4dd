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
import { type PositionSelection, usePositionSelection } from '../redeem/usePositionSelection';
import { useRedeem } from '../redeem/useRedeem';

const TEXT_KEYS = {
  FLEXIBLE: { tips: 'assets_redeemManageTip', button: 'assets_confirmRedeem' },
  FIXED: { tips: 'assets_redeemManageFixedTip', button: 'assets_earlyRedeem' },
};

/** Redeems several positions with a single request. */
export function RedeemSeveralScreen() {
  const t = useText();
  const positions = useQuery(earnQueries.positions);
  const [selectedKind, setSelectedKind] = useState<EarnProductType | null>(null);
  const selection = usePositionSelection();
  const { redeemSeveral, isBusy } = useRedeem(selection.clear);
  useLiveEarn();
  const listOf = (type: EarnProductType) =>
    positions.data?.filter(
      (position) => position.productType === type && position.positionId !== '',
    ) ?? [];
  const first = (['FLEXIBLE', 'FIXED'] as const).find((type) => listOf(type).length > 0);
  // Stay on the tab that was displayed first, even if positions of the other type load later.
  if (!selectedKind && first) setSelectedKind(first);
  const kind = selectedKind ?? first ?? 'FLEXIBLE';
  const redemptions = selection.redemptionsFrom(listOf(kind));
  // Disables the button while the amount of a selected position is unknown or too high. Otherwise
  // only the other positions would be redeemed.
  const isUnclear = (position: EarnPosition) =>
    selection.exceeds(position) ||
    (selection.isSelected(position) && !selection.amountOf(position));
  const canRedeem = redemptions.length > 0 && !listOf(kind).some(isUnclear);
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      padding="none"
      bar={<NavigationBar title={t('assets_redeemManageTitle')} />}
      footer={
        listOf(kind).length > 0 && (
          <Button
            label={t(TEXT_KEYS[kind].button)}
            loading={isBusy}
            onClick={canRedeem ? () => redeemSeveral(redemptions) : undefined}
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
        onChange={setSelectedKind}
      />
      <LoadState of={positions} isEmpty={() => false} loading={<RowListSkeleton />}>
        {() => <PositionChoices kind={kind} positions={listOf(kind)} selection={selection} />}
      </LoadState>
    </PageFrame>
  );
}

interface PositionChoicesProps {
  readonly kind: EarnProductType;
  readonly positions: readonly EarnPosition[];
  readonly selection: PositionSelection;
}

function PositionChoices({ kind, positions, selection }: PositionChoicesProps) {
  const t = useText();
  if (positions.length === 0)
    return <EmptyState text={t('assets_noRedeemableProduct')} className="py-16" />;
  return (
    <div className="px-4 py-3">
      <TipsBar>{t(TEXT_KEYS[kind].tips)}</TipsBar>
      <div className="flex items-center justify-between pt-2 text-12 text-secondary">
        {kind === 'FLEXIBLE' ? (
          <CheckRow
            checked={positions.every(selection.isSelected)}
            onChange={(isSelected) => selection.select(positions, isSelected)}
          >
            {t('assets_all')}
          </CheckRow>
        ) : (
          <span>{t('assets_product')}</span>
        )}
        <span>{t('assets_balance')}</span>
      </div>
      {positions.map((position) => (
        <PositionChoice key={position.positionId} position={position} selection={selection} />
      ))}
    </div>
  );
}
