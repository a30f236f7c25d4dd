import { UserRound } from 'lucide-react';
import { useState } from 'react';
import { useOwnLeaderProfile } from '@/data/copying/leaders';
import { applyToLeadAction, leadingActionKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { returnToPageBefore, usePage } from '@/navigation';
import { failureMessageOf } from '@/net/http';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { queueOutcomeDialog } from '@/views/sending';
import { showCopyTradingTab } from '../../copyTradingTab';
import { useSendCopyAction } from '../../useSendCopyAction';
import { askToMergePositions } from '../application/askToMergePositions';
import { attachAvatar, changeDraft, useDraft } from '../application/draft';
import { isValidNickName, ProfileFields } from '../application/ProfileFields';
import { StepHeader } from '../application/StepHeader';
import { showLeadAgreement } from '../showLeadAgreement';
import { showReviewNotice } from '../showReviewNotice';

/** Error code of the exchange: the user has separate positions in the same contract. */
const SEPARATE_POSITIONS = '110018';

/** Last step of the application to become a lead trader: the public profile. */
export function ApplyProfileScreen() {
  const t = useText();
  const { close } = usePage();
  const user = useUser();
  const formerProfile = useOwnLeaderProfile().data;
  const draft = useDraft();
  const [isAgreed, setAgreed] = useState(false);
  const send = useSendCopyAction();
  const nickName = draft.nickName ?? (formerProfile?.nickName || user?.nickName || '');
  const intro = draft.intro ?? formerProfile?.intro ?? '';

  /**
   * Stores the displayed texts in the draft. Otherwise they could change after the user has agreed,
   * when a former profile finishes loading.
   */
  function agree(isAgreed: boolean) {
    setAgreed(isAgreed);
    changeDraft(() => ({ nickName, intro }));
  }

  async function apply() {
    const avatar = draft.avatar?.url ?? user?.avatarUrl ?? '';
    const screenshots = draft.screenshots.map(({ url }) => url);
    const isStillHere = createStillHereCheck();
    const isConfirmed = await send(applyToLeadAction({ nickName, intro, avatar }, screenshots), {
      onPlaced(_outcome, { showMessage }) {
        if (!isStillHere()) showMessage(t('trade_waitApplyResult'), 'success');
      },
      onRefused: (refusal, { showMessage }) =>
        refusal.code === SEPARATE_POSITIONS
          ? queueOutcomeDialog(() => askToMergePositions(refusal.message), {
              isStillHere: isStillHere(),
            })
          : showMessage(failureMessageOf(refusal)),
    });
    if (!isConfirmed || !isStillHere()) return;
    await showReviewNotice('trade_waitApplyResult');
    if (!isStillHere()) return;
    showCopyTradingTab('mine');
    returnToPageBefore('/futuresCopyApplyTraderStep1');
  }

  return (
    <PageFrame
      bar={<NavigationBar title={t('trade_applyForTrader', { name: t('common_appName') })} />}
      footer={
        <>
          <CheckRow checked={isAgreed} onChange={agree}>
            <LinkText
              text={t('trade_readAndAgree', { agreement: t('trade_traderAgreement') })}
              links={[{ text: t('trade_traderAgreement'), onClick: showLeadAgreement }]}
            />
          </CheckRow>
          <TwoButtonBar
            secondary={{
              label: t('assets_previousStep'),
              onClick: () => close(),
              'data-leave-button': true,
            }}
            primary={{
              label: t('trade_submitApply'),
              loading: useIsSending(leadingActionKey),
              onClick: isAgreed && isValidNickName(nickName) ? apply : undefined,
            }}
          />
        </>
      }
    >
      <StepHeader step={2} icon={UserRound} tips={t('trade_setYourInfoTips')} />
      <ProfileFields
        nickName={nickName}
        intro={intro}
        avatar={draft.avatar?.preview ?? null}
        showsEmptyNameError={draft.nickName !== null}
        onChange={(change) => changeDraft(() => change)}
        onAddAvatar={async () => {
          const avatar = await attachAvatar();
          if (avatar) changeDraft(() => ({ avatar }));
        }}
        onRemoveAvatar={() => changeDraft(() => ({ avatar: null }))}
      />
    </PageFrame>
  );
}
