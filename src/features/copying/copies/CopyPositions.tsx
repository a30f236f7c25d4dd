import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { closeCopyPositionAction, copyDetailsQuery, marginAccountOf } from '@/data/copying/copies';
import { type FuturesPosition, holdingOf, type MarginAccount } from '@/data/futures/account';
import { closePositionKey } from '@/data/futures/orders';
import { useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { showToast } from '@/ui-kit/Toast/showToast';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import {
  contractFormatters,
  LivePosition,
  MarginRatio,
  PositionFigures,
  positionName,
  useChangePosition,
} from '@/views/futures';
import { useReloadCopying } from '../useReloadCopying';

const idOf = ({ id }: FuturesPosition) => id;

/** Open positions of a copy. */
export function CopyPositions({ uid }: { readonly uid: string }) {
  return (
    <LoadState
      of={useQuery(copyDetailsQuery(uid))}
      isEmpty={({ positions }) => positions.length === 0}
      loading={<CardListSkeleton cards={2} />}
    >
      {({ settings, positions }) => {
        const account = marginAccountOf(settings, positions);
        return (
          <div className="px-4 py-3">
            <VirtualList
              items={positions}
              idOf={idOf}
              rowHeight={190}
              gap={12}
              ignoresTapsOnMovedRows
              renderItem={(position) => (
                <CopyPositionCard uid={uid} position={position} account={account} />
              )}
            />
          </div>
        );
      }}
    </LoadState>
  );
}

interface CopyPositionCardProps {
  readonly uid: string;
  readonly position: FuturesPosition;
  readonly account: MarginAccount;
}

function CopyPositionCard({ uid, position, account }: CopyPositionCardProps) {
  const t = useText();
  const [isExpanded, setExpanded] = useState(true);
  const contract = useSymbol('future', position.symbol);
  const { send, isSending } = useChangePosition(closePositionKey(position.id));
  const reload = useReloadCopying();
  const format = contractFormatters(contract);
  async function closeAtMarket() {
    // The request to close a position needs its contract ID.
    if (position.contractId === 0) return showToast(t('trade_detailsMissing'));
    const isAgreed = await confirm({
      title: t('trade_closeCopied'),
      message: `${positionName(position)}\n${t('trade_closeCopiedTips')}`,
      cancelText: t('trade_cancel'),
      confirmText: t('trade_confirm'),
    });
    if (!isAgreed) return;
    await send(closeCopyPositionAction(uid, position, account.positions), { closes: true });
    void reload();
  }
  return (
    <LivePosition
      position={position}
      rounding="floor"
      isExpanded={isExpanded}
      onToggle={() => setExpanded(!isExpanded)}
    >
      <PositionFigures
        position={position}
        size={{
          label: `${t('trade_positionName')} (${contract?.base ?? ''})`,
          value: format.coins(holdingOf(position, contract).quantity ?? null),
        }}
        margin={format.money(tryParseDecimal(position.openAmount))}
        marginRatio={<MarginRatio position={position} account={account} />}
      />
      <Button
        kind="tonal"
        size="extraSmall"
        label={t('trade_marketPriceCloseAll')}
        loading={isSending}
        onClick={closeAtMarket}
      />
    </LivePosition>
  );
}
