import {
  changeKey,
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
} from '@/data/futures/orders';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { sizesOrTell } from '../../sending/sizesOrTell';
import { contractOrTell } from '../../sheets/contractOrTell';
import { tellFill } from '../../targets/tellFill';
import { isNamedOrTell } from '../isNamedOrTell';
import { useWaitingOrder } from '../useWaitingOrder';
import { type OrderChangeProps, OrderChangeSheet } from './OrderChangeSheet';

/** Lets the user give an order that waits another price or size. */
export async function changeFuturesOrder(order: FuturesOrder | FuturesTriggerOrder): Promise<void> {
  const contract = contractOrTell(order.symbol);
  // At market the size of an order that opens is its value.
  const needs = isTriggerOrder(order) ? (['open'] as const) : [];
  if (!contract || !isNamedOrTell(order, ...needs) || !sizesOrTell()) return;
  const ended = await openSheet<typeof order | undefined>({
    title: l10nTranslate('trade_edit'),
    content: (close) => (
      <WhileOrderWaits
        order={order}
        contract={contract}
        onDone={() => close(undefined)}
        onEnded={close}
      />
    ),
  });
  if (ended && !isTriggerOrder(ended)) await tellFill(ended, contract);
}

interface WhileOrderWaitsProps extends OrderChangeProps {
  readonly onEnded: (last: OrderChangeProps['order']) => void;
}

function WhileOrderWaits({ onEnded, ...props }: WhileOrderWaitsProps) {
  const isSending = useIsSending(changeKey(props.order.id));
  return <OrderChangeSheet {...props} {...useWaitingOrder({ ...props, isSending, onEnded })} />;
}
