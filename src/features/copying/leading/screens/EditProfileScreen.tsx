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
import { isValidNickName, ProfileFields } from '../application/ProfileFields';
import { LeaderOnlyFrame } from '../LeaderOnlyFrame';
import { showReviewNotice } from '../showReviewNotice';

/** Fields that the user has edited. The others show the saved profile. */
interface Changes {
  readonly nickName?: string;
  readonly intro?: string;
  /** Null if the user has removed their picture. */
  readonly avatar?: { readonly url: string; readonly preview: string } | null;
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
      footer={(ownProfile) => <ConfirmBar ownProfile={ownProfile} changes={changes} />}
    >
      {(ownProfile) => {
        const { nickName = ownProfile.nickName, intro = ownProfile.intro, avatar } = changes;
        return (
          <div className="space-y-4 pt-2">
            {ownProfile.updateApplyStatus === UNDER_REVIEW && (
              <TipsBar>{t('trade_profileInReview')}</TipsBar>
            )}
            <ProfileFields
              nickName={nickName}
              intro={intro}
              avatar={avatar === undefined ? ownProfile.avatar || null : (avatar?.preview ?? null)}
              showsEmptyNameError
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

interface ConfirmBarProps {
  readonly ownProfile: LeaderProfile;
  readonly changes: Changes;
}

function ConfirmBar({ ownProfile, changes }: ConfirmBarProps) {
  const t = useText();
  const { close } = usePage();
  const user = useUser();
  const send = useSendCopyAction();
  const { nickName = ownProfile.nickName, intro = ownProfile.intro } = changes;
  const selectedAvatar = changes.avatar === undefined ? ownProfile.avatar : changes.avatar?.url;
  async function save() {
    const avatar = selectedAvatar || user?.avatarUrl || '';
    const isInReview = ownProfile.updateApplyStatus === UNDER_REVIEW;
    const change = changePublicProfileAction({ nickName, intro, avatar }, isInReview);
    const isStillHere = createStillHereCheck();
    const isConfirmed = await send(change, {
      onPlaced(_outcome, { showMessage }) {
        if (!isStillHere()) showMessage(t('trade_waitApprovalResult'), 'success');
      },
    });
    if (!isConfirmed) return;
    if (isStillHere()) await showReviewNotice('trade_waitApprovalResult');
    close();
  }
  return (
    <TwoButtonBar
      secondary={{ label: t('common_cancel'), onClick: () => close(), 'data-leave-button': true }}
      primary={{
        label: t('common_confirm'),
        loading: useIsSending(leadingActionKey),
        onClick: isValidNickName(nickName) ? save : undefined,
      }}
    />
  );
}
