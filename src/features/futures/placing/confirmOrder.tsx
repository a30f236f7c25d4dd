import type { FuturesOrderRequest } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import { OrderSummary } from './OrderSummary';

/**
 * Asks the user to confirm the order. Calls `onConfirm` in the event handler of the confirming tap,
 * as the time limits for sending count from that event.
 */
export const confirmOrder = (
  view: PlannedForm,
  buys: boolean,
  onConfirm: (request: FuturesOrderRequest) => void,
) =>
  openSheet<void>({
    title: l10nTranslate('trade_orderConfirmation'),
    content: (close) => (
      <OrderSummary
        tapped={view}
        buys={buys}
        onOutdated={() => close(undefined)}
        onConfirm={(request) => {
          close(undefined);
          onConfirm(request);
        }}
      />
    ),
  });
