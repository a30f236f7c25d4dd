import type { FuturesOrderRequest } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import { OrderSummary } from './OrderSummary';

/** Shows what is about to leave. `onConfirm` runs in the tap that confirms it. */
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
