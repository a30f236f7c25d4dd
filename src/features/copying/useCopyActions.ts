/*
 * Bundles what a follower can request for a copy: start it, change its terms, move money and end
 * it. All of these go through one `send`, which passes the action and a translated success text to
 * `useSendCopying` and resolves to true only for a confirmed outcome. Only `end` asks the user
 * first.
 */
import {
  type AmountChange,
  askCopyPositions,
  type CopyTerms,
  changingTerms,
  endingCopy,
  movingCopyMoney,
  startingCopy,
} from '@/data/copying/copies';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { useSendCopying } from './useSendCopying';

/** What a follower does with his copy of a lead trader. Each answers whether it is certain to be done. */
export function useCopyActions(uid: string) {
  const sendCopying = useSendCopying();
  const send = (action: Action<unknown>, placed: string) =>
    sendCopying(action, { placed: l10nTranslate(placed) });

  return {
    start: (terms: CopyTerms) => send(startingCopy(terms), 'trade_copySuccess'),
    changeTerms: (terms: CopyTerms) => send(changingTerms(terms), 'mine_changeSuccess'),
    moveMoney: (change: AmountChange, amount: string) =>
      send(movingCopyMoney(uid, change, amount), 'mine_changeSuccess'),

    async end(): Promise<boolean> {
      // A failed request becomes null, not an empty list. Then `positions?.length` is undefined
      // and `sellsNothing` is false, so the dialog shows the same text as for a copy with open
      // positions.
      const positions = await whileLoading(askCopyPositions(uid).catch(() => null));
      // Where nobody knows of any, there may be some.
      const sellsNothing = positions?.length === 0;
      const isAgreed = await confirm({
        title: l10nTranslate('common_reminder'),
        message: l10nTranslate(sellsNothing ? 'trade_cancelCopyConfirm' : 'trade_cancelCopyTips'),
        cancelText: l10nTranslate('trade_cancel'),
        confirmText: l10nTranslate('trade_confirm'),
      });
      // Without agreement this resolves to false and nothing is sent.
      return isAgreed === true && send(endingCopy(uid), 'trade_operationSuccessful');
    },
  };
}
