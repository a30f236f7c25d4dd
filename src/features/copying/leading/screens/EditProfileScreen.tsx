import { useState } from 'react';
import type { LeaderProfile } from '@/data/copying/leaders';
import { changePublicProfileAction, leadingActionKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { usePage } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { useSendCopyAction } from '../../useSendCopyAction';
import { attachAvatar } from '../application/draft';
import { isNickName, ProfileFields } from '../application/ProfileFields';
import { LeaderOnlyFrame } from '../LeaderOnlyFrame';
import { showReviewNotice } from '../showReviewNotice';

/** Fields that the user has edited. The others show the saved profile. */
interface Changes {
  readonly nickName?: string;
  readonly intro?: string;
  /** Null if the user has removed their picture. */
  readonly avatar?: { readonly address: string; readonly preview: string } | null;
}

const UNDER_REVIEW = 0;

/**
 * Page to edit the public profile of a lead trader. Changes become visible to others after a
 * review.
 */
export function EditProfileScreen() {
  const t = useText();
  const [changes, setChanges] = useState<Changes>({});
  const change = (more: Changes) => setChanges((before) => ({ ...before, ...more }));
  return (
    <LeaderOnlyFrame
      title={t('trade_editMineInfo')}
      footer={(own) => <Confirm own={own} changes={changes} />}
    >
      {(own) => {
        const { nickName = own.nickName, intro = own.intro, avatar } = changes;
        return (
          <div className="space-y-4 pt-2">
            {own.updateApplyStatus === UNDER_REVIEW && (
              <TipsBar>{t('trade_profileInReview')}</TipsBar>
            )}
            <ProfileFields
              nickName={nickName}
              intro={intro}
              avatar={avatar === undefined ? own.avatar || null : (avatar?.preview ?? null)}
              isTyped
              onChange={change}
              onAddAvatar={async () => {
                const photo = await attachAvatar();
                if (photo) change({ avatar: photo });
              }}
              onRemoveAvatar={() => change({ avatar: null })}
            />
          </div>
        );
      }}
    </LeaderOnlyFrame>
  );
}

interface ConfirmProps {
  readonly own: LeaderProfile;
  readonly changes: Changes;
}

function Confirm({ own, changes }: ConfirmProps) {
  const t = useText();
  const { close } = usePage();
  const user = useUser();
  const send = useSendCopyAction();
  const { nickName = own.nickName, intro = own.intro } = changes;
  const chosen = changes.avatar === undefined ? own.avatar : changes.avatar?.address;
  async function save() {
    const avatar = chosen || user?.avatarUrl || '';
    const isOneInReview = own.updateApplyStatus === UNDER_REVIEW;
    const change = changePublicProfileAction({ nickName, intro, avatar }, isOneInReview);
    const isHere = createStillHereCheck();
    const isSent = await send(change, {
      onPlaced(_outcome, { showMessage }) {
        if (!isHere()) showMessage(t('trade_waitApprovalResult'), 'success');
      },
    });
    if (!isSent) return;
    if (isHere()) await showReviewNotice('trade_waitApprovalResult');
    close();
  }
  return (
    <TwoButtonBar
      secondary={{ label: t('common_cancel'), onClick: () => close(), 'data-way-out': true }}
      primary={{
        label: t('common_confirm'),
        loading: useIsSending(leadingActionKey),
        onClick: isNickName(nickName) ? save : undefined,
      }}
    />
  );
}
