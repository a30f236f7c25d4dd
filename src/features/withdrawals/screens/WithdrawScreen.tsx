import { useState } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import { useCoinLabel } from '@/data/assets/display';
import { openPaymentsPage } from '@/data/records/payments';
import { type ScreenProps, updateTopPage } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { ASSET_ACTION_ICONS } from '@/views/assets';
import { AddressWithdrawalForm } from '../form/AddressWithdrawalForm';
import { PaymentForm } from '../form/PaymentForm';
import { LockCheckNotice, useWithdrawalLock } from '../lock/useWithdrawalLock';

type Kind = 'chain' | 'internalTransfer';

const DEFAULT_COIN = 'USDT';

/** Page for withdrawing a coin to an address, or paying another user. */
export function WithdrawScreen({
  type,
  coin: initialCoin = '',
  scanResultModel,
}: ScreenProps<'/dwWithdrawScreen'>) {
  const t = useText();
  const [kind, setKind] = useState<Kind>(type ?? 'chain');
  const [coin, setCoin] = useState(initialCoin || DEFAULT_COIN);
  const unit = useCoinLabel(coin);
  /** Keeps the selection when the page is reloaded. */
  const storeInUrl = (tabKind: Kind, next: string) =>
    updateTopPage('/dwWithdrawScreen', { type: tabKind, coin: next, scanResultModel });
  const changeKind = (next: Kind) => {
    setKind(next);
    storeInUrl(next, coin);
  };
  const changeCoin = (next: string) => {
    setCoin(next);
    storeInUrl(kind, next);
  };
  useLiveBalances('spot');
  const lock = useWithdrawalLock(scanResultModel != null);
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_send', { coin: unit })}
          trailing={
            <IconButton
              icon={ASSET_ACTION_ICONS.records}
              label={t('assets_dwRecordsWithdrawTitle')}
              onClick={() => openPaymentsPage('withdraw', kind === 'chain' ? 'chain' : 'internal')}
            />
          }
        />
      }
      padding="none"
      scroll={false}
    >
      <LockCheckNotice lock={lock} />
      <Tabs
        tabs={[
          { value: 'chain', label: t('assets_dwChainWithdraw') },
          { value: 'internalTransfer', label: t('assets_dwInternalTransfer') },
        ]}
        value={kind}
        onChange={changeKind}
      >
        <TabBar fill />
        <TabPages<Kind>>
          {(tabKind) =>
            tabKind === 'chain' ? (
              <AddressWithdrawalForm coin={coin} onCoinChange={changeCoin} />
            ) : (
              <PaymentForm
                coin={coin}
                onCoinChange={changeCoin}
                scanned={scanResultModel ?? null}
              />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
