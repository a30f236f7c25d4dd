import { useQueryClient } from '@tanstack/react-query';
import {
  type AmountChange,
  type CopyTerms,
  endCopyAction,
  hasNoOpenPositions,
  moveCopyMoneyAction,
  startCopyAction,
  updateCopyAction,
} from '@/data/copying/copies';
import { leaderProfileQuery } from '@/data/copying/leaders';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { sendAndShowOutcome } from '@/views/sending';
import { useReloadCopying } from '../useReloadCopying';
import { useSendCopyAction } from '../useSendCopyAction';

const confirmWarning = async (message: string): Promise<boolean> =>
  (await confirm({
    title: l10nTranslate('common_reminder'),
    message: l10nTranslate(message),
    cancelText: l10nTranslate('trade_cancel'),
    confirmText: l10nTranslate('trade_confirm'),
  })) === true;

/**
 * Actions on the user's copy of a lead trader. Each returns true if the exchange has confirmed it.
 */
export function useCopyActions(uid: string) {
  const reload = useReloadCopying();
  const sendCopyAction = useSendCopyAction();
  const client = useQueryClient();
  const leaderName = () => client.getQueryData(leaderProfileQuery(uid).queryKey)?.nickName;
  const send = (action: Action<unknown>, placed: string) =>
    sendCopyAction(action, { placed: l10nTranslate(placed) });

  return {
    /** `leaderSymbols` contains the names of all contracts that the lead trader offers. */
    start: (
      terms: CopyTerms,
      leaderSymbols: readonly string[],
      checkBeforeSending: () => Promise<boolean>,
    ) =>
      send(
        {
          ...startCopyAction(terms, leaderSymbols, leaderName()),
          checkBeforeSending,
          hasSlowCheck: true,
        },
        'trade_copySuccess',
      ),
    changeTerms: (
      terms: CopyTerms,
      leaderSymbols: readonly string[],
      checkBeforeSending: () => Promise<boolean>,
    ) =>
      send(
        {
          ...updateCopyAction(terms, leaderSymbols, leaderName()),
          checkBeforeSending,
          hasSlowCheck: true,
        },
        'mine_changeSuccess',
      ),

    /**
     * Also returns true if the outcome is unknown. The sheet then closes, so that the user doesn't
     * move the money twice.
     */
    async moveMoney(change: AmountChange, amount: string): Promise<boolean> {
      const placed = l10nTranslate('mine_changeSuccess');
      const outcome = await sendAndShowOutcome(
        moveCopyMoneyAction(uid, change, amount, leaderName()),
        {
          placed,
        },
      );
      if (outcome) void reload();
      return outcome?.kind === 'placed' || outcome?.kind === 'unknown';
    },

    async end(): Promise<boolean> {
      const sendEnd = (checkBeforeSending = async () => true) =>
        send(
          { ...endCopyAction(uid, leaderName()), checkBeforeSending },
          'trade_operationSuccessful',
        );

      if (await blockPageWhile(hasNoOpenPositions(uid))) {
        if (!(await confirmWarning('trade_cancelCopyConfirm'))) return false;
        let hasNoPositions = true;
        const isDone = await sendEnd(async () => {
          hasNoPositions = await blockPageWhile(hasNoOpenPositions(uid));
          return hasNoPositions;
        });
        // `hasNoPositions` is false if the copy may have opened positions while the user was
        // reading the question. The user is then asked again, with a warning.
        if (hasNoPositions) return isDone;
      }
      return (await confirmWarning('trade_cancelCopyTips')) && sendEnd();
    },
  };
}
