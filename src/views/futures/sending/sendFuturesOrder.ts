import { marginModeKey } from '@/data/futures/account';
import {
  type FuturesOrderRequest,
  opensPosition,
  placeFuturesOrderAction,
  watchFuturesOrder,
} from '@/data/futures/orders';
import type { Outcome, Refusal } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import type { OutcomeReporter } from '@/views/sending';
import { sendOrder } from '@/views/trade';
import { hasContractSizesOrNotify } from './hasContractSizesOrNotify';
import { playOrderSound, vibrateForOrder } from './orderFeedback';

interface Options {
  /** See `Action`. */
  readonly awaits?: readonly string[];
  readonly placed?: string;
  /** See `sendOrder`. */
  readonly clearForm?: () => () => void;
  readonly onRefused?: (refusal: Refusal, reporter: OutcomeReporter) => unknown;
  /**
   * Called right before the order is sent. Returns whether it may be sent; if not, the callback has
   * told the user why.
   */
  readonly checkBeforeSending?: () => Promise<boolean>;
  /** See `Action`. */
  readonly hasSlowCheck?: boolean;
}

/**
 * Places an order and tells the user the outcome. Call it in the event handler of the tap, as it
 * checks how old the tap is. While the order is pending, no other order with the same key is sent:
 * see `useIsSending(key)`.
 */
export async function sendFuturesOrder(
  key: string,
  request: FuturesOrderRequest,
  {
    checkBeforeSending = async () => true,
    awaits = [],
    hasSlowCheck = false,
    ...messages
  }: Options = {},
): Promise<Outcome | null> {
  if (!hasContractSizesOrNotify()) return null;
  return sendOrder(
    {
      key,
      awaits: opensPosition(request) ? [...awaits, marginModeKey(request.contractId)] : awaits,
      ...placeFuturesOrderAction(request),
      hasSlowCheck,
      checkBeforeSending: async () => {
        if (!(await checkBeforeSending())) return false;
        vibrateForOrder();
        return true;
      },
    },
    {
      placed: l10nTranslate('trade_createOrderSuccess'),
      onAcceptanceShown: () => playOrderSound(request.open ? 'rising' : 'falling'),
      watcher: watchFuturesOrder(request),
      orderIdOf: (data) => data?.orderId || undefined,
      ...messages,
    },
  );
}
