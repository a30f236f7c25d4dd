import { useState } from 'react';
import { useStore } from 'zustand';
import type { Contract } from '@/data/futures/account';
import { useHasFuturesAccount } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { useCancelFuturesOrders } from '@/views/futures';
import { EmptyFuturesAccount } from '../account/EmptyFuturesAccount';
import { OpenOrderList } from './OpenOrderList';
import { OrdersPlaceholder } from './OrdersPlaceholder';
import { ORDER_KINDS, type OrderKind, selectedOrderKind } from './orderKinds';
import { useOpenOrdersOfKind } from './useOpenOrdersOfKind';

/** Live list of the open orders of one kind. */
export function OpenOrders({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const hasAccount = useHasFuturesAccount();
  const kind = useStore(selectedOrderKind);
  const [hidesOthersByKind, setHidesOthersByKind] = useState<Readonly<Record<OrderKind, boolean>>>({
    limitMarket: false,
    tpSl: false,
    plan: false,
  });
  const hidesOtherContracts = hidesOthersByKind[kind];
  const orders = useOpenOrdersOfKind(kind, hidesOtherContracts ? contract.symbol : undefined);
  const { cancelAllOrders } = useCancelFuturesOrders();
  return (
    <>
      <TabRow
        kind="pill"
        size="mini"
        className="pt-3"
        tabs={ORDER_KINDS.map(({ value, text }) => ({ value, label: t(text) }))}
        value={kind}
        onChange={(next) => selectedOrderKind.setState(next, true)}
      />
      <div className="flex h-13 items-center justify-between gap-3">
        <CheckRow
          checked={hidesOtherContracts}
          onChange={(isOn) => setHidesOthersByKind((current) => ({ ...current, [kind]: isOn }))}
        >
          {t('trade_hideOtherSymbols')}
        </CheckRow>
        {hasAccount && (
          <Button
            kind="tonal"
            size="extraSmall"
            fit="loose"
            label={t('trade_orderCancelAll')}
            onClick={() => cancelAllOrders(hidesOtherContracts ? contract.record.id : undefined)}
          />
        )}
      </div>
      {hasAccount && !orders && <OrdersPlaceholder />}
      {(orders?.length === 0 || !hasAccount) && <EmptyFuturesAccount quote={contract.quote} />}
      {orders && orders.length > 0 && <OpenOrderList canSelectContract orders={orders} />}
    </>
  );
}
