import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { closingCopied, copyDetails, marginAccountOf } from '@/data/copying/copies';
import {
  type FuturesPosition,
  holdingOf,
  type MarginAccount,
  positionKey,
} from '@/data/futures/account';
import { useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import {
  contractFigures,
  LivePosition,
  MarginRatio,
  PositionFigures,
  useChangePosition,
} from '@/views/futures';
import { useReloadCopying } from '../useReloadCopying';

/** What a copy holds at the moment. */
export function CopyPositions({ uid }: { readonly uid: string }) {
  return (
    <LoadState
      of={useQuery(copyDetails(uid))}
      isEmpty={({ positions }) => positions.length === 0}
      loading={<CardListSkeleton cards={2} />}
    >
      {({ settings, positions }) => {
        const account = marginAccountOf(settings, positions);
        return (
          <div className="space-y-3 px-4 py-3">
            {positions.map((position) => (
              <CopyPositionCard key={position.id} uid={uid} position={position} account={account} />
            ))}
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
  const { send, isSending } = useChangePosition(positionKey(position.id));
  const reload = useReloadCopying();
  const figures = contractFigures(contract);
  async function closeAtMarket() {
    const isAgreed = await confirm({
      title: t('trade_closeAll'),
      message: t('trade_closeCopiedTips'),
      cancelText: t('trade_cancel'),
      confirmText: t('trade_confirm'),
    });
    if (!isAgreed) return;
    await send(closingCopied(uid, position), { closes: true });
    void reload();
  }
  return (
    <LivePosition
      position={position}
      isExpanded={isExpanded}
      onToggle={() => setExpanded(!isExpanded)}
    >
      <PositionFigures
        position={position}
        size={{
          label: `${t('trade_positionName')} (${contract?.base ?? ''})`,
          value: figures.coins(holdingOf(position, contract).quantity ?? null),
        }}
        margin={figures.money(tryParseDecimal(position.openAmount))}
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
