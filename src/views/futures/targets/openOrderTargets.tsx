import { type FuturesOrder, orderTargetKeys } from '@/data/futures/orders';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { isNamedOrTell } from '../orders/isNamedOrTell';
import { useWaitingOrder } from '../orders/useWaitingOrder';
import { sizesOrTell } from '../sending/sizesOrTell';
import { contractOrTell } from '../sheets/contractOrTell';
import { OrderTargets, type OrderTargetsProps } from './OrderTargets';

/** The take profit and stop loss that a waiting order takes along into its position. */
export async function openOrderTargets(order: FuturesOrder): Promise<void> {
  const contract = contractOrTell(order.symbol);
  if (!contract || !isNamedOrTell(order, 'side', 'volume') || !sizesOrTell()) return;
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

function WhileOrderWaits(props: OrderTargetsProps) {
  const keys = orderTargetKeys(props.order.id);
  const isAttaching = useIsSending(keys.attach);
  const isDetaching = useIsSending(keys.detach);
  const isSending = isAttaching || isDetaching;
  return <OrderTargets {...props} {...useWaitingOrder({ ...props, isSending })} />;
}
