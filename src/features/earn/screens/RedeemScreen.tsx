import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { earnQueries, useLiveEarn } from '@/data/earn';
import type { PageArguments } from '@/navigation';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { AmountToRedeem, redeemable } from '../redeem/AmountToRedeem';
import { useRedeem } from '../redeem/useRedeem';

/** Takes a part of one position, or all of it, back to the spot account. */
export function RedeemScreen({ positionId }: PageArguments<'/earnPositionRedeemScreen'>) {
  const t = useText();
  const position = useQuery(earnQueries.position(positionId));
  const [typed, setTyped] = useState('');
  const { redeem, isBusy } = useRedeem(() => setTyped(''));
  const amount = redeemable(position.data, typed);
  useLiveEarn();
  return (
    <PageFrame
      onRefresh={useReloadShown()}
      bar={<NavigationBar title={t('assets_redeem')} />}
      footer={
        <Button
          label={t('assets_confirm')}
          loading={isBusy}
          onClick={
            position.data && amount ? () => redeem({ position: position.data, amount }) : undefined
          }
        />
      }
    >
      <LoadState of={position}>
        {(data) => (
          <div className="space-y-5 py-3">
            <h2 className="flex items-center gap-2 font-medium text-14">
              <CoinIcon coin={data.symbol} source={data.icon} />
              {data.productName}
            </h2>
            {data.productType === 'FIXED' && <TipsBar>{t('assets_redeemManageFixedTip')}</TipsBar>}
            <AmountToRedeem
              position={data}
              value={typed}
              onChange={setTyped}
              totalLabel={t('assets_redeemAvailable')}
            />
          </div>
        )}
      </LoadState>
    </PageFrame>
  );
}
