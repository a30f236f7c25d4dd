import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { earnQueries, useLiveEarn } from '@/data/earn';
import type { ScreenProps } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { parseRedeemAmount, RedeemAmountField } from '../redeem/RedeemAmountField';
import { useRedeem } from '../redeem/useRedeem';

/** Redeems one position, completely or in part. */
export function RedeemScreen({ positionId }: ScreenProps<'/earnPositionRedeemScreen'>) {
  const t = useText();
  const position = useQuery(earnQueries.position(positionId));
  const [typed, setTyped] = useState('');
  const { redeem, isBusy } = useRedeem(() => setTyped(''));
  const amount = parseRedeemAmount(position.data, typed);
  useLiveEarn();
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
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
            <RedeemAmountField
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
