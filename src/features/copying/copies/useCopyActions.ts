import { useQueryClient } from '@tanstack/react-query';
import {
  type AmountChange,
  type CopyTerms,
  changingTerms,
  endingCopy,
  holdsNothing,
  movingCopyMoney,
  startingCopy,
} from '@/data/copying/copies';
import { leaderProfile } from '@/data/copying/leaders';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { sendAndTell } from '@/views/sending';
import { useReloadCopying } from '../useReloadCopying';
import { useSendCopying } from '../useSendCopying';

const agreesTo = async (message: string): Promise<boolean> =>
  (await confirm({
    title: l10nTranslate('common_reminder'),
    message: l10nTranslate(message),
    cancelText: l10nTranslate('trade_cancel'),
    confirmText: l10nTranslate('trade_confirm'),
  })) === true;

/** What a follower does with his copy of a lead trader. Each answers whether it is certain to be done. */
export function useCopyActions(uid: string) {
  const reload = useReloadCopying();
  const sendCopying = useSendCopying();
  const client = useQueryClient();
  const nameNow = () => client.getQueryData(leaderProfile(uid).queryKey)?.nickName;
  const send = (action: Action<unknown>, placed: string) =>
    sendCopying(action, { placed: l10nTranslate(placed) });

  return {
    /** `led` are the names of all that the lead trader leads. */
    start: (terms: CopyTerms, led: readonly string[], mayLeave: () => Promise<boolean>) =>
      send(
        { ...startingCopy(terms, led, nameNow()), mayLeave, decides: true },
        'trade_copySuccess',
      ),
    changeTerms: (terms: CopyTerms, led: readonly string[], mayLeave: () => Promise<boolean>) =>
      send(
        { ...changingTerms(terms, led, nameNow()), mayLeave, decides: true },
        'mine_changeSuccess',
      ),

    /** True also of what may have been carried out: that isn't offered once more. */
    async moveMoney(change: AmountChange, amount: string): Promise<boolean> {
      const placed = l10nTranslate('mine_changeSuccess');
      const outcome = await sendAndTell(movingCopyMoney(uid, change, amount, nameNow()), {
        placed,
      });
      if (outcome) void reload();
      return outcome?.kind === 'placed' || outcome?.kind === 'unknown';
    },

    async end(): Promise<boolean> {
      const sendEnd = (mayLeave = async () => true) =>
        send({ ...endingCopy(uid, nameNow()), mayLeave }, 'trade_operationSuccessful');

      if (await whileLoading(holdsNothing(uid))) {
        if (!(await agreesTo('trade_cancelCopyConfirm'))) return false;
        let sellsNothing = true;
        const isDone = await sendEnd(async () => {
          sellsNothing = await whileLoading(holdsNothing(uid));
          return sellsNothing;
        });
        // Unless the lead trader has opened something while the question stood there.
        if (sellsNothing) return isDone;
      }
      return (await agreesTo('trade_cancelCopyTips')) && sendEnd();
    },
  };
}
