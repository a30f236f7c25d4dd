import type { LeaderFollower } from '@/data/copying/leaders';
import { removeFollowerAction, removeFollowerKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useSendCopyAction } from '../useSendCopyAction';
import { rememberRemovedFollower } from './removedFollowers';

interface RemoveFollowerButtonProps {
  readonly leaderUid: string;
  readonly follower: Pick<LeaderFollower, 'uid' | 'nickName'>;
}

/** Button to remove a follower of the signed-in lead trader. */
export function RemoveFollowerButton({ leaderUid, follower }: RemoveFollowerButtonProps) {
  const { uid, nickName } = follower;
  const t = useText();
  const send = useSendCopyAction();
  async function remove() {
    const isSure = await confirm({
      title: t('trade_confirmRemove'),
      message: `${nickName || uid}\n${t('trade_confirmRemoveTips')}`,
      cancelText: t('trade_cancel'),
      confirmText: t('trade_confirm'),
    });
    if (!isSure) return;
    const placed = t('trade_removeSuccess');
    if (await send(removeFollowerAction(leaderUid, follower), { placed }))
      rememberRemovedFollower(leaderUid, uid);
  }
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('trade_remove')}
      loading={useIsSending(removeFollowerKey(uid))}
      onClick={remove}
    />
  );
}
