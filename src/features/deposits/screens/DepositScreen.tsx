import { ThumbsUp } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useCoinLabel } from '@/data/assets/display';
import { lastDepositCoin, useDefaultAddress } from '@/data/deposits';
import { openPaymentsPage } from '@/data/records/payments';
import { push, updateTopPage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { MONEY_ICONS } from '@/views/assets';
import { ChainDeposit } from '../address/ChainDeposit';
import type { DepositTarget } from '../address/useTargetNetwork';
import { ReceiveFromUser } from '../receive/ReceiveFromUser';

type DepositTab = 'onChain' | 'internalTransfer';

interface DepositScreenProps {
  coin?: string;
  /** `name` of the network. */
  network?: string | null;
  initialType?: DepositTab | null;
}

/** Page for deposits, either from another wallet or exchange, or from another user. */
export function DepositScreen({ coin = '', network = null, initialType }: DepositScreenProps) {
  const t = useText();
  const usual = useDefaultAddress();
  const [tab, setTab] = useState<DepositTab>(initialType ?? 'onChain');
  const [target, setTarget] = useState<DepositTarget>(() => {
    const first = coin || lastDepositCoin.get() || usual.coinName || 'USDT';
    const own = first === usual.coinName ? usual.symbol : '';
    return { coin: first, network: network || own || null };
  });
  useEffect(() => void lastDepositCoin.set(target.coin), [target.coin]);
  /** Coin that other users are asked for; empty if they can choose. */
  const [wantedCoin, setWantedCoin] = useState(initialType === 'internalTransfer' ? coin : '');
  const isOnChain = tab === 'onChain';
  /**
   * Stores the choice in the URL, so that a reload shows the same address. The address of another
   * coin may look the same.
   */
  const note = (shown: DepositTab, { coin, network }: DepositTarget) =>
    updateTopPage('/depositTabScreen', { coin, network, initialType: shown });
  const changeTab = (next: DepositTab) => {
    setTab(next);
    note(next, next === 'onChain' ? target : { coin: wantedCoin, network: null });
  };
  const changeTarget = (next: DepositTarget) => {
    setTarget(next);
    note('onChain', next);
  };
  const changeWanted = (next: string) => {
    setWantedCoin(next);
    note('internalTransfer', { coin: next, network: null });
  };
  const titleCoin = isOnChain ? target.coin : wantedCoin;
  const shownCoin = useCoinLabel(titleCoin);

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={shownCoin ? t('assets_rechargeTitle', { coin: shownCoin }) : t('assets_deposit')}
          trailing={
            <>
              <IconButton
                icon={MONEY_ICONS.records}
                label={t('assets_dwRecordsDepositTitle')}
                onClick={() => openPaymentsPage('deposit', isOnChain ? 'chain' : 'internal')}
              />
              <Button
                kind="tonal"
                size="extraSmall"
                fit="loose"
                className="me-2"
                label={t('assets_transfer')}
                onClick={() =>
                  push('/dwWithdrawScreen', {
                    type: isOnChain ? 'chain' : 'internalTransfer',
                    coin: titleCoin || target.coin,
                  })
                }
              />
            </>
          }
        />
      }
      padding="none"
      scroll={false}
    >
      <Tabs
        tabs={[
          { value: 'onChain', label: t('assets_dwChainDeposit') },
          {
            value: 'internalTransfer',
            label: t('assets_dwInternalTransfer'),
            badge: <Icon icon={ThumbsUp} size={14} className="text-accent" />,
          },
        ]}
        value={tab}
        onChange={changeTab}
      >
        <TabBar fill />
        <TabPages>
          {(shown) =>
            shown === 'onChain' ? (
              <ChainDeposit target={target} onTarget={changeTarget} />
            ) : (
              <ReceiveFromUser coin={wantedCoin} onCoin={changeWanted} />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
