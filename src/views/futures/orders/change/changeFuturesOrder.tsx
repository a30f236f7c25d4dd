import {
  changeOrderKey,
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTriggerOrder,
} from '@/data/futures/orders';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { hasContractSizesOrNotify } from '../../sending/hasContractSizesOrNotify';
import { findContractOrNotify } from '../../sheets/findContractOrNotify';
import { notifyIfFilled } from '../../targets/notifyIfFilled';
import { hasDetailsOrNotify } from '../hasDetailsOrNotify';
import { useOrderForSheet } from '../useOrderForSheet';
import { type OrderChangeProps, OrderChangeSheet } from './OrderChangeSheet';

/** Lets the user change the price or quantity of an open order. */
export async function changeFuturesOrder(order: FuturesOrder | FuturesTriggerOrder): Promise<void> {
  const contract = findContractOrNotify(order.symbol);
  // For a planned market order, `open` decides whether `volume` is the order's value or a number of
  // contracts.
  const requiredFields = isTriggerOrder(order) ? (['open'] as const) : [];
  if (!contract || !hasDetailsOrNotify(order, ...requiredFields) || !hasContractSizesOrNotify())
    return;
  const endedOrder = await openSheet<typeof order | undefined>({
    title: l10nTranslate('trade_edit'),
    content: (close) => (
      <LiveOrderChangeSheet
        order={order}
        contract={contract}
        onDone={() => close(undefined)}
        onEnded={close}
      />
    ),
  });
  if (endedOrder && !isTriggerOrder(endedOrder)) await notifyIfFilled(endedOrder, contract);
}

interface LiveOrderChangeSheetProps extends OrderChangeProps {
  readonly onEnded: (lastOrder: OrderChangeProps['order']) => void;
}

function LiveOrderChangeSheet({ onEnded, ...props }: LiveOrderChangeSheetProps) {
  const isSending = useIsSending(changeOrderKey(props.order.id));
  return <OrderChangeSheet {...props} {...useOrderForSheet({ ...props, isSending, onEnded })} />;
}
