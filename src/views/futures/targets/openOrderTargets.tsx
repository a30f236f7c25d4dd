import { useEffect } from 'react';
import { type FuturesOrder, useOpenFuturesOrders } from '@/data/futuresOrders';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { contractOrTell } from '../sheets/contractOrTell';
import { OrderTargets, type OrderTargetsProps } from './OrderTargets';

/** The take profit and stop loss that a waiting order takes along into its position. */
export async function openOrderTargets(order: FuturesOrder): Promise<void> {
  const contract = contractOrTell(order.symbol);
  if (!contract) return;
  await openSheet<void>({
    title: l10nTranslate('trade_tpsl'),
    height: 'full',
    padding: 'none',
    scroll: false,
    content: (close) => (
      <WhileOrderWaits order={order} contract={contract} onDone={() => close(undefined)} />
    ),
  });
}

/** What is filled has a position, and that its own targets. */
function WhileOrderWaits(props: OrderTargetsProps) {
  const { order, onDone } = props;
  const orders = useOpenFuturesOrders();
  const isWaiting = !orders || orders.some(({ id }) => id === order.id);
  useEffect(() => {
    if (!isWaiting) onDone();
  }, [isWaiting, onDone]);
  return <OrderTargets {...props} />;
}
