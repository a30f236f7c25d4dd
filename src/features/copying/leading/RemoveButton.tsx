import type { LeaderFollower } from '@/data/copying/leaders';
import { removingFollower, removingKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useSendCopying } from '../useSendCopying';
import { noteRemoved } from './removedFollowers';

interface RemoveButtonProps {
  readonly leaderUid: string;
  readonly follower: Pick<LeaderFollower, 'uid' | 'nickName'>;
}

/** Lets a lead trader be copied no longer by somebody. */
export function RemoveButton({ leaderUid, follower }: RemoveButtonProps) {
  const { uid, nickName } = follower;
  const t = useText();
  const send = useSendCopying();
  async function remove() {
    const isSure = await confirm({
      title: t('trade_confirmRemove'),
      message: `${nickName || uid}\n${t('trade_confirmRemoveTips')}`,
      cancelText: t('trade_cancel'),
      confirmText: t('trade_confirm'),
    });
    if (!isSure) return;
    const placed = t('trade_removeSuccess');
    if (await send(removingFollower(leaderUid, follower), { placed })) noteRemoved(leaderUid, uid);
  }
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('trade_remove')}
      loading={useIsSending(removingKey(uid))}
      onClick={remove}
    />
  );
}
