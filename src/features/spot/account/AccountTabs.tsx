import { History } from 'lucide-react';
import { useState } from 'react';
import { useOpenSpotOrders } from '@/data/spotOrders';
import { push, pushUnlessCurrent } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { Assets } from './Assets';
import { OpenOrders } from './OpenOrders';

/** The user's open orders and spot balances, and the way to the records. */
export function AccountTabs() {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const count = useOpenSpotOrders()?.length ?? 0;
  const [tab, setTab] = useState<'orders' | 'assets'>('orders');
  const openRecords = () =>
    push('/spotOrderScreen', { tab: tab === 'orders' ? 'nowOrder' : 'historyOrder' });
  return (
    <Tabs
      tabs={[
        { value: 'orders', label: `${t('trade_nowOrder')} (${count})` },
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
      <TabPages<typeof tab>>
        {(shown) => (
          // The tabs stay where they are when a short list takes the place of a long one.
          <div className="min-h-[70dvh] px-4">
            {!isSignedIn && <SignInPrompt onSignIn={() => pushUnlessCurrent('/login')} />}
            {isSignedIn && (shown === 'orders' ? <OpenOrders /> : <Assets />)}
          </div>
        )}
      </TabPages>
    </Tabs>
  );
}
