import {
  changeKey,
  type FuturesOrder,
  type FuturesTriggerOrder,
  useFuturesTriggerOrders,
  useOpenFuturesOrders,
} from '@/data/futuresOrders';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { contractOrTell } from '../../sheets/contractOrTell';
import { useEnding } from '../../sheets/useEnding';
import { type OrderChangeProps, OrderChangeSheet } from './OrderChangeSheet';
import { isPlan } from './orderEntry';

/** Lets the user give an order that waits another price or size. */
export async function changeFuturesOrder(order: FuturesOrder | FuturesTriggerOrder): Promise<void> {
  const contract = contractOrTell(order.symbol);
  if (!contract) return;
  await openSheet<void>({
    title: l10nTranslate('trade_edit'),
    content: (close) => (
      <WhileOrderWaits order={order} contract={contract} onDone={() => close(undefined)} />
    ),
  });
}

/** There is nothing to change about what has been filled meanwhile; that is said. */
function WhileOrderWaits(props: OrderChangeProps) {
  const { order, onDone } = props;
  const orders = useOpenFuturesOrders();
  const triggers = useFuturesTriggerOrders();
  const listed: readonly (typeof order)[] | undefined = isPlan(order) ? triggers : orders;
  const waiting = listed?.find(({ id }) => id === order.id);
  const isSending = useIsSending(changeKey(order.id));
  const hasEnded = listed !== undefined && !isSending && !waiting;
  const finish = useEnding(hasEnded, 'trade_orderEnded', onDone);
  return <OrderChangeSheet {...props} order={waiting ?? order} onDone={finish} />;
}
