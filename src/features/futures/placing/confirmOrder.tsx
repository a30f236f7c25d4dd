import type { MarginSource } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { FuturesOrderFormView } from '../form/useFuturesOrderForm';
import { OrderSummary } from './OrderSummary';
import type { PreparedOrder } from './prepareOrder';

/** Shows what is about to leave. `onConfirm` runs in the tap that confirms it. */
export const confirmOrder = (
  view: FuturesOrderFormView,
  order: PreparedOrder,
  onConfirm: (source: MarginSource | null) => void,
) =>
  openSheet<void>({
    title: l10nTranslate('trade_orderConfirmation'),
    content: (close) => (
      <OrderSummary
        view={view}
        order={order}
        onOutdated={() => close(undefined)}
        onConfirm={(source) => {
          close(undefined);
          onConfirm(source);
        }}
      />
    ),
  });
