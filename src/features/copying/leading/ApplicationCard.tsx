import { CircleAlert, Hourglass } from 'lucide-react';
import { type LeaderProfile, traderApplyStatus } from '@/data/copying/leaders';
import { cancelApplicationAction, leadingActionKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Card } from '@/ui-kit/Card/Card';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { useSendCopyAction } from '../useSendCopyAction';
import { beginApplication } from './application/beginApplication';

/**
 * The user's application to become a lead trader, while it is in review or after it was refused.
 */
export function ApplicationCard({ ownProfile }: { readonly ownProfile: LeaderProfile | null }) {
  const t = useText();
  const status = traderApplyStatus(ownProfile);
  if (!ownProfile || (status !== 'inReview' && status !== 'reject')) return null;
  const isRefused = status === 'reject';
  return (
    <div className="px-4 pt-3">
      <Card className="space-y-3 p-3">
        <div className="flex items-center gap-2">
          <Avatar source={ownProfile.avatar} name={ownProfile.nickName} size={28} />
          <p className="min-w-0 own-text-direction flex-1 truncate font-bold text-14">
            {ownProfile.nickName}
          </p>
          <p
            className={`flex items-center gap-1 text-12 ${isRefused ? 'text-danger' : 'text-warning'}`}
          >
            <Icon icon={isRefused ? CircleAlert : Hourglass} size={14} />
            {t(isRefused ? 'trade_traderApproveFailed' : 'trade_traderApproving')}
          </p>
        </div>
        {isRefused && <RefusedActions />}
      </Card>
    </div>
  );
}

/**
 * Link to the reason for the refusal, and buttons to cancel the application or apply again. The
 * exchange sends the reason as a message, so the link opens the message centre.
 */
function RefusedActions() {
  const t = useText();
  const { isBusy, run } = useBusy();
  const isSending = useIsSending(leadingActionKey);
  const send = useSendCopyAction();
  async function cancelApplication() {
    const isSure = await confirm({
      title: t('trade_cancelApply'),
      message: t('trade_cancelApplyConfirm'),
      cancelText: t('common_cancel'),
      confirmText: t('common_confirm'),
    });
    if (isSure) await send(cancelApplicationAction());
  }
  return (
    <>
      <PressableSurface
        onClick={() => push('/messageCenter')}
        className="touch-target rounded text-12 text-accent"
      >
        {t('trade_seeReason')}
      </PressableSurface>
      <TwoButtonBar
        size="medium"
        secondary={{
          label: t('trade_cancelApply'),
          loading: isSending,
          onClick: cancelApplication,
        }}
        primary={{
          label: t('assets_applyAgain'),
          loading: isBusy,
          onClick: () => run(beginApplication),
        }}
      />
    </>
  );
}
