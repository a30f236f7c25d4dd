/*
 * Chooses what a tap on a top-up does from the status of that top-up. One that is under review
 * leads to a confirmation dialog, then to a cancel request through `sendAndShowOutcome`, and then
 * to a reload of the card data. A refused or failed one shows its `remark` as the reason, and a
 * finished one opens the details page with the whole record.
 */
import { CARD_API } from '@/data/cards';
import { TOP_UP_STATE } from '@/lib/cards';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { sendAndShowOutcome } from '@/views/sending';
import { showFailureReason } from '../showFailureReason';
import { useReloadCards } from '../useReloadCards';
import { cancelledTopUpLookUp } from './cancelledTopUp.lookUp';
import { moneyText } from './recordTexts';
import type { CardTopUp } from './topUps';

const { underReview, refused, failed, done } = TOP_UP_STATE;

const confirmCancellation = ({ rechargeAmount, paymentCoinSymbol }: CardTopUp) =>
  confirm({
    title: l10nTranslate('assets_cancelRechargeTitle'),
    content: (
      <div className="text-center">
        <p className="pb-3 font-bold text-20 text-primary tabular-nums">
          <bdi>{moneyText(rechargeAmount, paymentCoinSymbol)}</bdi>
        </p>
        <p>{l10nTranslate('assets_cancelRechargeContent')}</p>
      </div>
    ),
    confirmText: l10nTranslate('common_confirm'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  });

/**
 * Returns what a tap on a top-up does. Depending on its state, the user can cancel it, see why it
 * failed, or open its details. Undefined if there is nothing to do.
 */
export function useTopUpTapHandler(topUp: CardTopUp, cardNo: string): (() => void) | undefined {
  const reload = useReloadCards();
  const { merchantOrderNo: order, status, remark } = topUp;

  async function cancelTopUp() {
    if (!(await confirmCancellation(topUp))) return;
    // The order number goes into the key, the body and the look-up, so all three refer to the same
    // top-up. They must stay in step if the request changes.
    const outcome = await sendAndShowOutcome(
      {
        key: `cardTopUp ${order}`,
        path: `${CARD_API}/user/cancelRecharge`,
        body: { merchantOrderNo: order },
        read: anything,
        lookUp: cancelledTopUpLookUp({
          cardNo,
          order,
          shown: moneyText(topUp.rechargeAmount, topUp.paymentCoinSymbol),
        }),
        mayRepeat: true,
      },
      { placed: l10nTranslate('assets_rechargeRecordStatusRevocation') },
    );
    // A falsy outcome leaves the lists as they are. The reload isn't awaited, so the handler ends
    // without waiting for new data.
    if (outcome) void reload();
  }
  // A cancellation can't be sent without an order number. A top-up under review that has none
  // matches no later case either, so the result is undefined.
  if (status === underReview && order) return () => void cancelTopUp();
  if (status === refused || status === failed) {
    return () => void showFailureReason(l10nTranslate('assets_rechargeFailedReasonTitle'), remark);
  }
  return status === done
    ? () => void push('/zIzavRechargeRecordDetailsScreen', { record: topUp })
    : undefined;
}
