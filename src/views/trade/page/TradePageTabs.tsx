import type { ReactNode } from 'react';
import { pushUnlessCurrent } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { SignInPrompt } from '@/ui-kit/SignInPrompt/SignInPrompt';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { ASSET_ACTION_ICONS } from '../../assets/assetActionIcons';

interface TradePageTab<Tab> {
  readonly value: Tab;
  readonly label: string;
  /** Number of entries; undefined until it is known. */
  readonly count?: number | undefined;
}

interface TradePageTabsProps<Tab extends string> {
  readonly tabs: readonly TradePageTab<Tab>[];
  readonly value: Tab;
  readonly onChange: (tab: Tab) => void;
  readonly onRecords: () => void;
  readonly children: (tab: Tab) => ReactNode;
}

/**
 * Tabs below an order form, such as open orders and positions, with a button that opens the
 * records.
 */
export function TradePageTabs<Tab extends string>({
  tabs,
  onRecords,
  children: renderTab,
  ...selection
}: TradePageTabsProps<Tab>) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const tabsWithCounts = tabs.map(({ value, label, count }) => ({
    value,
    label: count === undefined ? label : `${label} (${count})`,
  }));
  return (
    <Tabs tabs={tabsWithCounts} {...selection}>
      <div className="sticky top-0 z-1 mt-2 border-b bg-page">
        <TabBar
          size="small"
          trailing={
            <IconButton
              icon={ASSET_ACTION_ICONS.records}
              label={t('trade_orderHistory')}
              onClick={onRecords}
              className="me-2.5"
            />
          }
        />
      </div>
      <TabPages<Tab>>
        {(visibleTab) => (
          // Minimum height, so that the tabs stay in place when a short list replaces a long one.
          <div className="min-h-[70dvh] px-4">
            {isSignedIn ? (
              renderTab(visibleTab)
            ) : (
              <SignInPrompt onSignIn={() => pushUnlessCurrent('/login')} />
            )}
          </div>
        )}
      </TabPages>
    </Tabs>
  );
}
