import { useState } from 'react';
import { useLiveBalances } from '@/data/assets/accounts';
import { useCoinLabel } from '@/data/assets/display';
import { openPayments } from '@/data/records/payments';
import { type PageArguments, retargetPage } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { MONEY_ICONS } from '@/views/assets';
import { ChainForm } from '../form/ChainForm';
import { PaymentForm } from '../form/PaymentForm';
import { LockLine, useAdmission } from '../lock/useAdmission';

type Kind = 'chain' | 'internalTransfer';

const USUAL_COIN = 'USDT';

/** Sends a coin out: to an address elsewhere, or to another user. */
export function WithdrawScreen({
  type,
  coin: first = '',
  scanResultModel,
}: PageArguments<'/dwWithdrawScreen'>) {
  const t = useText();
  const [kind, setKind] = useState<Kind>(type ?? 'chain');
  const [coin, setCoin] = useState(first || USUAL_COIN);
  const unit = useCoinLabel(coin);
  /** So that a reload comes back to it. */
  const note = (shown: Kind, next: string) =>
    retargetPage('/dwWithdrawScreen', { type: shown, coin: next, scanResultModel });
  const changeKind = (next: Kind) => {
    setKind(next);
    note(next, coin);
  };
  const changeCoin = (next: string) => {
    setCoin(next);
    note(kind, next);
  };
  useLiveBalances('spot');
  const lock = useAdmission(scanResultModel != null);
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_send', { coin: unit })}
          trailing={
            <IconButton
              icon={MONEY_ICONS.records}
              label={t('assets_dwRecordsWithdrawTitle')}
              onClick={() => openPayments('withdraw', kind === 'chain' ? 'chain' : 'internal')}
            />
          }
        />
      }
      padding="none"
      scroll={false}
    >
      <LockLine lock={lock} />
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
          {(shown) =>
            shown === 'chain' ? (
              <ChainForm coin={coin} onCoin={changeCoin} />
            ) : (
              <PaymentForm coin={coin} onCoin={changeCoin} scanned={scanResultModel ?? null} />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
