import { History } from 'lucide-react';
import { useState } from 'react';
import { type Contract, useFuturesPositions } from '@/data/futuresAccount';
import { useFuturesTriggerOrders, useOpenFuturesOrders } from '@/data/futuresOrders';
import { checkFuturesAccountOpen, push, pushUnlessCurrent } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { OpenOrders } from '../orders/OpenOrders';
import { Assets } from '../positions/Assets';
import { Positions } from '../positions/Positions';

type Tab = 'positions' | 'orders' | 'assets';

/** Where the records of each tab are. */
const RECORDS = { positions: 'positions', orders: 'current', assets: 'fundingFlow' } as const;

const countText = (count: number | undefined) => (count === undefined ? '' : ` (${count})`);

/** The user's positions, waiting orders and futures balances, and the way to the records. */
export function AccountTabs({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const [tab, setTab] = useState<Tab>('positions');
  const positions = useFuturesPositions()?.length;
  const orders = useOpenFuturesOrders()?.length;
  const triggers = useFuturesTriggerOrders()?.length;
  const waiting = orders === undefined || triggers === undefined ? undefined : orders + triggers;
  const openRecords = () => {
    if (checkFuturesAccountOpen()) void push('/futures/history', { tab: RECORDS[tab] });
  };
  const page = (shown: Tab) => {
    if (shown === 'positions') return <Positions contract={contract} />;
    return shown === 'orders' ? <OpenOrders contract={contract} /> : <Assets />;
  };
  return (
    <Tabs
      tabs={[
        { value: 'positions', label: t('trade_position') + countText(positions) },
        { value: 'orders', label: t('trade_nowOrder') + countText(waiting) },
        { value: 'assets', label: t('trade_assets') },
      ]}
      value={tab}
      onChange={setTab}
    >
      <div className="sticky top-0 z-1 mt-2 border-b bg-page">
        <TabBar
          size="small"
          trailing={
            <IconButton
              icon={History}
              label={t('trade_orderHistory')}
              onClick={openRecords}
              className="me-2.5"
            />
          }
        />
      </div>
      <TabPages<Tab>>
        {(shown) => (
          // The tabs stay where they are when a short list takes the place of a long one.
          <div className="min-h-[70dvh] px-4">
            {isSignedIn ? (
              page(shown)
            ) : (
              <SignInPrompt onSignIn={() => pushUnlessCurrent('/login')} />
            )}
          </div>
        )}
      </TabPages>
    </Tabs>
  );
}
