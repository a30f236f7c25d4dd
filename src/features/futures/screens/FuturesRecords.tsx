/*
 * Puts the record lists of the futures account behind a row of tabs. One table ties together a
 * tab's value, its text key and the component that displays it. The selected value is held here,
 * and the tab pages look up the component for the value they are asked to render. An order kind
 * given by the caller is passed on to whichever list is displayed.
 */
import { type ComponentType, useState } from 'react';
import { useLiveFuturesAccount } from '@/data/futures/account';
import { useText } from '@/texts';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { RecordFrame, type RecordPageProps } from '@/views/records';
import { ORDER_KINDS, type OrderListProps } from '../orders/orderKinds';
import { BonusUses, CouponUses } from '../records/BonusUses';
import { CurrentOrders } from '../records/CurrentOrders';
import { Fills } from '../records/Fills';
import { OrderHistory } from '../records/OrderHistory';
import { PositionHistory } from '../records/PositionHistory';
import { TransactionHistory } from '../records/TransactionHistory';

/**
 * To add a tab, add an entry here. `as const` keeps the values as literals, from which `Tab` is
 * derived, while `satisfies` checks that each component accepts the props of an order list.
 */
const TABS = [
  { value: 'current', text: 'trade_nowOrder', Page: CurrentOrders },
  { value: 'history', text: 'trade_orderHistoryOrder', Page: OrderHistory },
  { value: 'positions', text: 'trade_orderHistoryPositions', Page: PositionHistory },
  { value: 'trade', text: 'trade_orderHistoryTrade', Page: Fills },
  { value: 'trial', text: 'trade_trialFunds', Page: BonusUses },
  { value: 'coupon', text: 'trade_futuresTrialAmount', Page: CouponUses },
  { value: 'fundingFlow', text: 'trade_fundFlow', Page: TransactionHistory },
] as const satisfies readonly {
  value: string;
  text: string;
  Page: ComponentType<OrderListProps>;
}[];

type Tab = (typeof TABS)[number]['value'];

/** Open orders and all records of the futures account. */
export function FuturesRecords({ initialTabOrCoin, initialOrderKind }: RecordPageProps) {
  const t = useText();
  useLiveFuturesAccount();
  // The argument can be a coin as well as a tab. Whatever matches no tab value opens the current
  // orders. It is read at mount, so a later change of the prop does not move the user to another
  // tab.
  const [tab, setTab] = useState<Tab>(
    TABS.find(({ value }) => value === initialTabOrCoin)?.value ?? 'current',
  );
  return (
    <RecordFrame>
      <Tabs
        tabs={TABS.map(({ value, text }) => ({ value, label: t(text) }))}
        value={tab}
        onChange={setTab}
      >
        <TabBar size="small" />
        <TabPages<Tab>>
          {(visibleTab) => {
            const Page = TABS.find(({ value }) => value === visibleTab)?.Page ?? CurrentOrders;
            return (
              <Page
                initialKind={ORDER_KINDS.find(({ value }) => value === initialOrderKind)?.value}
              />
            );
          }}
        </TabPages>
      </Tabs>
    </RecordFrame>
  );
}
