import { leadingActionKey, stopLeadingAction } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showCopyTradingTab } from '../../copyTradingTab';
import { useSendCopyAction } from '../../useSendCopyAction';

/** Button to stop being a lead trader. This also ends all copies of the user's trades. */
export function StopLeadingButton() {
  const t = useText();
  const { close } = usePage();
  const send = useSendCopyAction();
  async function stopLeading() {
    const isSure = await confirm({
      title: t('trade_relinquishLeadTrader'),
      message: `${t('trade_giveUpTraderConfirm')}\n${t('trade_giveUpTraderTips')}`,
      cancelText: t('common_cancel'),
      confirmText: t('common_confirm'),
    });
    const isStillHere = createStillHereCheck();
    if (!isSure || !(await send(stopLeadingAction()))) return;
    if (isStillHere()) showCopyTradingTab('home');
    close();
  }
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('trade_giveUpLeadTrader')}
      loading={useIsSending(leadingActionKey)}
      onClick={stopLeading}
    />
  );
}
