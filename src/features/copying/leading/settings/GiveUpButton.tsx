import { givingUpLeading, leadingKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showCopyingPart } from '../../copyingPart';
import { useSendCopying } from '../../useSendCopying';

/** Ends the role of a lead trader, and all copies of him. */
export function GiveUpButton() {
  const t = useText();
  const { close } = usePage();
  const send = useSendCopying();
  async function giveUp() {
    const isSure = await confirm({
      title: t('trade_relinquishLeadTrader'),
      message: `${t('trade_giveUpTraderConfirm')}\n${t('trade_giveUpTraderTips')}`,
      cancelText: t('common_cancel'),
      confirmText: t('common_confirm'),
    });
    const isHere = watchPlace();
    if (!isSure || !(await send(givingUpLeading()))) return;
    if (isHere()) showCopyingPart('home');
    close();
  }
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('trade_giveUpLeadTrader')}
      loading={useIsSending(leadingKey)}
      onClick={giveUp}
    />
  );
}
