/*
 * Shows two tabs, one with an address for deposits from a blockchain and one with a code for
 * receiving coins from another user. Each tab has its own coin, so changing one leaves the other
 * alone. The props only provide the initial state; afterwards the state leads, and each change is
 * also written to the URL through `storeInUrl`. The title and the links to records and withdrawals
 * follow the tab that is open.
 */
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
import { ASSET_ACTION_ICONS } from '@/views/assets';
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
  const defaultAddress = useDefaultAddress();
  const [tab, setTab] = useState<DepositTab>(initialType ?? 'onChain');
  // The coin comes from the URL, then the last visit, then the default address, and finally
  // 'USDT'. The default address supplies a network only if it belongs to the chosen coin, and a
  // network in the URL takes precedence. For example, if the URL is empty, the last coin is 'XRP'
  // and the default address is for 'BTC', the result is 'XRP' with a null network.
  const [target, setTarget] = useState<DepositTarget>(() => {
    const initialCoin = coin || lastDepositCoin.get() || defaultAddress.coinName || 'USDT';
    const defaultNetwork = initialCoin === defaultAddress.coinName ? defaultAddress.symbol : '';
    return { coin: initialCoin, network: network || defaultNetwork || null };
  });
  // Also runs after the first render, so a coin that came from the URL is remembered too. `void`
  // makes the effect return nothing, since React would take a returned value for a cleanup
  // function.
  useEffect(() => void lastDepositCoin.set(target.coin), [target.coin]);
  /** Coin that other users are asked for; empty if they can choose. */
  const [receivingCoin, setReceivingCoin] = useState(
    initialType === 'internalTransfer' ? coin : '',
  );
  const isOnChain = tab === 'onChain';
  /**
   * Stores the choice in the URL, so that a reload shows the same address. The address of another
   * coin may look the same.
   */
  const storeInUrl = (value: DepositTab, { coin, network }: DepositTarget) =>
    updateTopPage('/depositTabScreen', { coin, network, initialType: value });
  // Writes the coin of the tab being opened. If the target is 'BTC' and no receiving coin is set,
  // changing to the other tab stores an empty coin, and changing back stores 'BTC' and its network
  // again.
  const changeTab = (next: DepositTab) => {
    setTab(next);
    storeInUrl(next, next === 'onChain' ? target : { coin: receivingCoin, network: null });
  };
  // Passes `next` on directly, because `target` still has the old value until the next render. The
  // tab is fixed, as only the on-chain tab calls this.
  const changeTarget = (next: DepositTarget) => {
    setTarget(next);
    storeInUrl('onChain', next);
  };
  // The network is null because a transfer between users doesn't need one.
  const changeReceivingCoin = (next: string) => {
    setReceivingCoin(next);
    storeInUrl('internalTransfer', { coin: next, network: null });
  };
  // Can be empty on the tab for transfers. The title then names no coin, while the link to
  // withdrawals falls back to `target.coin`.
  const titleCoin = isOnChain ? target.coin : receivingCoin;
  const coinLabel = useCoinLabel(titleCoin);

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={coinLabel ? t('assets_rechargeTitle', { coin: coinLabel }) : t('assets_deposit')}
          trailing={
            <>
              <IconButton
                icon={ASSET_ACTION_ICONS.records}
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
          {(value) =>
            value === 'onChain' ? (
              <ChainDeposit target={target} onTargetChange={changeTarget} />
            ) : (
              <ReceiveFromUser coin={receivingCoin} onCoinChange={changeReceivingCoin} />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
